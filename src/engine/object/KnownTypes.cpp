/*
 * Keeps a registry that finds a value type by its qualified name or by its C++ class. Registering
 * only queues a function; the next lookup runs the queue and enters each type along with its
 * element, key and field types. The registry's keys come from the same function that gives callers
 * a type's qualified name, so both agree. Separately, a record's base part is located by walking
 * the described base classes.
 */
#include "KnownTypes.h"

#include "Any.h"
#include "Fields.h"
#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "engine/data/Guid.h"

#include <typeindex>
#include <unordered_map>

namespace engine
{
namespace
{
// Lookups compare the whole string, so a name that differs only in this suffix isn't found.
constexpr std::string_view module = ", Trevalo, Version=1.0.0.0, Culture=neutral, PublicKeyToken=null";

std::string FullName(const ValueType& type)
{
    switch (type.kind)
    {
    case ValueKind::Bool: return "Boolean";
    case ValueKind::Integer: return (type.isSigned ? "Int" : "UInt") + std::to_string(type.size * 8);
    case ValueKind::Float: return "Float";
    case ValueKind::Double: return "Double";
    case ValueKind::Character: return "Character";
    case ValueKind::Text: return "String";
    case ValueKind::Bytes: return "UInt8[]";
    case ValueKind::Type: return "Type";
    case ValueKind::Any: return "Object";
    case ValueKind::Enum: return type.names().fullName;
    case ValueKind::List:
        // Rank 2 over a signed 4-byte integer gives "Int32[,]", with rank - 1 commas. Rank 0 means
        // a List, whose element name carries the module suffix as well.
        if (type.rank)
            return FullName(type.element()) + "[" + std::string(type.rank - 1, ',') + "]";
        return "List[[" + QualifiedName(type.element()) + "]]";
    case ValueKind::Map: return "Dictionary[[" + QualifiedName(type.key()) + "],[" + QualifiedName(type.element()) + "]]";
    // A pointer without an element function falls back to its own name.
    case ValueKind::Pointer: return type.element ? FullName(type.element()) : type.name;
    default: return type.name;
    }
}

class KnownTypes
{
public:
    // Created at first use, so that static initialisers in any source file can register types,
    // whatever order they run in.
    static KnownTypes& All()
    {
        static KnownTypes all;
        return all;
    }

    void AddLater(const ValueType& (*type)()) { waiting.push_back(type); }

    const ValueType* Find(std::string_view name)
    {
        Settle();
        const auto found = byName.find(std::string(name));
        return found == byName.end() ? nullptr : found->second;
    }
    const ValueType* Find(const std::type_info& id)
    {
        Settle();
        const auto found = byClass.find(id);
        return found == byClass.end() ? nullptr : found->second;
    }

private:
    KnownTypes()
    {
        waiting = {
            &ValueTypeOf<bool>,          &ValueTypeOf<std::int8_t>,  &ValueTypeOf<std::uint8_t>,  &ValueTypeOf<std::int16_t>,
            &ValueTypeOf<std::uint16_t>, &ValueTypeOf<std::int32_t>, &ValueTypeOf<std::uint32_t>, &ValueTypeOf<std::int64_t>,
            &ValueTypeOf<std::uint64_t>, &ValueTypeOf<float>,        &ValueTypeOf<double>,        &ValueTypeOf<char16_t>,
            &ValueTypeOf<std::string>,   &ValueTypeOf<Guid>,         &ValueTypeOf<Decimal>,       &ValueTypeOf<const ValueType*>,
            &ValueTypeOf<DateTime>,      &ValueTypeOf<TimeSpan>,     &ValueTypeOf<Any>,           &ValueTypeOf<std::vector<std::byte>>};
    }

    /// Types are examined only at the first lookup: before main() their tables may not exist yet.
    void Settle()
    {
        // The entry is copied and popped before its function runs, so that a registration made
        // during the call can grow the list; the loop then takes that one too.
        while (!waiting.empty())
        {
            const auto type = waiting.back();
            waiting.pop_back();
            Add(type());
        }
    }
    /// Adds a type and all types that it is made of.
    void Add(const ValueType& type)
    {
        // The class is entered before its parts are visited. This ends the recursion for a record
        // that contains itself through a list or pointer.
        if (!byClass.emplace(*type.id, &type).second)
            return;
        // A pointer has its target's name and is added before the target, so it would take the
        // name's place in the map. It can be found by class only.
        if (type.kind != ValueKind::Pointer)
            byName.emplace(QualifiedName(type), &type);
        if (type.element)
            Add(type.element());
        if (type.key)
            Add(type.key());
        if (type.fields)
            for (const Field& field : type.fields().fields)
                Add(*field.type);
    }

    std::vector<const ValueType& (*)()> waiting;
    std::unordered_map<std::string, const ValueType*> byName;
    std::unordered_map<std::type_index, const ValueType*> byClass;
};
}

std::string QualifiedName(const ValueType& type) { return FullName(type).append(module); }

const ValueType* FindValueType(std::string_view qualifiedName) { return KnownTypes::All().Find(qualifiedName); }
const ValueType* FindValueType(const std::type_info& id) { return KnownTypes::All().Find(id); }
const ValueType* FindRecordType(const std::string& fullName) { return FindValueType(fullName + std::string(module)); }

// Searches depth first, adding up offsets: a base at 16 whose own base lies at 8 gives record +
// 24. Types are compared by address, so `base` must be the very object that the type functions
// return.
void* FindBase(const ValueType& type, void* record, const ValueType& base)
{
    if (&type == &base)
        return record;
    if (type.fields)
        for (const FieldTable::Base& own : type.fields().bases)
            if (void* found = FindBase(own.type(), static_cast<char*>(record) + own.offset, base))
                return found;
    return nullptr;
}

// The result exists only so that the call can initialise a variable, which makes registration
// happen during static initialisation.
bool detail::MakeKnown(const ValueType& (*type)())
{
    KnownTypes::All().AddLater(type);
    return true;
}
}
