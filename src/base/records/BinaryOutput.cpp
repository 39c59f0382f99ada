/*
 * Writes a graph in one pass, though ids and table entries become known only along the way.
 * Elements go to `body`, while `names` and `types` collect the texts that they refer to by number.
 * Begin returns a mark with which SetId can give the element an id later, even after its content
 * was written. Bytes finally puts the tables before the body and inserts the ids, leaving the body
 * itself unchanged. The order of the parts must match what BinaryInput reads.
 */
#include "BinaryOutput.h"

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
void AddText(ByteBuffer& to, std::string_view text)
{
    std::size_t length = text.size();
    // 200 becomes the bytes 200 and 1: the low seven bits, 72, plus 128, then the remaining 1.
    for (; length >= 128; length >>= 7)
        to.AddByte(int(length & 127) | 128);
    to.AddByte(int(length));
    to.Add(text.data(), text.size());
}

// Counts are stored as signed 32-bit numbers; a larger one throws instead of wrapping.
std::int32_t CheckedCount(std::size_t count) { return count <= INT32_MAX ? std::int32_t(count) : throw GraphError("Too many items."); }

void AddValue(ByteBuffer& to, const ValueType& type, const void* value)
{
    // Each case has its counterpart in BinaryInput::Simple, and both must change together.
    switch (type.kind)
    {
    case ValueKind::Text: return AddText(to, *static_cast<const std::string*>(value));
    case ValueKind::Bytes:
    {
        const std::vector<std::byte>& bytes = *static_cast<const std::vector<std::byte>*>(value);
        to.AddNumber(CheckedCount(bytes.size()));
        return to.Add(bytes.data(), bytes.size());
    }
    case ValueKind::Character:
    {
        std::string text;
        engine::AppendCharacter(text, *static_cast<const char16_t*>(value));
        return to.Add(text.data(), text.size());
    }
    case ValueKind::Type: return AddText(to, QualifiedName(**static_cast<const ValueType* const*>(value)));
    case ValueKind::Enum:
    {
        const std::int32_t number = std::int32_t(type.number(value));
        return to.Add(&number, sizeof number);
    }
    default: return to.Add(value, type.size); // as it lies in memory
    }
}
}

template <class Text>
int BinaryOutput::Table::Number(const void* thing, Text text)
{
    Recent& last = recent[reinterpret_cast<std::uintptr_t>(thing) / 8 % recent.size()];
    // An unused slot holds null and -1. As null is also a valid `thing`, the address alone would
    // match such a slot and return -1.
    if (last.thing == thing && last.number >= 0)
        return last.number;
    const auto [number, isNew] = numbers.try_emplace(thing, 0);
    if (isNew)
    {
        const std::string wanted(text());
        // The same text can come from several addresses. Searching by content gives them one
        // number; the map then spares this slow search for addresses already seen.
        number->second = int(std::find(texts.begin(), texts.end(), wanted) - texts.begin());
        if (number->second == int(texts.size()))
            texts.push_back(wanted);
    }
    last = {thing, number->second};
    return number->second;
}

void BinaryOutput::Table::Write(ByteBuffer& to) const
{
    to.AddNumber(std::int32_t(texts.size()));
    for (const std::string& text : texts)
    {
        // An empty text is stored as the flag 0 alone, which the reader turns into an empty name
        // or a null type.
        to.AddByte(!text.empty());
        if (!text.empty())
            AddText(to, text);
    }
}

std::size_t BinaryOutput::Header(int code, std::string_view name, const ValueType* type)
{
    const std::size_t begin = body.Size();
    // At most 1 + 5 + 5 bytes are needed. Nothing may be appended to `body` before Use, since
    // growing could move the memory under `at`; the tables are separate.
    std::byte* at = body.Room(12);
    *at++ = std::byte(code);
    at = ByteBuffer::PutNumber(at, names.Number(name.data(), [=] { return name; }));
    at = ByteBuffer::PutNumber(at, TypeNumber(type));
    body.Use(at);
    return begin;
}

int BinaryOutput::TypeNumber(const ValueType* type)
{
    return types.Number(type, [=] { return type ? QualifiedName(*type) : std::string(); });
}

