/*
 * Finds a described member by exact name; the first match wins.
 */
#include "Field.h"

namespace engine
{
const Field* FieldTable::Find(std::string_view name) const
{
    for (const Field& field : fields)
        if (field.name == name)
            return &field;
    return nullptr;
}
}
