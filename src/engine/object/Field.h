#pragma once

#include "ValueType.h"

#include <cstddef>
#include <functional>
#include <string_view>
#include <vector>

namespace engine
{
/// One described member of a class: a plain field, or a property with a getter and a setter.
struct Field
{
    std::string_view name;
    const ValueType* type = nullptr;
    std::ptrdiff_t offset = 0;                                   ///< of a plain field
    std::function<void(const void* object, void* to)> read = {}; ///< of a property
    std::function<void(void* object, const void* from)> write = {};

    /// Calls `use(const void* value)`.
    template <class Use>
    void Read(const void* object, Use use) const
    {
        if (!read)
            return use(static_cast<const char*>(object) + offset);
        const Value value(*type);
        read(object, value.Data());
        use(static_cast<const void*>(value.Data()));
    }

    /// Calls `change(void* value)` with the current value and stores the result.
    template <class Change>
    void Write(void* object, Change change) const
    {
        if (!write)
            return void(change(static_cast<char*>(object) + offset));
        Value value(*type);
        read(object, value.Data());
        change(value.Data());
        write(object, value.Data());
    }
};

/// The described members of a class, including those of the base classes that its Describe names.
struct FieldTable
{
    struct Base
    {
        const ValueType& (*type)();
        std::ptrdiff_t offset;
    };

    std::vector<Field> fields;
    std::vector<Base> bases;

    const Field* Find(std::string_view name) const;
};
}
