#pragma once

#include "shell/PartBase.h"

class TablePart;

/// A dialog over the table, which is its owner.
class TablePanelPart : public PartBase {
    Q_OBJECT
    QML_ANONYMOUS

public:
    TablePanelPart(PartBase *owner, const QString &layout);

public slots:
    virtual void CloseClick();

protected:
    TablePart &table() const;
};
