#pragma once

#include <QtQml/qqmlregistration.h>

/// QML_ELEMENT for a class whose objects only C++ makes: layouts know it, but can't create one.
#define QML_MADE_IN_CPP                                                                                                \
    QML_ELEMENT                                                                                                        \
    QML_UNCREATABLE("Only C++ makes it")
