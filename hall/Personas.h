#pragma once

#include <QString>

namespace hall {

/// A name with a face that fits it, for an account whose owner brings neither.
struct Persona {
    QString name;
    int sex = 0;
    QString headPath; ///< on the hall's web port
};

/// Neighbouring numbers differ in name and face, so that those who meet at a table can be told apart.
Persona personaNumber(size_t number);

} // namespace hall
