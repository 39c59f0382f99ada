/*
 * Writes a record and what it holds to a GraphOutput as nested elements. Write resolves a place to
 * the thing in it and chooses between null, a simple value, a full element and a reference to an
 * earlier one; WriteContents and WriteItems call it again for what lies inside. Find keeps the
 * notes by which a second appearance is recognised. The order, members before items and a key
 * before its value, is the one GraphReader relies on.
 */
#include "GraphWriter.h"

#include "Graph.h"

#include <algorithm>

namespace DataManagement
{
using engine::Thing;
using engine::ValueKind;
using engine::ValueType;

namespace
{
// These types are recognised by their content, so two equal values become one element and a
// reference to it.
bool CountsByValue(const ValueType& type) { return type.equal || (type.kind >= ValueKind::Vector2 && type.kind <= ValueKind::Rect); }

bool IsEqual(const ValueType& type, const void* a, const void* b)
{
    if (type.equal)
        return type.equal(a, b);
    // Without an equal function the value is taken as a row of floats, three for a size of 12
    // bytes. HashOf splits it in the same way, so equal values also get equal hashes.
    const float* const x = static_cast<const float*>(a);
    return std::equal(x, x + type.size / sizeof(float), static_cast<const float*>(b));
}

std::size_t HashOf(const ValueType& type, const void* value)
{
    if (type.hash)
        return type.hash(value);
    std::size_t hash = 0;
    for (std::size_t i = 0; i < type.size / sizeof(float); ++i)
        hash = hash * 31 + std::hash<float>()(static_cast<const float*>(value)[i]);
    return hash;
}
}

void GraphWriter::WriteRoot(const ValueType& type, const void* root)
{
    const Thing thing = Resolve(type, root);
    if (!thing.type)
        throw GraphError("There is nothing to serialize.");
    // The type is stored in both cases, because GraphReader reads the root into an Any, which
    // expects no particular type.
    if (IsSimple(*thing.type))
        output.Simple("Root", *thing.type, true, thing.data);
    else
        WriteObject("Root", thing, true, Find(thing, type, root));
}

void GraphWriter::Write(std::string_view name, const ValueType& place, const void* value)
{
    const Thing thing = Resolve(place, value);
    if (!thing.type)
        return output.Null(name);
    const bool typed = !IsSameType(*thing.type, ExpectedType(place));
    if (IsSimple(*thing.type))
        return output.Simple(name, *thing.type, typed, thing.data);

    Note* const note = Find(thing, place, value);
    // A note without an id was just made by Find, so the object has not been written yet.
    if (!note || !note->id)
        return WriteObject(name, thing, typed, note);
    if (note->open && !place.isWeak)
        throw GraphError("An object holds itself; the way back needs a std::weak_ptr: " + thing.type->name);
    output.SetId(note->mark, note->id);
    output.Reference(name, note->id);
}

void GraphWriter::WriteObject(std::string_view name, const Thing& thing, bool typed, Note* note)
{
    // Each object uses up a number, but the output learns it only through SetId. If only the third
    // object is referred to, 3 is the only id stored.
    const int id = ++lastId;
    const std::size_t mark = output.Begin(ShapeOf(*thing.type), name, *thing.type, typed);
    if (note)
    {
        // This has to be set before the contents are written, so that a weak pointer inside
        // already finds the id. The note stays where it is while others are added, since a
        // multimap doesn't move its elements.
        note->id = id;
        note->mark = mark;
    }
    if (++depth > deepestNesting)
        throw GraphError("Nested too deeply: " + thing.type->name);
    WriteContents(thing);
    --depth;
    output.End();
    if (note)
        note->open = false;
}

void GraphWriter::WriteContents(const Thing& thing)
{
    const ValueType& type = *thing.type;
    void* const data = const_cast<void*>(thing.data); // the type descriptions only offer access for changes
    const std::size_t count = type.count ? type.count(data) : 0;

    if (type.kind == ValueKind::List && !type.rank)
    {
        const int capacity = int(count);
        output.BeginMembers(1);
        output.Simple("Capacity", engine::ValueTypeOf<int>(), false, &capacity);
        output.EndMembers();
    }
    else if (!type.rank)
    {
        const std::vector<engine::Field>& members = MembersOf(type).fields;
        output.BeginMembers(members.size());
        for (const engine::Field& member : members)
            member.Read(data, [&](const void* value) { Write(member.name, *member.type, value); });
        output.EndMembers();
    }

    if (type.kind == ValueKind::Map)
    {
        output.BeginItems(count, {});
        type.visit(data, [&](const void* key, void* value) {
            output.BeginItem({});
            Write({}, type.key(), key);
            Write({}, type.element(), value);
            output.EndItem();
        });
        output.EndItems();
    }
    else if (type.kind == ValueKind::List)
        WriteItems(type, data, count);
}

void GraphWriter::WriteItems(const ValueType& type, void* list, std::size_t count)
{
    if (!type.at)
        throw GraphError("Unknown simple type: " + type.name);
    std::vector<int> lengths(type.rank * 2);
    // The lengths come first, then the lowest indices: an array of five items gives 5 and 0, a
    // list without a rank gives nothing.
    if (type.lengths)
        std::copy_n(type.lengths(list), lengths.size(), lengths.begin());
    else if (type.rank)
        lengths[0] = int(count);

    output.BeginItems(count, lengths);
    const ValueType& item = type.element();
    // The items lie side by side if the last one is where count and size put it: for ten items of
    // 4 bytes, 36 bytes behind the first. An empty list is ruled out before, since count - 1 would
    // wrap round.
    if (type.rank < 2 && count && IsSimple(item) &&
        type.at(list, count - 1) == static_cast<std::byte*>(type.at(list, 0)) + (count - 1) * item.size)
    {
        output.Simples(item, type.at(list, 0), count);
        return output.EndItems();
    }
    std::vector<int> indices(lengths.begin() + type.rank, lengths.end());
    for (std::size_t i = 0; i < count; ++i)
    {
        if (type.rank < 2)
        {
            Write({}, item, type.at(list, i));
            continue;
        }
        output.BeginItem(indices);
        Write({}, item, type.at(list, i));
        output.EndItem();
        // Counts up with the last dimension fastest. With lengths 2 and 3 and lowest indices of 0,
        // the step from 0, 2 first makes 0, 3; then the 3 is reset and the carry gives 1, 0.
        for (int d = type.rank; d-- > 0 && ++indices[d] == lengths[d] + lengths[type.rank + d];)
            indices[d] = lengths[type.rank + d];
    }
    output.EndItems();
}

GraphWriter::Note* GraphWriter::Find(const Thing& thing, const ValueType& place, const void* value)
{
    const ValueType& type = *thing.type;
    const bool byValue = CountsByValue(type);
    if (!byValue && !thing.isShared)
        return nullptr;
    const std::size_t key = byValue ? HashOf(type, thing.data) : std::hash<const void*>()(thing.data);
    const auto [begin, end] = notes.equal_range(key);
    for (auto note = begin; note != end; ++note)
    {
        const Note& known = note->second;
        // The type has to match too, since an object and its first member can have the same
        // address.
        if (known.type == &type && (byValue ? IsEqual(type, known.data, thing.data) : known.data == thing.data))
            return &note->second;
    }
    const void* data = thing.data;
    if (!thing.isShared) // the value may be gone or changed before the next one is compared with it
    {
        // A deque doesn't move its elements when it grows at the end, so notes can point into it.
        data = copies.emplace_back(type).Data();
        type.copy(const_cast<void*>(data), thing.data);
    }
    return &notes.emplace(key, Note{&type, data, OwnerOf(place, value)})->second;
}
}
