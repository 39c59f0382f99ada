/*
 * Writes JSON into memory whose layout is known only at run time, from a ValueType. Read picks the
 * way by the type's kind; lists, maps, records and pointers come back to it for what they contain.
 * The text in `where` grows on the way down, by ".mass" or "[2]", so a message names the exact
 * spot. Mistakes are collected by Fail, and reading continues with the next value. References go
 * through `resolve`, which the caller sets beforehand; without it a path counts as not found.
 */
#include "ValueReader.h"

#include "Layers.h"
#include "Template.h"
#include "engine/data/Array.h"
#include "engine/data/Json.h"
#include "engine/data/ResourceStore.h"
#include "engine/object/Any.h"
#include "engine/object/Field.h"
#include "engine/object/KnownTypes.h"

#include <algorithm>
#include <charconv>

namespace engine
{
namespace
{
template <class T>
bool PutInteger(void* place, std::int64_t number)
{
    *static_cast<T*>(place) = T(number);
    // Reading the number back shows whether it fitted: 300 in a std::uint8_t comes back as 44.
    return std::int64_t(*static_cast<T*>(place)) == number;
}

/// "engine.Texture" of "std.shared_ptr<engine.Texture>".
std::string TargetName(const ValueType& type)
{
    // Cuts from the first '<' to the last '>', so brackets inside the target's name survive. A
    // name without any is returned whole, because npos + 1 wraps to 0.
    const std::size_t begin = type.name.find('<') + 1;
    return type.name.substr(begin, type.name.rfind('>') - begin);
}

/// False when the number doesn't fit.
bool PutInteger(const ValueType& type, void* place, std::int64_t number)
{
    switch (type.size)
    {
    case 1: return type.isSigned ? PutInteger<std::int8_t>(place, number) : PutInteger<std::uint8_t>(place, number);
    case 2: return type.isSigned ? PutInteger<std::int16_t>(place, number) : PutInteger<std::uint16_t>(place, number);
    case 4: return type.isSigned ? PutInteger<std::int32_t>(place, number) : PutInteger<std::uint32_t>(place, number);
    // Eight bytes hold whatever the 64-bit number can be.
    default: return PutInteger<std::int64_t>(place, number);
    }
}
}

void ValueReader::Expected(const char* what, const Json& json, const std::string& where)
{
    Fail(where, std::string("expected ") + what + ", found " + json.KindName());
}

void ValueReader::ReadNumbers(float* numbers, int count, const Json& json, const std::string& where)
{
    // The count must match exactly, but after that each item stands for itself: [1, "a", 3] sets
    // the first and third number and reports the second.
    if (!json.IsArray() || int(json.Size()) != count)
        return Expected((std::to_string(count) + " numbers in a list").c_str(), json, where);
    for (int i = 0; i < count; ++i)
        json[i].IsNumber() ? void(numbers[i] = json[i].Float()) : Expected("a number", json[i], where);
}

void ValueReader::ReadColor(float* numbers, const Json& json, const std::string& where)
{
    // Three numbers set red, green and blue, and leave the alpha as it was.
    if (json.IsArray() && json.Size() == 3)
        return ReadNumbers(numbers, 3, json, where);
    if (!json.IsText())
        return ReadNumbers(numbers, 4, json, where);
    const std::string& text = json.Text();
    unsigned value = 0;
    // The length limits the digits to eight, which fit 32 bits. from_chars must also reach the end
    // of the text: in "#12G456" it stops at the G, so that is refused.
    const bool isHex = text.starts_with('#') && (text.size() == 7 || text.size() == 9) &&
                       std::from_chars(text.data() + 1, text.data() + text.size(), value, 16).ptr == text.data() + text.size();
    if (!isHex)
        return Fail(where, "\"" + text + "\" is no colour; write \"#RRGGBB\" or \"#RRGGBBAA\"");
    // Six digits mean an opaque colour: FF8000 becomes FF8000FF.
    if (text.size() == 7)
        value = value << 8 | 255;
    // Takes the bytes from the highest down, with shifts of 24, 16, 8 and 0. FF8000FF gives 1,
    // about 0.5, 0 and 1.
    for (int i = 0; i < 4; ++i)
        numbers[i] = float(value >> (24 - 8 * i) & 255) / 255;
}

// `place` must point to a live value of exactly this type, since the casts below can't check it.
void ValueReader::Read(const ValueType& type, void* place, const Json& json, const std::string& where)
{
    // Used for the kinds made of floats, which must lie one after another in memory: two to four
    // for vectors, quaternions, rectangles and colours.
    float* numbers = static_cast<float*>(place);
    switch (type.kind)
    {
    case ValueKind::Bool: return json.IsBool() ? void(*static_cast<bool*>(place) = json.Bool()) : Expected("true or false", json, where);
    case ValueKind::Integer:
        // A list can't be a number, so for a four-byte integer it is taken as a layer mask. Other
        // sizes go on to the error below.
        if (json.IsArray() && type.size == 4)
            return ReadLayers(*static_cast<std::uint32_t*>(place), json, where);
        if (!json.IsInteger())
            return Expected("a whole number", json, where);
        return PutInteger(type, place, json.Long()) ? void() : Fail(where, "the number is too large");
    case ValueKind::Float: return json.IsNumber() ? void(*numbers = json.Float()) : Expected("a number", json, where);
    case ValueKind::Double: return json.IsNumber() ? void(*static_cast<double*>(place) = json.Double()) : Expected("a number", json, where);
    case ValueKind::Text: return json.IsText() ? void(*static_cast<std::string*>(place) = json.Text()) : Expected("a text", json, where);
    case ValueKind::Enum:
        // Enumerations differ in size, so the number is stored through PutInteger and not as an
        // int.
        if (const auto value = type.names().ValueOf(json.Text()))
            return void(PutInteger(type, place, *value));
        return Fail(where, "\"" + json.Text() + "\" is no " + type.names().fullName);
    case ValueKind::Vector2: return ReadNumbers(numbers, 2, json, where);
    case ValueKind::Vector3: return ReadNumbers(numbers, 3, json, where);
    case ValueKind::Vector4:
    case ValueKind::Quaternion:
    case ValueKind::Rect: return ReadNumbers(numbers, 4, json, where);
    case ValueKind::Color: return ReadColor(numbers, json, where);
    case ValueKind::List: return ReadList(type, place, json, where);
    case ValueKind::Map: return ReadMap(type, place, json, where);
    case ValueKind::Record: return ReadFields(type.fields(), place, json, where);
    case ValueKind::Pointer: return ReadPointer(type, place, json, where);
    case ValueKind::Any: return ReadAny(*static_cast<Any*>(place), json, where);
    case ValueKind::Reference:
        // Null clears the reference, which may have come with a template.
        if (json.IsNull())
            return void(type.refer(place, nullptr));
        if (!json.IsText())
            return Expected("the path of an object", json, where);
        // `refer` judges whether the object found suits the field and stores it if so. When it
        // returns false, the resolver can offer the next candidate, such as another component of
        // the same object.
        if (!resolve || !resolve(json.Text(), [&](Living* found) { return type.refer(place, found); }))
            Fail(where, "there is no " + TargetName(type) + " at \"" + json.Text() + "\"");
        return;
    default: return Fail(where, "a " + type.name + " can't be written in a file");
    }
}

void ValueReader::ReadLayers(std::uint32_t& mask, const Json& names, const std::string& where)
{
    // ["GUI"] is that layer alone, ["-GUI"] all but that one.
    mask = names[0].Text().starts_with('-') ? allLayers : 0;
    // The first name has set the start, and the items then change single bits in order. For a
    // layer with index 5, "-" clears the bit worth 32 and a plain name sets it. ["GUI", "-GUI"]
    // therefore ends as an empty mask.
    for (const Json& item : names.AllItems())
    {
        const std::string_view name = item.Text();
        const bool without = name.starts_with('-');
        // `without` counts as 0 or 1 here and so cuts off just the minus sign.
        const int layer = Layers::Current().Index(name.substr(without));
        if (layer < 0)
            Fail(where, "there is no layer \"" + std::string(name) + "\"");
        else
            mask = without ? mask & ~(1u << layer) : mask | 1u << layer;
    }
}

void ValueReader::ReadList(const ValueType& type, void* place, const Json& json, const std::string& where)
{
    if (!json.IsArray() || !type.append)
        return Expected("a list", json, where);
    // The list in the file replaces the old contents, and isn't added to them.
    type.clear(place);
    // Each item is read before the next is appended, as growing may move the earlier ones. An item
    // that doesn't fit still takes its place, so later ones keep their index.
    for (std::size_t i = 0; i < json.Size(); ++i)
        Read(type.element(), type.append(place), json[i], where + "[" + std::to_string(i) + "]");
}

void ValueReader::ReadMap(const ValueType& type, void* place, const Json& json, const std::string& where)
{
    if (!json.IsObject())
        return Expected("an object", json, where);
    type.clear(place);
    for (const JsonMember& member : json.AllMembers())
    {
        // The key is built in a temporary of its own type, because it must be complete before it
        // can be inserted.
        const Value key(type.key());
        const std::string at = where + "." + member.key;
        if (type.key().kind == ValueKind::Integer)
        {
            // Keys in JSON are always text, while Read wants a number for an integer. So "12" is
            // turned into 12 first; other kinds of key, such as names of an enumeration, are read
            // from the text itself.
            std::int64_t number = 0;
            std::from_chars(member.key.data(), member.key.data() + member.key.size(), number);
            Read(type.key(), key.Data(), Json(number), at);
        }
        else
            Read(type.key(), key.Data(), Json(member.key), at);
        // `insert` gives null for a key that is already there, and the first value stays. With
        // integer keys "7" and "07" are the same.
        if (void* value = type.insert(place, key.Data()))
            Read(type.element(), value, member.value, at);
        else
            Fail(at, "stands there twice");
    }
}

void ValueReader::ReadFields(const FieldTable& fields, void* object, const Json& json, const std::string& where)
{
    if (!json.IsObject())
        return Expected("an object", json, where);
    for (const JsonMember& member : json.AllMembers())
    {
        const std::string at = where + "." + member.key;
        // `Write` supplies the address of the field inside `object`, and the value is read
        // straight into it.
        if (const Field* field = fields.Find(member.key))
            field->Write(object, [&](void* place) { Read(*field->type, place, member.value, at); });
        else
            Fail(at, "there is no such field");
    }
}

namespace
{
// True for an empty list too, so in ReadAny [] becomes an empty list of numbers and not a list of
// lists.
bool IsNumbers(const Json& json) { return json.IsArray() && std::ranges::all_of(json.AllItems(), &Json::IsNumber); }

Array<float> NumbersOf(const Json& json)
{
    Array<float> numbers;
    for (const Json& item : json.AllItems())
        numbers.push_back(item.Float());
    return numbers;
}
}

// No declared type helps here, so the form of the JSON decides: 5 is stored as an int, 0.5 as a
// float. Whole numbers are tested before fractions, and plain lists before lists of lists.
void ValueReader::ReadAny(Any& place, const Json& json, const std::string& where)
{
    if (json.IsBool())
        place = json.Bool();
    else if (json.IsInteger())
        place = json.Int();
    else if (json.IsDouble())
        place = json.Float();
    else if (json.IsText())
        place = json.Text();
    else if (IsNumbers(json))
        place = NumbersOf(json);
    else if (json.IsArray() && std::ranges::all_of(json.AllItems(), IsNumbers))
    {
        Array<Array<float>> lists;
        for (const Json& item : json.AllItems())
            lists.push_back(NumbersOf(item));
        place = lists;
    }
    else if (const ValueType* record = json.IsObject() ? FindRecordType(json["record"].Text()) : nullptr)
    {
        // Written as an object with "record", the type's name, and "value", its fields. An unknown
        // name doesn't get here but ends in the message below.
        const std::shared_ptr<void> value = NewValue(*record);
        Read(*record, value.get(), json["value"], where);
        place = Any(*record, value);
    }
    else
        Expected("a number, a text, true or false, a list of numbers or of such lists, or a record", json, where);
}

// Takes null, which clears the pointer, a resource's path, or the value itself written out.
void ValueReader::ReadPointer(const ValueType& type, void* place, const Json& json, const std::string& where)
{
    if (json.IsNull())
        return type.point(place, nullptr, nullptr);
    if (json.IsText())
    {
        const std::shared_ptr<void> found = Resources().Load(*type.targetId, json.Text());
        if (found)
            return type.point(place, found, found.get());
        if (*type.targetId == typeid(Template)) // so that copying it gives an empty object
        {
            const std::shared_ptr<Template> nothing = Template::Nothing();
            type.point(place, nothing, nothing.get());
        }
        return Fail(where, "there is no " + TargetName(type) + " at \"" + json.Text() + "\"");
    }
    // A record, list or map that is written in place of a path.
    if (!(json.IsObject() || json.IsArray()) || !type.element || !type.element().construct)
        return Expected("a resource's path", json, where);
    const ValueType& target = type.element();
    // Made anew for this pointer and filled before the pointer gets it.
    const std::shared_ptr<void> made = NewValue(target);
    Read(target, made.get(), json, where);
    type.point(place, made, made.get());
}
}
