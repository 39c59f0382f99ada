#pragma once

#include "engine/object/Field.h"

#include <cstddef>
#include <stdexcept>
#include <string_view>
#include <vector>

/// A record with everything below it is stored as a graph of elements, in a binary or an XML form. GraphWriter and
/// GraphReader know the records, the outputs and inputs know the forms.
namespace DataManagement
{
/// What kind of thing an element is. The numbers are those of the binary form.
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
/// What a record or a dictionary stores by name.
const engine::FieldTable& MembersOf(const engine::ValueType& type);
/// The type that elements in such a place have without saying so.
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

/// Takes a graph, element by element.
class GraphOutput
{
public:
    virtual ~GraphOutput() = default;

    /// An element that is not simple; its members and items follow, then End(). `typed`: its place does not tell its
    /// type. Gives a mark for SetId.
    virtual std::size_t Begin(Shape shape, std::string_view name, const engine::ValueType& type, bool typed) = 0;
    /// Something refers to the element, which may have ended long ago.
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
    /// For arrays the lengths of all dimensions, then their lowest indices.
    virtual void BeginItems(std::size_t count, const std::vector<int>& lengths) = 0;
    virtual void EndItems() = 0;
    /// Around the key and value of a dictionary, and each element of a grid.
    virtual void BeginItem(const std::vector<int>& indices) = 0;
    virtual void EndItem() = 0;
};

/// The beginning of an element as it is stored.
struct Element
{
    Shape shape = Shape::Null;
    std::string_view name = {};
    const engine::ValueType* type = nullptr; ///< null where the place tells it
    int id = 0;                              ///< 0 without one
    const engine::ValueType* item = nullptr; ///< of a collection, an array or a dictionary's values; may be null
    const engine::ValueType* key = nullptr;
};

/// Gives a graph, element by element. Throws GraphError when there is none, or a broken one.
class GraphInput
{
public:
    virtual ~GraphInput() = default;

    virtual std::size_t Size() const = 0;
    virtual Element Next() = 0;
    virtual void End() = 0;
    /// In place of its contents and End(): a member that the owner hasn't got.
    virtual void Skip(const Element& element, const engine::ValueType& owner) = 0;

    /// False for a missing value; then nothing is changed.
    virtual bool Simple(const engine::ValueType& type, void* to) = 0;
    virtual std::size_t BeginMembers() = 0;
    virtual void EndMembers() = 0;
    virtual std::size_t BeginItems(Shape shape, std::vector<int>& lengths) = 0;
    virtual void EndItems() = 0;
    virtual void BeginItem(Shape shape, std::vector<int>& indices) = 0;
    virtual void EndItem() = 0;

    /// Next() gives an element that was skipped. After its End() comes Return().
    virtual bool Revisit(int id) = 0;
    virtual void Return() = 0;
};
}
