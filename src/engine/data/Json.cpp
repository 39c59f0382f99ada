/*
 * Holds JSON values in a variant and gives access to them without exceptions. Getters check the
 * type first and fall back to a default, an empty container or the shared missing value, so
 * lookups can be chained on anything. Add and Set instead change the value's type when it doesn't
 * fit. Set also relies on the address of the missing value to tell whether a key was found.
 */
#include "Json.h"

#include "Number.h"

#include <cmath>

namespace engine
{
const Json Json::missing = [] {
    Json json;
    json.value = Missing();
    return json;
}();

/// Stored as the double with the float's shortest text: 0.1f becomes 0.1, not 0.10000000149011612.
Json::Json(float from) : value(ParseDouble(ToText(from)).value_or(from)) {}
// Null, because that is the variant's first alternative.
Json::Json() = default;
Json::Json(std::nullptr_t) {}
Json::Json(Whole<false> from) : value(from.value) {}
// Bools arrive with their own tag type, so that they don't end up as whole numbers.
Json::Json(Whole<true> from) : value(from.value != 0) {}
Json::Json(double from) : value(from) {}
Json::Json(const char* from) : value(std::string(from)) {}
Json::Json(std::string_view from) : value(std::string(from)) {}
Json::Json(std::string from) : value(std::move(from)) {}
Json::Json(Items from) : value(std::move(from)) {}
Json::Json(Members from) : value(std::move(from)) {}
Json Json::Array() { return Json(Items()); }
Json Json::Object() { return Json(Members()); }

const char* Json::KindName() const
{
    // In the order of the alternatives of Value; change both together.
    static constexpr const char* names[] = {"null",     "nothing", "true or false", "a whole number",
                                            "a number", "a text",  "an array",      "an object"};
    return names[value.index()];
}

bool Json::Bool(bool otherwise) const { return IsBool() ? std::get<bool>(value) : otherwise; }
std::int64_t Json::Long(std::int64_t otherwise) const { return IsInteger() ? std::get<std::int64_t>(value) : otherwise; }

int Json::Int(int otherwise) const
{
    const std::int64_t whole = Long(otherwise);
    // A number outside the range of int changes in the conversion: 4294967296 becomes 0, differs,
    // and gives `otherwise`.
    return whole == int(whole) ? int(whole) : otherwise;
}

double Json::Double(double otherwise) const
{
    return IsDouble() ? std::get<double>(value) : IsInteger() ? double(std::get<std::int64_t>(value)) : otherwise;
}

float Json::Float(float otherwise) const
{
    const float value = float(Double(otherwise));
    // A double such as 1e300 becomes infinite as a float and counts as not fitting.
    return std::isfinite(value) ? value : otherwise;
}

const std::string& Json::Text() const
{
    // Static, since the function returns a reference that must outlive the call.
    static const std::string none;
    return IsText() ? std::get<std::string>(value) : none;
}

std::optional<std::string> Json::ScalarText() const
{
    if (IsText())
        return Text();
    return IsNumber() || IsBool() ? std::optional(Write()) : std::nullopt;
}

const Json::Items& Json::AllItems() const
{
    static const Items none;
    return IsArray() ? std::get<Items>(value) : none;
}

const Json::Members& Json::AllMembers() const
{
    static const Members none;
    return IsObject() ? std::get<Members>(value) : none;
}

// At least one of the two is always empty.
std::size_t Json::Size() const { return AllItems().size() + AllMembers().size(); }

const Json& Json::operator[](std::size_t index) const
{
    const Items& items = AllItems();
    return index < items.size() ? items[index] : missing;
}

const Json& Json::operator[](std::string_view key) const
{
    for (const JsonMember& member : AllMembers())
        if (member.key == key)
            return member.value;
    return missing;
}

Json& Json::Add(Json item)
{
    if (!IsArray())
        value = Items();
    // The returned reference holds only until the array grows again; the same goes for Set and new
    // members.
    return std::get<Items>(value).emplace_back(std::move(item));
}

Json& Json::Set(std::string_view key, Json to)
{
    if (!IsObject())
        value = Members();
    // The cast is allowed because the member found belongs to this object, which isn't const here.
    // The missing value is excluded first.
    if (const Json& found = (*this)[key]; &found != &missing)
        return const_cast<Json&>(found) = std::move(to);
    return std::get<Members>(value).emplace_back(std::string(key), std::move(to)).value;
}

void Json::Remove(std::string_view key)
{
    if (IsObject())
        std::erase_if(std::get<Members>(value), [=](const JsonMember& member) { return member.key == key; });
}

// Members are compared in order, and the whole number 1 differs from the double 1.0.
bool Json::operator==(const Json& o) const { return value == o.value; }
}
