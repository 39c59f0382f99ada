#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine
{
struct JsonMember;
struct ParseError;

/// One JSON value. Members keep their order. A lookup that finds nothing returns a missing value, so that lookups can be chained:
/// `json["car"]["wheels"][0]["radius"].Float(0.3f)`.
class Json
{
public:
    using Items = std::vector<Json>;
    using Members = std::vector<JsonMember>;

    /// Null.
    Json();
    Json(std::nullptr_t);
    template <std::integral T>
    Json(T from) : Json(Whole<std::same_as<T, bool>>{std::int64_t(from)})
    {
    }
    Json(float from);
    Json(double from);
    Json(const char* from);
    Json(std::string_view from);
    Json(std::string from);
    Json(Items from);
    Json(Members from);
    Json(const Json& o);
    Json(Json&& o) noexcept;
    Json& operator=(const Json& o);
    Json& operator=(Json&& o) noexcept;
    ~Json();
    static Json Array();
    static Json Object();

    /// Missing when the text is no JSON; the error then says why.
    static Json Parse(std::string_view text, ParseError* error = nullptr);
    /// Allows // and /* */ comments, for files that people write.
    static Json ParseWithComments(std::string_view text, ParseError* error = nullptr);
    /// Compact. Numbers are as short as they can be and still read back the same.
    std::string Write() const;

    bool IsMissing() const { return std::holds_alternative<Missing>(value); }
    bool IsNull() const { return std::holds_alternative<Null>(value); }
    bool IsBool() const { return std::holds_alternative<bool>(value); }
    bool IsInteger() const { return std::holds_alternative<std::int64_t>(value); }
    bool IsDouble() const { return std::holds_alternative<double>(value); }
    bool IsNumber() const { return IsInteger() || IsDouble(); }
    bool IsText() const { return std::holds_alternative<std::string>(value); }
    bool IsArray() const { return std::holds_alternative<Items>(value); }
    bool IsObject() const { return std::holds_alternative<Members>(value); }
    /// "an object", "a text", …, for messages.
    const char* KindName() const;

    /// The value, or `otherwise` if it has another type or doesn't fit. Integers also read as floats.
    bool Bool(bool otherwise = false) const;
    int Int(int otherwise = 0) const;
    std::int64_t Long(std::int64_t otherwise = 0) const;
    float Float(float otherwise = 0) const;
    double Double(double otherwise = 0) const;
    /// Empty when it is no text.
    const std::string& Text() const;
    /// A text as it is, a number or bool as written in JSON; none for other types.
    std::optional<std::string> ScalarText() const;

    /// Of an array or object, else 0.
    std::size_t Size() const;
    const Json& operator[](std::size_t index) const;
    const Json& operator[](std::string_view key) const;
    /// For loops; empty when it is no array or no object.
    const Items& AllItems() const;
    const Members& AllMembers() const;

    /// A value of another type first becomes an empty array (Add) or object (Set). Both return the added value.
    Json& Add(Json item);
    Json& Set(std::string_view key, Json to);
    void Remove(std::string_view key);

    bool operator==(const Json& o) const;

private:
    struct Null
    {
        bool operator==(const Null&) const = default;
    };
    struct Missing
    {
        bool operator==(const Missing&) const = default;
    };
    using Value = std::variant<Null, Missing, bool, std::int64_t, double, std::string, Items, Members>;

    template <bool isBool>
    struct Whole
    {
        std::int64_t value;
    };
    explicit Json(Whole<false> from);
    explicit Json(Whole<true> from);

    static const Json missing;

    Value value;

    friend class JsonReader;
};

struct JsonMember
{
    std::string key;
    Json value;

    bool operator==(const JsonMember&) const = default;
};

inline Json::Json(const Json& o) = default;
inline Json::Json(Json&& o) noexcept = default;
inline Json& Json::operator=(const Json& o) = default;
inline Json& Json::operator=(Json&& o) noexcept = default;
inline Json::~Json() = default;
}