std::size_t BinaryOutput::Begin(Shape shape, std::string_view name, const ValueType& type, bool typed)
{
    const std::size_t begin = Header(int(shape), name, typed ? &type : nullptr);
    // The second position lies before the key and item types, because the reader expects the id
    // right after the type number.
    elements.push_back({begin, body.Size()});
    if (type.key)
        body.AddNumber(TypeNumber(&ExpectedType(type.key())));
    if (type.element)
        body.AddNumber(TypeNumber(&ExpectedType(type.element())));
    return elements.size() - 1;
}

// May be called at any time before Bytes. The id must be positive: 0 means none, and the reader
// refuses anything below 1.
void BinaryOutput::SetId(std::size_t mark, int id) { elements[mark].id = id; }

void BinaryOutput::Simple(std::string_view name, const ValueType& type, bool typed, const void* value)
{
    Header(int(Shape::Simple), name, typed ? &type : nullptr);
    const bool isMissing = type.kind == ValueKind::Type && !*static_cast<const ValueType* const*>(value);
    body.AddByte(!isMissing);
    if (!isMissing)
        AddValue(body, type, value);
}

void BinaryOutput::Simples(const ValueType& type, const void* first, std::size_t count)
{
    // The copying below needs elements of equal size that end with the plain `type.size` bytes of
    // the value.
    if (type.kind > ValueKind::Double || !count)
        return GraphOutput::Simples(type, first, count);
    const std::size_t begin = body.Size();
    Simple({}, type, false, first);
    const std::size_t size = body.Size() - begin;
    std::byte* at = body.Room(size * (count - 1));
    // If a value has 4 bytes and the name and type numbers are both 0, an element has 1 + 1 + 1 +
    // 1 + 4 = 8 bytes: the first 4 come from the element before, the last 4 from the array.
    for (std::size_t i = 1; i < count; ++i, at += size) // repeats the element, with the next value at its end
    {
        std::memcpy(at, at - size, size - type.size);
        std::memcpy(at + size - type.size, static_cast<const std::byte*>(first) + i * type.size, type.size);
    }
    body.Use(at);
}

void BinaryOutput::Reference(std::string_view name, int id)
{
    Header(int(Shape::Reference), name, nullptr);
    body.AddNumber(id);
}

void BinaryOutput::AddCount(std::size_t count) { body.AddNumber(CheckedCount(count)); }

void BinaryOutput::BeginItems(std::size_t count, const std::vector<int>& lengths)
{
    const std::size_t rank = lengths.size() / 2;
    // For one dimension the first number is left out; BinaryInput::BeginItems fills in 0 for it.
    if (rank == 1)
        body.AddNumber(lengths[1]);
    else if (rank)
    {
        AddCount(rank);
        for (std::size_t i = 0; i < rank; ++i)
        {
            body.AddNumber(lengths[i]);
            body.AddNumber(lengths[rank + i]);
        }
    }
    AddCount(count);
}

void BinaryOutput::BeginItem(const std::vector<int>& indices)
{
    if (indices.empty())
        return;
    AddCount(indices.size());
    for (const int index : indices)
        body.AddNumber(index);
}

std::vector<std::byte> BinaryOutput::Bytes() const
{
    constexpr int withId[] = {0, 10, 8, 11, 13, 5, 6, 12}; // the code of each shape with an id
    ByteBuffer tables;
    names.Write(tables);
    types.Write(tables);

    std::vector<std::byte> bytes;
    bytes.reserve(tables.Size() + body.Size() + 8 * elements.size());
    bytes.assign(tables.Data(), tables.Data() + tables.Size());
    std::size_t done = 0;
    const auto copyTo = [&](std::size_t end) {
        bytes.insert(bytes.end(), body.Data() + done, body.Data() + end);
        done = end;
    };
    // Works because `elements` is in body order, so `done` only moves forward. For shape 7 with an
    // id, the code 7 is replaced by 12, the rest of the header is copied, and the id follows.
    for (const Named& element : elements)
        if (element.id)
        {
            copyTo(element.code);
            bytes.push_back(std::byte(withId[int(body.Data()[done++])]));
            copyTo(element.end);
            ByteBuffer id;
            id.AddNumber(element.id);
            bytes.insert(bytes.end(), id.Data(), id.Data() + id.Size());
        }
    copyTo(body.Size());
    return bytes;
}
}
