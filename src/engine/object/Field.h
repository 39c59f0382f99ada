#pragma once

#include "ValueType.h"

#include <cstddef>
#include <functional>
#include <string_view>
#include <vector>

namespace engine
{
/// One described member of a class: a plain field, or a property read and written through operations.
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

    /// Calls `change(void* value)` with the present value and keeps what it leaves there.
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

/// The described members of a class, those of its bases first where it says so.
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
