/*
 * Reads back what BinaryOutput::Bytes joins together. The constructor takes the table of names,
 * then that of types, and leaves `at` on the root element. From there Next reads a header, and
 * Simple, BeginMembers, BeginItems and BeginItem read what follows it, in the order of writing,
 * since the data don't mark where a part ends. Names are views into `bytes`, so that buffer must
 * outlive the reader and its elements.
 */
#include "BinaryInput.h"

#include "engine/data/Unicode.h"
#include "engine/object/KnownTypes.h"

#include <cstring>

namespace DataManagement
{
using engine::ValueKind;
using engine::ValueType;

namespace
{
// A code byte, a name number and a type number; the number 0 takes just its size byte, so 1 + 1 +
// 1.
constexpr std::size_t smallestElement = 3;

[[noreturn]] void ThrowBroken(const char* what) { throw GraphError(std::string("The data are broken: ") + what + "."); }
}

BinaryInput::BinaryInput(std::span<const std::byte> bytes, LengthGuesses& guesses) : bytes(bytes), guesses(guesses)
{
    // A missing name keeps its place as an empty view, because elements refer to names by
    // position.
    for (std::size_t left = Count(1); left > 0; --left)
        names.push_back(TakeFlag() ? Text() : std::string_view());
    for (std::size_t left = Count(1); left > 0; --left)
    {
        const std::string_view name = TakeFlag() ? Text() : std::string_view();
        types.push_back(name.empty() ? nullptr : engine::FindValueType(name));
        // An unknown type stops the reading here, even if no element refers to it.
        if (!name.empty() && !types.back())
            throw GraphError("Invalid type: " + std::string(name) + ". See details in the inner exception.");
    }
}

void BinaryInput::CheckEnd() const
{
    // Leftover bytes can also reveal a wrong length guess after reads that all succeeded.
    if (at != bytes.size())
        ThrowBroken("something follows the root");
}

const std::byte* BinaryInput::Take(std::size_t count)
{
    // Compared with what is left, because `at + count` could overflow.
    if (count > bytes.size() - at)
        ThrowBroken("they end too early");
    const std::byte* const taken = bytes.data() + at;
    at += count;
    return taken;
}

template <class T>
T BinaryInput::Take()
{
    T value;
    std::memcpy(&value, Take(sizeof value), sizeof value);
    return value;
}

bool BinaryInput::TakeFlag()
{
    const std::uint8_t flag = Take<std::uint8_t>();
    if (flag > 1)
        ThrowBroken("neither yes nor no");
    return flag;
}

int BinaryInput::Number()
{
    // The first byte is the number's size: 200 is stored as 1, 200, and 40000 as 4 and four bytes.
    // Just the one-byte form is unsigned, so -5 needs size 2.
    switch (Take<std::uint8_t>())
    {
    case 0: return 0;
    case 1: return Take<std::uint8_t>();
    case 2: return Take<std::int16_t>();
    case 4: return Take<std::int32_t>();
    default: ThrowBroken("a number of unknown size");
    }
}

std::size_t BinaryInput::Count(std::size_t size)
{
    const int count = Number();
    // Keeps a damaged count from causing huge loops: with 30 bytes left and items of 3 bytes, 11
    // is refused.
    if (count < 0 || std::size_t(count) > (bytes.size() - at) / size)
        ThrowBroken("more items than bytes");
    return std::size_t(count);
}

std::string_view BinaryInput::Text()
{
    std::size_t length = 0;
    std::uint8_t part = 128;
    // Seven bits a byte, lowest first, and 128 says that more follow: 172, 2 gives 44 + (2 << 7) =
    // 300.
    for (int shift = 0; part & 128; shift += 7)
    {
        if (shift > 28)
            ThrowBroken("a text is too long");
        part = Take<std::uint8_t>();
        length |= std::size_t(part & 127) << shift;
    }
    return {reinterpret_cast<const char*>(Take(length)), length};
}

Element BinaryInput::Next()
{
    const auto at = [](const auto& table, int number) {
        // A negative number turns into a huge one here, so one comparison covers both ends.
        if (std::size_t(number) >= table.size())
            ThrowBroken("a name or type that is not in the table");
        return table[number];
    };
    constexpr int withoutId[] = {2, 9, 1, 3, 7, 4}; // the shapes of the codes from 8 on

    // Skip stores this position, so that Revisit can return to the code byte and Next can read the
    // header again.
    begin = this->at;
    const int code = Take<std::uint8_t>();
    if (code < 1 || code > 13)
        throw GraphError("Unknown element: " + std::to_string(code));
    Element element;
    // Code 12, for instance, picks entry 4, which is shape 7; its id then follows the type number.
    const Shape shape = element.shape = Shape(code < 8 ? code : withoutId[code - 8]);
    element.name = at(names, Number());
    element.type = at(types, Number());
    if (code >= 8)
    {
        element.id = Number();
        if (element.id < 1)
            ThrowBroken("an id that can't be");
    }
    if (shape == Shape::Dictionary)
        element.key = at(types, Number());
    if (shape == Shape::Collection || shape == Shape::Dictionary || shape == Shape::Array || shape == Shape::Grid)
        element.item = at(types, Number());
    return element;
}

bool BinaryInput::Simple(const ValueType& type, void* to)
{
    if (!TakeFlag())
        return false;
    switch (type.kind)
    {
    case ValueKind::Bool: *static_cast<bool*>(to) = Take<std::uint8_t>() != 0; return true;
    case ValueKind::Text: *static_cast<std::string*>(to) = Text(); return true;
    case ValueKind::Bytes:
    {
        const std::size_t count = Count(1);
        const std::byte* const data = Take(count);
        if (count) // an empty array reads as a missing value
            static_cast<std::vector<std::byte>*>(to)->assign(data, data + count);
        return count > 0;
    }
    case ValueKind::Character:
    {
        std::string_view rest(reinterpret_cast<const char*>(bytes.data()) + at, bytes.size() - at);
        if (rest.empty())
            ThrowBroken("they end too early");
        const std::size_t before = rest.size();
        const char32_t character = engine::TakeCharacter(rest);
        // No length is stored for a character; what TakeCharacter removed from `rest` tells how
        // far to move.
        at += before - rest.size();
        if (character > 0xFFFF)
            throw GraphError("Invalid value: a character that needs more than 16 bits.");
        *static_cast<char16_t*>(to) = char16_t(character);
        return true;
    }
    case ValueKind::Type:
    {
        const std::string_view name = Text();
        const ValueType* const found = engine::FindValueType(name);
        if (!found)
            throw GraphError("Invalid type: " + std::string(name) + ". See details in the inner exception.");
        *static_cast<const ValueType**>(to) = found;
        return true;
    }
    case ValueKind::Enum:
    {
        const std::int32_t number = Take<std::int32_t>();
        type.setNumber(to, number);
        // Reading the number back shows whether the enum could hold it; by then `to` has already
        // been changed.
        if (type.number(to) != number)
            throw GraphError("Invalid value: " + std::to_string(number) + " for " + type.name + ".");
        return true;
    }
    default: std::memcpy(to, Take(type.size), type.size); return true; // as it lies in memory
    }
}

std::size_t BinaryInput::BeginItems(Shape shape, std::vector<int>& lengths)
{
    if (shape == Shape::Array)
        lengths = {0, Number()};
    else if (shape == Shape::Grid)
    {
        // Each dimension has two numbers, so at least 2 bytes. The file pairs them, while
        // `lengths` holds all first numbers and then all second ones: a0, b0, a1, b1 becomes {a0,
        // a1, b0, b1}.
        const std::size_t rank = Count(2);
        lengths.assign(rank * 2, 0);
        for (std::size_t i = 0; i < rank; ++i)
        {
            lengths[i] = Number();
            lengths[rank + i] = Number();
        }
    }
    // An item of a dictionary is two elements, key and value.
    return Count(shape == Shape::Dictionary ? 2 * smallestElement : smallestElement);
}

void BinaryInput::BeginItem(Shape shape, std::vector<int>& indices)
{
    if (shape != Shape::Grid)
        return;
    indices.resize(Count(1));
    for (int& index : indices)
        index = Number();
}
}
