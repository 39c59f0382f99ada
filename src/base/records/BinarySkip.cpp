// How BinaryInput skips members that a record no longer has, and returns to a skipped element when something refers to it.
#include "BinaryInput.h"

#include "engine/object/Fields.h"

namespace DataManagement
{
using engine::ValueType;

namespace
{
/// Forms in which a simple value may be stored, the likeliest first.
enum class Way
{
    // Of starts a guess at 0, which is this value, and Next counts up to Count, so the order here
    // is the order of trying.
    FourBytes,
    OneByte,
    Text,
    EightBytes,
    Bytes,
    TwoBytes,
    SixteenBytes,
    ThreeBytes,
    Count
};
}

int LengthGuesses::Of(const std::string& member)
{
    // A member that occurs in many records shares one guess, so its values are all skipped in the
    // same way.
    for (const Guess& guess : guesses)
        if (guess.member == member)
            return guess.way;
    guesses.push_back({member});
    return 0;
}

bool LengthGuesses::Next(std::size_t bytesRead)
{
    effort += bytesRead;
    if (effort > effortLimit)
        return false;
    // Changes the latest guess first. Once that has run through every way, it is dropped and the
    // one before it advances: with A at 0 and B at 7, B goes and A becomes 1. Of adds B again,
    // from 0, when the next attempt meets it.
    while (!guesses.empty() && ++guesses.back().way == int(Way::Count))
        guesses.pop_back();
    return !guesses.empty();
}

void BinaryInput::Skip(const Element& element, const ValueType& owner)
{
    // The owner has no such member, so there is no declared type to pass on; a simple value
    // without a stored type must then be guessed under this name.
    Skip(element, nullptr, owner.name + "." + std::string(element.name));
}

void BinaryInput::Skip(const Element& element, const ValueType* expected, const std::string& member)
{
    if (element.id)
        skipped[element.id] = begin;
    if (element.shape == Shape::Null || element.shape == Shape::Reference)
        return;
    const ValueType* const type = element.type ? element.type : expected;
    if (element.shape == Shape::Simple)
        return SkipSimple(type, member);
    // Each level is a recursive call, so the limit protects the stack.
    if (++depth > deepestNesting)
        throw GraphError("Nested too deeply: " + member);

    if (element.shape != Shape::Array && element.shape != Shape::Grid)
        for (std::size_t left = BeginMembers(); left > 0; --left)
        {
            const Element part = Next();
            const engine::Field* const field = element.shape == Shape::Collection
                                                   ? MembersOf(engine::ValueTypeOf<std::vector<int>>()).Find(part.name)
                                               : type ? MembersOf(*type).Find(part.name)
                                                      : nullptr;
            // A declared type spares guessing the length. The type's name is preferred to the path
            // so far, so that the same member gets the same guess wherever its record is nested.
            Skip(part, field ? &ExpectedType(*field->type) : nullptr, (type ? type->name : member) + "." + std::string(part.name));
        }
    if (element.shape != Shape::Complex)
    {
        std::vector<int> unused;
        for (std::size_t left = BeginItems(element.shape, unused); left > 0; --left)
        {
            BeginItem(element.shape, unused);
            if (element.shape == Shape::Dictionary)
                Skip(Next(), element.key, member + ".key");
            Skip(Next(), element.item, member + ".item");
        }
    }
    --depth;
}

void BinaryInput::SkipSimple(const ValueType* type, const std::string& member)
{
    if (type)
    {
        if (ShapeOf(*type) != Shape::Simple)
            throw GraphError("Unknown simple type: " + type->name);
        // The value is read into a temporary, so that exactly the bytes are consumed that a normal
        // read would take.
        const engine::Value unused(*type);
        Simple(*type, unused.Data());
        return;
    }
    if (!TakeFlag())
        return;
    switch (Way(guesses.Of(member)))
    {
    case Way::FourBytes: Take(4); break;
    case Way::OneByte: Take(1); break;
    case Way::Text: Text(); break;
    case Way::EightBytes: Take(8); break;
    case Way::Bytes: Take(Count(1)); break;
    case Way::TwoBytes: Take(2); break;
    case Way::SixteenBytes: Take(16); break;
    default: Take(3); break; // a character
    }
}

bool BinaryInput::Revisit(int id)
{
    const auto place = skipped.find(id);
    if (place == skipped.end())
        return false;
    returns.push_back(at);
    at = place->second;
    // Removed so that an element is revisited once; a second call with this id returns false,
    // unless it is skipped again.
    skipped.erase(place);
    return true;
}

void BinaryInput::Return()
{
    // Needs an earlier Revisit that returned true. Visits may be nested: the latest one ends
    // first.
    at = returns.back();
    returns.pop_back();
}
}
