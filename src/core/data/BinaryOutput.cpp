/*
 * Writes a graph of values as bytes. Elements go into a body as they arrive, while names and types
 * are collected in tables and replaced by their numbers. Only Bytes() puts the parts together:
 * names, types, then the body. An id may become known after an element has begun, so Begin() notes
 * where its header lies and SetId() marks it; Bytes() then changes the code and inserts the id.
 */
#include "BinaryOutput.h"

#include "engine/data/Decimal.h"
#include "engine/data/Guid.h"
#include "engine/data/Unicode.h"
#include "engine/object/KnownTypes.h"

#include <algorithm>
#include <cstring>

namespace DataManagement
{
using engine::ValueKind;
using engine::ValueType;

namespace
{
using Bytes = std::vector<std::byte>;

void Add(Bytes& to, const void* data, std::size_t size)
{
    const std::byte* const begin = static_cast<const std::byte*>(data);
    to.insert(to.end(), begin, begin + size);
}

void AddByte(Bytes& to, int value) { to.push_back(std::byte(value)); }

/// Its size in bytes, then the number itself.
void AddNumber(Bytes& to, std::int64_t value)
{
    const std::int32_t number = std::int32_t(value);
    // Casting to 32 bits and comparing finds counts that do not fit.
    if (number != value)
        throw GraphError("Too many items.");
    // Uses the fewest bytes of 0, 1, 2 or 4. So 0 is just the size byte, 200 takes one byte more,
    // 300 and -1 take two, and 40000 takes four. Add() copies from the start of the number, which
    // relies on the low byte lying first in memory.
    const int size = number == 0 ? 0 : number > 0 && number <= 255 ? 1 : number >= INT16_MIN && number <= INT16_MAX ? 2 : 4;
    AddByte(to, size);
    Add(to, &number, size);
}

void AddText(Bytes& to, std::string_view text)
{
    std::size_t length = text.size();
    // Seven bits a byte, lowest first, with the top bit set while more follow: a length of 300
    // becomes 172, 2.
    for (; length >= 128; length >>= 7)
        AddByte(to, int(length & 127) | 128);
    AddByte(to, int(length));
    Add(to, text.data(), text.size());
}

/// Of the tables: an empty one counts as missing.
void AddTableText(Bytes& to, std::string_view text)
{
    AddByte(to, !text.empty());
    if (!text.empty())
        AddText(to, text);
}

void AddValue(Bytes& to, const ValueType& type, const void* value)
{
    switch (type.kind)
    {
    case ValueKind::Text: return AddText(to, *static_cast<const std::string*>(value));
    case ValueKind::Bytes:
    {
        const Bytes& bytes = *static_cast<const Bytes*>(value);
        AddNumber(to, std::int64_t(bytes.size()));
        return Add(to, bytes.data(), bytes.size());
    }
    case ValueKind::Character:
    {
        std::string text;
        // Its encoded bytes go in without a length in front, unlike text.
        engine::AppendCharacter(text, *static_cast<const char16_t*>(value));
        return Add(to, text.data(), text.size());
    }
    case ValueKind::Type: return AddText(to, QualifiedName(**static_cast<const ValueType* const*>(value)));
    case ValueKind::Enum:
    {
        // An enum takes four bytes whatever its own size is.
        const std::int32_t number = std::int32_t(type.number(value));
        return Add(to, &number, sizeof number);
    }
    default: return Add(to, value, type.size); // as it lies in memory
    }
}
}

// Returns the position of the code byte, which Bytes() may replace later. The names are kept as
// views, so the text behind them must live until Bytes() has run.
std::size_t BinaryOutput::Header(int code, std::string_view name, const ValueType* type)
{
    const std::size_t begin = body.size();
    AddByte(body, code);
    const auto [number, isNew] = nameNumbers.try_emplace(name, int(names.size()));
    if (isNew)
        names.push_back(name);
    AddNumber(body, number->second);
    AddNumber(body, TypeNumber(type));
    return begin;
}

int BinaryOutput::TypeNumber(const ValueType* type)
{
    // Cached by pointer, but the table is unique by name: two types with the same qualified name
    // share a number. No type counts as an empty name, which the table marks as missing.
    const auto [number, isNew] = typeNumbers.try_emplace(type, int(types.size()));
    if (isNew)
    {
        const std::string name = type ? QualifiedName(*type) : std::string();
        const auto known = std::find(types.begin(), types.end(), name);
        number->second = int(known - types.begin());
        if (known == types.end())
            types.push_back(name);
    }
    return number->second;
}

std::size_t BinaryOutput::Begin(Shape shape, std::string_view name, const ValueType& type, bool typed)
{
    const std::size_t begin = Header(int(shape), name, typed ? &type : nullptr);
    // The header ends before the key and element types, so an inserted id comes between them and
    // the header.
    elements.push_back({begin, body.size()});
    if (type.key)
        AddNumber(body, TypeNumber(&ExpectedType(type.key())));
    if (type.element)
        AddNumber(body, TypeNumber(&ExpectedType(type.element())));
    return elements.size() - 1;
}

void BinaryOutput::SetId(std::size_t mark, int id) { elements[mark].id = id; }

void BinaryOutput::Simple(std::string_view name, const ValueType& type, bool typed, const void* value)
{
    Header(int(Shape::Simple), name, typed ? &type : nullptr);
    // Only a null type counts as missing here; an empty text is still a value.
    const bool isMissing = type.kind == ValueKind::Type && !*static_cast<const ValueType* const*>(value);
    AddByte(body, !isMissing);
    if (!isMissing)
        AddValue(body, type, value);
}

void BinaryOutput::Reference(std::string_view name, int id)
{
    Header(int(Shape::Reference), name, nullptr);
    AddNumber(body, id);
}

void BinaryOutput::BeginMembers(std::size_t count) { AddNumber(body, std::int64_t(count)); }

void BinaryOutput::BeginItems(std::size_t count, const std::vector<int>& lengths)
{
    // The first half of lengths and the second half belong together by dimension. {0, 1, 3, 4} has
    // rank 2 and is written as 2, 0, 3, 1, 4, then the count. Rank 1 writes only its second entry,
    // and no lengths leave just the count.
    const std::size_t rank = lengths.size() / 2;
    if (rank == 1)
        AddNumber(body, lengths[1]);
    else if (rank)
    {
        AddNumber(body, std::int64_t(rank));
        for (std::size_t i = 0; i < rank; ++i)
        {
            AddNumber(body, lengths[i]);
            AddNumber(body, lengths[rank + i]);
        }
    }
    AddNumber(body, std::int64_t(count));
}

void BinaryOutput::BeginItem(const std::vector<int>& indices)
{
    if (indices.empty())
        return;
    AddNumber(body, std::int64_t(indices.size()));
    for (const int index : indices)
        AddNumber(body, index);
}

std::vector<std::byte> BinaryOutput::Bytes() const
{
    // Indexed by the code that Begin() wrote, so it must stay in step with the order of Shape.
    constexpr int withId[] = {0, 10, 8, 11, 13, 5, 6, 12}; // the code of each shape with an id
    std::vector<std::byte> bytes;
    bytes.reserve(body.size() + 1024);
    AddNumber(bytes, std::int64_t(names.size()));
    for (const std::string_view name : names)
        AddTableText(bytes, name);
    AddNumber(bytes, std::int64_t(types.size()));
    for (const std::string& type : types)
        AddTableText(bytes, type);

    std::size_t done = 0;
    // Copies the body piece by piece around each element with an id. With a code at 10 and a
    // header end at 15, bytes 0 to 9 go first, then the new code, bytes 11 to 14 and the id;
    // copying goes on at 15. This needs the elements in body order. An id of 0 means none.
    for (const Named& element : elements)
        if (element.id)
        {
            Add(bytes, body.data() + done, element.code - done);
            AddByte(bytes, withId[int(body[element.code])]);
            Add(bytes, body.data() + element.code + 1, element.end - element.code - 1);
            AddNumber(bytes, element.id);
            done = element.end;
        }
    Add(bytes, body.data() + done, body.size() - done);
    return bytes;
}
}
