/*
 * Turns a Json value into compact text without any white space. Json::Write creates one string,
 * and the helpers append to it by reference while Write descends into arrays and objects by
 * calling itself. Texts and object keys share the same escaping in WriteText.
 */
#include "Json.h"
#include "Unicode.h"

#include <charconv>
#include <cmath>

namespace engine
{
namespace
{
void WriteText(std::string& out, std::string_view text)
{
    out.push_back('"');
    while (!text.empty())
    {
        const unsigned char c = text[0];
        if (c >= 0x80)
        {
            AppendCharacter(out, TakeCharacter(text)); // replaces invalid UTF-8, which would make the whole text unreadable
            continue;
        }
        text.remove_prefix(1);
        // The two strings pair up by position: a line feed is at index 4 of the first, and index 4
        // of the second is 'n'. A new escape needs an entry at the same place in both.
        static constexpr std::string_view special = "\"\\\b\f\n\r\t", names = "\"\\bfnrt";
        if (const std::size_t at = special.find(char(c)); at != std::string_view::npos)
            out.append({'\\', names[at]});
        else if (c < 0x20)
            out.append("\\u00").append({char('0' + (c >> 4)), "0123456789abcdef"[c & 15]});
        else
            out.push_back(char(c));
    }
    out.push_back('"');
}

template <class T>
void WriteNumber(std::string& out, T value)
{
    // A 64-bit integer takes at most 20 characters and a double in shortest form 24, so the
    // conversion has enough room.
    char buffer[32];
    out.append(buffer, std::to_chars(buffer, std::end(buffer), value).ptr);
}

void Write(std::string& out, const Json& json)
{
    // Infinities and NaN match no branch and end as "null", because JSON has no notation for them.
    if (json.IsBool())
        out.append(json.Bool() ? "true" : "false");
    else if (json.IsInteger())
        WriteNumber(out, json.Long());
    else if (json.IsDouble() && std::isfinite(json.Double()))
    {
        // The search below must start here, since earlier text in `out` may already contain a
        // point or an "e".
        const std::size_t begin = out.size();
        WriteNumber(out, json.Double());
        if (out.find_first_of(".e", begin) == std::string::npos)
            out.append(".0"); // or it would read back as an integer
    }
    else if (json.IsText())
        WriteText(out, json.Text());
    else if (json.IsArray())
    {
        out.push_back('[');
        for (const Json& item : json.AllItems())
        {
            if (&item != &json[0])
                out.push_back(',');
            Write(out, item);
        }
        out.push_back(']');
    }
    else if (json.IsObject())
    {
        out.push_back('{');
        for (const JsonMember& member : json.AllMembers())
        {
            if (&member != &json.AllMembers().front())
                out.push_back(',');
            WriteText(out, member.key);
            out.push_back(':');
            Write(out, member.value);
        }
        out.push_back('}');
    }
    else
        out.append("null");
}
}

std::string Json::Write() const
{
    std::string text;
    // The qualifier is needed: plain Write would find this member function instead of the free
    // one.
    engine::Write(text, *this);
    return text;
}
}
