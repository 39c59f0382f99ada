/*
 * Parses JSON text by letting nlohmann's parser call a JsonReader, which builds the Json tree
 * directly. The reader keeps a stack of the containers still open; each new value goes into the
 * innermost one, or into the root. Returning false from a callback stops the parser. Read then
 * drops the partial tree, reports the message and position, and returns a missing value.
 */
#include "Json.h"
#include "ParseError.h"
#include "Unicode.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <unordered_map>

namespace engine
{
/// Builds the tree from the parser's callbacks.
class JsonReader : public nlohmann::json_sax<nlohmann::json>
{
public:
    // Keeps a reference, so the root must outlive the reader.
    explicit JsonReader(Json& root) : root(root) {}

    std::string message;
    std::size_t position = 0; ///< in bytes, of the character after the fault

    bool null() override { return Take(Json::Null()); }
    bool boolean(bool value) override { return Take(value); }
    bool number_integer(number_integer_t value) override { return Take(std::int64_t(value)); }
    // The parser reports whole numbers without a minus sign here. Those above the range of int64
    // become doubles and may lose digits.
    bool number_unsigned(number_unsigned_t value) override { return value <= INT64_MAX ? Take(std::int64_t(value)) : Take(double(value)); }
    bool number_float(number_float_t value, const string_t&) override { return Take(double(value)); }
    bool string(string_t& value) override { return Take(std::move(value)); }
    bool binary(binary_t&) override { return false; }

    bool start_object(std::size_t) override { return Open(Json::Members()); }
    bool key(string_t& value) override
    {
        // Adds the member with a null value; Place then finds it as the last one when the value
        // arrives.
        std::get<Json::Members>(open.back()->value).emplace_back(std::move(value));
        return true;
    }
    bool end_object() override
    {
        // Waits for the end of the object, since Place relies on the newest member being last
        // until then.
        KeepLast(std::get<Json::Members>(open.back()->value));
        open.pop_back();
        return true;
    }
    bool start_array(std::size_t) override { return Open(Json::Items()); }
    bool end_array() override
    {
        open.pop_back();
        return true;
    }
    bool parse_error(std::size_t at, const std::string&, const nlohmann::json::exception& fault) override
    {
        position = at;
        message = fault.what();
        // Cuts off the library's prefix up to the colon after the column, leaving only the reason.
        // Without that pattern the message stays whole.
        const std::size_t place = message.find("column ");
        const std::size_t text = place == std::string::npos ? place : message.find(": ", place);
        if (text != std::string::npos)
            message.erase(0, text + 2);
        return false;
    }

private:
    static constexpr std::size_t deepest = 200; ///< keeps malicious texts from overflowing the stack

    template <class T>
    bool Take(T value)
    {
        Place().value = std::move(value);
        return true;
    }

    template <class T>
    bool Open(T value)
    {
        if (open.size() == deepest)
        {
            message = "nested too deeply";
            return false;
        }
        Json& place = Place();
        place.value = std::move(value);
        // The pointer stays valid while it is on the stack: only the innermost container grows, so
        // the vectors that hold the open ones don't move.
        open.push_back(&place);
        return true;
    }

    Json& Place()
    {
        if (open.empty())
            return root;
        if (open.back()->IsArray())
            return std::get<Json::Items>(open.back()->value).emplace_back();
        return std::get<Json::Members>(open.back()->value).back().value;
    }

    /// Removes duplicate members: the last value wins, at the first one's position.
    static void KeepLast(Json::Members& members)
    {
        if (members.size() < 2)
            return;
        // Comparing all pairs is fine for a few members and needs no extra memory. With a: 1, b:
        // 2, a: 3, the third finds the first, hands over its 3 and is erased, leaving a: 3, b: 2.
        if (members.size() <= 16)
        {
            const auto same = [&](std::size_t i) {
                return std::find_if(members.begin(), members.begin() + i,
                                    [&](const JsonMember& member) { return member.key == members[i].key; });
            };
            for (std::size_t i = 1; i < members.size(); ++i)
                if (const auto first = same(i); first != members.begin() + i)
                {
                    first->value = std::move(members[i].value);
                    // Steps back so that the loop also visits the member that has just moved into
                    // this place.
                    members.erase(members.begin() + i--);
                }
            return;
        }
        // The map's keys point into the members' own strings. No member may move while it is in
        // use, so duplicates are only noted here and removed in a second pass.
        std::unordered_map<std::string_view, std::size_t> places;
        std::vector<std::size_t> twice;
        for (std::size_t i = 0; i < members.size(); ++i)
            if (const auto [place, added] = places.try_emplace(members[i].key, i); !added)
            {
                members[place->second].value = std::move(members[i].value);
                twice.push_back(i);
            }
        // The noted indices ascend, so one pass closes all gaps. With 5 and 9 noted, member 6
        // moves to 5 and member 10 to 8.
        for (std::size_t removed = 0, i = 0; !twice.empty() && i < members.size(); ++i)
            if (removed < twice.size() && twice[removed] == i)
                ++removed;
            else if (removed > 0)
                members[i - removed] = std::move(members[i]);
        members.erase(members.end() - std::ptrdiff_t(twice.size()), members.end());
    }

    Json& root;
    std::vector<Json*> open;
};

namespace
{
Json Read(std::string_view text, ParseError* error, bool comments)
{
    Json json;
    JsonReader reader(json);
    // Must come before parsing, so that the reported position counts from the same start as the
    // text given to ParseError.
    text = WithoutMark(text);
    // The first true demands that nothing follows the value.
    if (nlohmann::json::sax_parse(text.begin(), text.end(), &reader, nlohmann::json::input_format_t::json, true, comments))
        return json;
    // The position is one past the fault, hence the subtraction. It is still 0 when the nesting
    // limit stopped the parser.
    if (error)
        *error = ParseError(reader.message, text, reader.position > 0 ? reader.position - 1 : 0);
    // The missing value itself is private to Json, but looking up a key in null returns it.
    return Json()["nothing"]; // missing
}
}

Json Json::Parse(std::string_view text, ParseError* error) { return Read(text, error, false); }
Json Json::ParseWithComments(std::string_view text, ParseError* error) { return Read(text, error, true); }
}
