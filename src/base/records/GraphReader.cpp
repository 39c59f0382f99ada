/*
 * Rebuilds a record from the elements of a GraphInput, guided by the type descriptions. Read looks
 * at an element's header and picks the way: ReadSimple for plain values, ReadObject for the rest,
 * Put for a reference to an object with an id. Fill and its helpers call Read again for members,
 * keys and items, so nesting in the data becomes recursion here. Objects with an id stay in a
 * table for later references, and a running cost limits how much the data can make the reader
 * build.
 */
#include "GraphReader.h"

#include "engine/object/Any.h"

namespace DataManagement
{
using engine::Any;
using engine::Field;
using engine::Value;
using engine::ValueKind;
using engine::ValueType;

namespace
{
[[noreturn]] void ThrowInvalidType(const ValueType& type, const ValueType& place)
{
    throw GraphError("Invalid type: " + type.name + " in place of " + place.name + ".");
}
}

// The root is read into an Any, which makes Read insist on a stored type, so it can be one derived
// from the wanted type. If the Any has a box, the result shares it and points at the wanted part
// inside; otherwise the value is copied into a new object.
std::shared_ptr<void> GraphReader::ReadRoot(const ValueType& wanted)
{
    Any root;
    if (!Read(input.Next(), engine::ValueTypeOf<Any>(), &root, true))
        throw GraphError("The root is empty.");
    const ValueType& type = *root.Type();
    if (void* found = FindBase(type, const_cast<void*>(root.Data()), wanted))
    {
        if (root.Box())
            return {root.Box(), found};
    }
    else if (!IsSameType(type, wanted))
        ThrowInvalidType(type, wanted);
    const std::shared_ptr<void> copy = Make(wanted);
    wanted.copy(copy.get(), root.Data());
    return copy;
}

// With a Size() of 1,000 the limit is 16,032,000. An object that cost 1,000,000 to read can then
// be copied into 15 value places, but not into 16.
void GraphReader::Spend(std::size_t amount)
{
    cost += amount;
    if (cost > costLimit)
        throw GraphError("The data refer too often to big objects.");
}

std::shared_ptr<void> GraphReader::Make(const ValueType& type)
{
    if (!type.construct)
        throw GraphError("Error during creating an object. Please check if the type \"" + type.name +
                         "\" has public parameterless constructor, or if the settings IncludeAssemblyVersionInTypeName, "
                         "IncludeCultureInTypeName, IncludePublicKeyTokenInTypeName are set to true. Details are in the inner "
                         "exception.");
    return engine::NewValue(type);
}

bool GraphReader::Read(const Element& element, const ValueType& place, void* to, bool fresh)
{
    if (element.shape == Shape::Null)
    {
        input.End();
        return false;
    }
    Spend(16);
    if (element.shape == Shape::Reference)
    {
        // The reference has to end before Find, which may move the input to a skipped element and
        // back.
        input.End();
        Put(Find(element.id, place), place, to);
        return true;
    }

    const ValueType& expected = ExpectedType(place);
    if (!element.type && expected.kind == ValueKind::Any)
        throw GraphError("Property type is not defined. Property: \"" + std::string(element.name) + "\"");
    const ValueType& type = element.type ? *element.type : expected;
    if (element.shape != ShapeOf(type) || (element.shape == Shape::Simple && place.kind == ValueKind::Pointer))
        ThrowInvalidType(type, place);

    // A simple value in an Any that isn't plain needs an object of its own, so it goes through
    // ReadObject.
    if (element.shape == Shape::Simple && (place.kind != ValueKind::Any || Any::IsPlain(type)))
        return ReadSimple(type, place, to);
    if (++depth > deepestNesting)
        throw GraphError("Nested too deeply: " + type.name);
    const bool present = ReadObject(element, type, place, to, fresh);
    --depth;
    return present;
}

/// A number or a text, to which nothing else refers.
bool GraphReader::ReadSimple(const ValueType& type, const ValueType& place, void* to)
{
    // The value is read into a temporary first, so the Any keeps its old content if the value is
    // missing.
    if (place.kind == ValueKind::Any)
    {
        const Value value(type);
        const bool present = input.Simple(type, value.Data());
        input.End();
        if (present)
            *static_cast<Any*>(to) = Any(type, value.Data());
        return present;
    }
    if (&type != &place && !IsSameType(type, place))
        ThrowInvalidType(type, place);
    const bool present = input.Simple(place, to);
    input.End();
    if (place.kind == ValueKind::Text)
        Spend(static_cast<const std::string*>(to)->size());
    else if (place.kind == ValueKind::Bytes)
        Spend(static_cast<const std::vector<std::byte>*>(to)->size());
    return present;
}

bool GraphReader::ReadObject(const Element& element, const ValueType& type, const ValueType& place, void* to, bool fresh)
{
    const std::size_t costBefore = cost;
    if (place.kind != ValueKind::Any && place.kind != ValueKind::Pointer && !element.id)
    {
        if (!IsSameType(type, place))
            ThrowInvalidType(type, place);
        // Filling a list appends its items, so one with three default items and two stored ones
        // would end up with five. A place that isn't fresh is therefore constructed anew first.
        if (!fresh && place.construct)
        {
            place.destroy(to);
            place.construct(to);
        }
        Fill(element, place, to);
        return true;
    }
    // Even a value gets an object of its own if others refer to it, since its place may move meanwhile.
    Known made{&type, Make(type)};
    if (element.shape == Shape::Simple)
    {
        const bool present = input.Simple(type, made.object.get());
        input.End();
        if (!present)
            return false;
    }
    else
    {
        // The object is known before it is filled, so that weak pointers inside can refer back to
        // it. Until it is complete, Put refuses it to other places.
        if (element.id && !known.emplace(element.id, made).second)
            throw GraphError("Two objects have the same id.");
        Fill(element, type, made.object.get());
    }
    // The table still has the entry from before the filling, so the finished one replaces it. If
    // the cost was 1,000 before and is 1,400 now, a later copy of this object costs 400.
    made.open = false;
    made.cost = cost - costBefore;
    if (element.id)
        known.at(element.id) = made;
    Put(made, place, to);
    return true;
}

GraphReader::Known& GraphReader::Find(int id, const ValueType& place)
{
    auto found = known.find(id);
    if (found == known.end() && input.Revisit(id)) // it is in a member that was skipped
    {
        // The skipped object is read for the sake of its entry in the table; the value that
        // receives it is thrown away. Return() has to wait until Read has ended the element.
        const Value unused(place);
        Read(input.Next(), place, unused.Data(), true);
        input.Return();
        found = known.find(id);
    }
    if (found == known.end())
        throw GraphError("A reference to an object that was not read before: " + std::to_string(id));
    return found->second;
}

// An Any or a pointer is handed the shared object, while a value place gets a copy and pays for it
// through Spend. A weak place may take an object that is still open.
void GraphReader::Put(const Known& object, const ValueType& place, void* to)
{
    if (object.open && !place.isWeak)
        throw GraphError("An object holds itself: " + object.type->name);
    if (place.kind == ValueKind::Any)
        *static_cast<Any*>(to) = Any(*object.type, object.object);
    else if (place.kind == ValueKind::Pointer)
    {
        // The target is the part of the object that has the pointer's type; it may lie at another
        // address than the object itself.
        void* const target = place.element ? FindBase(*object.type, object.object.get(), place.element()) : nullptr;
        if (!target)
            ThrowInvalidType(*object.type, place);
        place.point(to, object.object, target);
    }
    else if (!IsSameType(*object.type, place))
        ThrowInvalidType(*object.type, place);
    else
    {
        Spend(object.cost);
        place.copy(to, object.object.get());
    }
}

void GraphReader::Fill(const Element& element, const ValueType& type, void* object)
{
    if ((element.item && !IsSameType(*element.item, ExpectedType(type.element()))) ||
        (element.key && !IsSameType(*element.key, ExpectedType(type.key()))))
        throw GraphError("Invalid type: " + type.name + " holds other things.");
    // Members come before items, as GraphWriter::WriteContents writes them. Types with a rank
    // store no members.
    if (!type.rank)
        FillMembers(type, object);
    if (type.kind == ValueKind::List)
        FillList(type, object);
    else if (type.kind == ValueKind::Map)
        FillMap(type, object);
    input.End();
}

void GraphReader::FillMembers(const ValueType& type, void* object)
{
    const std::vector<Field>& fields = MembersOf(type).fields;
    std::size_t next = 0; // members mostly come in their declared order
    for (std::size_t left = input.BeginMembers(); left > 0; --left)
    {
        const Element member = input.Next();
        // The search starts behind the last match and wraps round. With the fields A, B, C and the
        // stored members A, C, the first fits at once and the second after one failed comparison
        // with B. An unknown name moves next by a full round, which leaves the position the same.
        std::size_t tried = 0;
        while (tried < fields.size() && fields[next % fields.size()].name != member.name)
            ++tried, ++next;
        if (tried == fields.size())
        {
            input.Skip(member, type);
            continue;
        }
        const Field& field = fields[next++ % fields.size()];
        if (member.shape == Shape::Null)
            input.End();
        else
            field.Write(object, [&](void* value) { Read(member, *field.type, value, false); });
    }
    input.EndMembers();
}

void GraphReader::FillMap(const ValueType& type, void* map)
{
    std::vector<int> none;
    const ValueType& keyType = type.key();
    for (std::size_t left = input.BeginItems(Shape::Dictionary, none); left > 0; --left)
    {
        input.BeginItem(Shape::Dictionary, none);
        const Value key(keyType);
        if (!Read(input.Next(), keyType, key.Data(), true))
            throw GraphError("Invalid value: a dictionary's key is missing.");
        if (keyType.kind == ValueKind::Any)
            *static_cast<Any*>(key.Data()) = *keys.insert(*static_cast<const Any*>(key.Data())).first;
        // The key goes in before its value is read, so the value can be read straight into the
        // map. This map gets no other entry until that is done.
        void* const value = type.insert(map, key.Data());
        if (!value)
            throw GraphError("Invalid value: a dictionary has the same key twice.");
        Read(input.Next(), type.element(), value, true);
        input.EndItem();
    }
    input.EndItems();
}

void GraphReader::FillList(const ValueType& type, void* list)
{
    std::vector<int> lengths;
    const std::size_t count = input.BeginItems(ShapeOf(type), lengths);
    // A type without append has a fixed size: it takes fewer items than it has room for, but not
    // more.
    if (!type.at || (!type.append && count > type.count(list)))
        throw GraphError("Invalid value: " + std::to_string(count) + " items in " + type.name);
    if (type.rank > 1)
        FillGrid(type, list, count, lengths);
    else if (type.rank && lengths.at(1))
        throw GraphError("Invalid type: the array does not begin at 0.");
    else
        for (std::size_t i = 0; i < count; ++i)
            Read(input.Next(), type.element(), type.append ? type.append(list) : type.at(list, i), true);
    input.EndItems();
}

void GraphReader::FillGrid(const ValueType& type, void* grid, std::size_t count, const std::vector<int>& lengths)
{
    // Lengths of 2 and 3 take size from 1 to 2 to 6, so count has to be 6. A negative length or a
    // product already above count sets it to count + 1, where it stays, and the check below fails.
    std::size_t size = 1;
    for (int d = 0; d < type.rank && lengths.size() == type.rank * 2u; ++d)
        size = lengths[d] < 0 || size > count ? count + 1 : size * lengths[d];
    if (lengths.size() != type.rank * 2u || size != count)
        throw GraphError("Invalid value: the lengths don't fit the items of " + type.name);
    std::copy(lengths.begin(), lengths.end(), type.lengths(grid));
    // The items are all added first, since the stored indices decide where a value goes, not the
    // order of reading.
    for (std::size_t i = 0; i < count; ++i)
        type.append(grid);

    std::vector<int> indices;
    for (std::size_t i = 0; i < count; ++i)
    {
        input.BeginItem(Shape::Grid, indices);
        indices.resize(type.rank);
        std::size_t place = 0;
        for (int d = 0; d < type.rank; ++d)
        {
            // The subtraction is done in 64 bits, so it can't overflow. With lengths 2 and 3,
            // lowest indices 1 and 0, and the stored indices 2 and 1, place becomes 1 and then 1 *
            // 3 + 1 = 4.
            const std::int64_t index = std::int64_t(indices[d]) - lengths[type.rank + d];
            if (index < 0 || index >= lengths[d])
                throw GraphError("Invalid value: an index outside of " + type.name);
            place = place * lengths[d] + index;
        }
        Read(input.Next(), type.element(), type.at(grid, place), true);
        input.EndItem();
    }
}
}
