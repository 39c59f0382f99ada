#pragma once

#include "engine/object/KnownTypes.h"

#include <cstddef>
#include <memory>
#include <span>
#include <vector>

namespace DataManagement
{
using Bytes = std::vector<std::byte>;

/// Converts records, with all that they hold, to bytes and back. A record type only needs its Describe. Errors are logged, and return no
/// bytes or no record.
class Serializer
{
public:
    template <class T>
    static Bytes Serialize(const T& record)
    {
        return Write(engine::ValueTypeOf<T>(), &record);
    }
    template <class T>
    static std::shared_ptr<T> Deserialize(std::span<const std::byte> bytes)
    {
        return std::static_pointer_cast<T>(Read(Known<T>(), bytes));
    }

    template <class T>
    static Bytes SerializeXML(const T& record)
    {
        return WriteXML(engine::ValueTypeOf<T>(), &record);
    }
    template <class T>
    static std::shared_ptr<T> DeserializeXML(std::span<const std::byte> bytes)
    {
        return std::static_pointer_cast<T>(ReadXML(Known<T>(), bytes));
    }

    // For a type known only at run time.
    static Bytes Write(const engine::ValueType& type, const void* record);
    static Bytes WriteXML(const engine::ValueType& type, const void* record);

private:
    template <class T>
    static const engine::ValueType& Known()
    {
        (void)&engine::detail::isKnown<T>;
        return engine::ValueTypeOf<T>();
    }

    static std::shared_ptr<void> Read(const engine::ValueType& type, std::span<const std::byte> bytes);
    static std::shared_ptr<void> ReadXML(const engine::ValueType& type, std::span<const std::byte> bytes);
};
}
