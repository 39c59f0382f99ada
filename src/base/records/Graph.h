#pragma once

#include "engine/object/Field.h"

#include <cstddef>
#include <stdexcept>
#include <string_view>
#include <vector>

/// A record with everything below it is stored as a graph of elements, in a binary or an XML form. GraphWriter and GraphReader handle the
/// records, GraphOutput and GraphInput the forms.
namespace DataManagement
{
/// Kind of an element. The binary form uses the same numbers.
enum class Shape
{
    Collection = 1, ///< a list that can grow
    Complex = 2,    ///< a record
    Dictionary = 3,
    Grid = 4, ///< an array with several dimensions
    Null = 5,
    Simple = 6,
    Array = 7,
    Reference = 9, ///< to an element that came before
};

/// Why a graph can't be written or read.
struct GraphError : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

Shape ShapeOf(const engine::ValueType& type);
inline bool IsSimple(const engine::ValueType& type) { return type.kind < engine::ValueKind::Vector2; }
/// The members that a record or collection stores by name.
const engine::FieldTable& MembersOf(const engine::ValueType& type);
/// The type of an element in this place if it doesn't store another one.
inline const engine::ValueType& ExpectedType(const engine::ValueType& place)
{
    return place.kind == engine::ValueKind::Pointer && place.element ? place.element() : place;
}
bool HasSameName(const engine::ValueType& a, const engine::ValueType& b);
inline bool IsSameType(const engine::ValueType& a, const engine::ValueType& b)
{
    return &a == &b || (a.kind == b.kind && HasSameName(a, b));
}

inline constexpr int deepestNesting = 256;

/// Writes a graph, element by element.
class GraphOutput
{
public:
    virtual ~GraphOutput() = default;

    /// Begins an element that isn't simple; its members and items follow, then End(). `typed`: its type has to be stored, since it isn't
    /// the one expected in its place. Returns a mark for SetId.
    virtual std::size_t Begin(Shape shape, std::string_view name, const engine::ValueType& type, bool typed) = 0;
    /// Gives an element an id because something refers to it. It may have ended long ago.
    virtual void SetId(std::size_t mark, int id) = 0;
    virtual void End() = 0;

    virtual void Simple(std::string_view name, const engine::ValueType& type, bool typed, const void* value) = 0;
    /// Items of a list, which lie side by side in memory.
    virtual void Simples(const engine::ValueType& type, const void* first, std::size_t count)
    {
        for (std::size_t i = 0; i < count; ++i)
            Simple({}, type, false, static_cast<const std::byte*>(first) + i * type.size);
    }
    virtual void Null(std::string_view name) = 0;
    virtual void Reference(std::string_view name, int id) = 0;

    virtual void BeginMembers(std::size_t count) = 0;
    virtual void EndMembers() = 0;
    /// `lengths`: for arrays the lengths of all dimensions, then their lowest indices.
    virtual void BeginItems(std::size_t count, const std::vector<int>& lengths) = 0;
    virtual void EndItems() = 0;
    /// Encloses the key and value of a dictionary, and each element of a grid.
    virtual void BeginItem(const std::vector<int>& indices) = 0;
    virtual void EndItem() = 0;
};

/// Header of a stored element.
struct Element
{
    Shape shape = Shape::Null;
    std::string_view name = {};
    const engine::ValueType* type = nullptr; ///< null if it is the expected type of its place
    int id = 0;                              ///< 0 without one
    const engine::ValueType* item = nullptr; ///< item type of a collection or an array, value type of a dictionary; may be null
    const engine::ValueType* key = nullptr;
};

/// Reads a graph, element by element. Throws GraphError if it is missing or broken.
class GraphInput
{
public:
    virtual ~GraphInput() = default;

    virtual std::size_t Size() const = 0;
    virtual Element Next() = 0;
    virtual void End() = 0;
    /// Skips a member that its owner no longer has. Called instead of reading its contents and End().
    virtual void Skip(const Element& element, const engine::ValueType& owner) = 0;

    /// False for a missing value; then nothing is changed.
    virtual bool Simple(const engine::ValueType& type, void* to) = 0;
    virtual std::size_t BeginMembers() = 0;
    virtual void EndMembers() = 0;
    virtual std::size_t BeginItems(Shape shape, std::vector<int>& lengths) = 0;
    virtual void EndItems() = 0;
    virtual void BeginItem(Shape shape, std::vector<int>& indices) = 0;
    virtual void EndItem() = 0;

    /// Returns to a skipped element, which Next() then reads. Call Return() after its End().
    virtual bool Revisit(int id) = 0;
    virtual void Return() = 0;
};
}
