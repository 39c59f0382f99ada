/*
 * Tells readers and writers how a type is laid out in the graph: ShapeOf chooses the form of its
 * element, and MembersOf lists the named parts. Both go by the type's kind, except that a type's
 * own field table takes precedence. BinaryInput uses them to step over values that have no place
 * in a record any more.
 */
#include "Graph.h"

#include "engine/object/KnownTypes.h"

namespace DataManagement
{
using engine::ValueKind;
using engine::ValueType;

namespace
{
/// Members of built-in types. Vector3 has none, since files have always stored it empty.
const engine::FieldTable& BuiltInMembers(ValueKind kind)
{
    const auto make = [](std::initializer_list<std::string_view> names) {
        engine::FieldTable table;
        // The offset is the number of fields so far times the size of a float, so with 4-byte
        // floats "z" gets 2 * 4 = 8. The names must therefore follow the order in memory.
        for (const std::string_view name : names)
            table.fields.push_back(
                {.name = name, .type = &engine::ValueTypeOf<float>(), .offset = std::ptrdiff_t(table.fields.size() * sizeof(float))});
        return table;
    };
    // Static, so that callers may keep references to the tables and pointers to their fields.
    static const engine::FieldTable none;
    static const engine::FieldTable point = make({"x", "y"});
    static const engine::FieldTable vector = make({"x", "y", "z", "w"});
    static const engine::FieldTable color = make({"r", "g", "b", "a"});
    static const engine::FieldTable rect = make({"x", "y", "width", "height"});
    // Files store a list's capacity, which is ignored.
    static const engine::FieldTable list = {.fields = {{.name = "Capacity",
                                                        .type = &engine::ValueTypeOf<int>(),
                                                        .read = [](const void*, void*) {},
                                                        .write = [](void*, const void*) {}}}};
    switch (kind)
    {
    case ValueKind::List: return list;
    case ValueKind::Vector2: return point;
    case ValueKind::Vector4:
    case ValueKind::Quaternion: return vector;
    case ValueKind::Color: return color;
    case ValueKind::Rect: return rect;
    default: return none;
    }
}
}

Shape ShapeOf(const ValueType& type)
{
    switch (type.kind)
    {
    case ValueKind::Vector2:
    case ValueKind::Vector3:
    case ValueKind::Vector4:
    case ValueKind::Quaternion:
    case ValueKind::Color:
    case ValueKind::Rect:
    case ValueKind::Record: return Shape::Complex;
    case ValueKind::List: return type.rank == 0 ? Shape::Collection : type.rank == 1 ? Shape::Array : Shape::Grid;
    case ValueKind::Map: return Shape::Dictionary;
    // These kinds have no form of their own, so asking for their shape throws.
    case ValueKind::Pointer:
    case ValueKind::Any:
    case ValueKind::Reference:
    case ValueKind::Other: throw GraphError("Unknown simple type: " + type.name);
    default: return Shape::Simple;
    }
}

// A type without members gets an empty table, so callers can search the result without a check.
const engine::FieldTable& MembersOf(const ValueType& type) { return type.fields ? type.fields() : BuiltInMembers(type.kind); }

// Different types can share a qualified name, and then also a number in the table of types. If `a`
// is a record, the answer is false even when `b` is the same type.
bool HasSameName(const ValueType& a, const ValueType& b) { return a.kind != ValueKind::Record && QualifiedName(a) == QualifiedName(b); }
}
