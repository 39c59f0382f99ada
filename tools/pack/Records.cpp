/*
 * Turns a record written as JSON into serialized bytes, binary or XML depending on the file's
 * ending. PackRecord parses the text, finds the type named in it, fills a new value of that type
 * and serializes it. A fault at one stage ends the work, so a partly read value isn't written.
 */
#include "Records.h"

#include "base/records/Serializer.h"
#include "engine/data/Json.h"
#include "engine/data/ParseError.h"
#include "engine/object/Any.h"
#include "engine/object/KnownTypes.h"
#include "engine/scene/ValueReader.h"

#include <cstdio>

using namespace engine;

namespace
{
constexpr std::string_view binaryEnding = ".binary.json";
constexpr std::string_view xmlEnding = ".xml.json";

std::nullopt_t Fail(const std::string& file, const std::string& message)
{
    std::fprintf(stderr, "error: %s: %s\n", file.c_str(), message.c_str());
    return std::nullopt;
}
}

bool IsRecord(std::string_view file) { return file.ends_with(binaryEnding) || file.ends_with(xmlEnding); }

std::optional<PackedRecord> PackRecord(const std::string& file, std::string_view text)
{
    ParseError error;
    const Json json = Json::ParseWithComments(text, &error);
    if (json.IsMissing())
        return Fail(file, error.Text());
    const ValueType* type = FindRecordType(json["record"].Text());
    if (!type)
        return Fail(file, "there is no record \"" + json["record"].Text() + "\"");
    // The type is known only at run time, so the untyped value has to travel together with its
    // ValueType.
    const std::shared_ptr<void> record = NewValue(*type);
    ValueReader reader;
    reader.Read(*type, record.get(), json["value"], file);
    for (const std::string& message : reader.errors)
        std::fprintf(stderr, "error: %s\n", message.c_str());
    if (!reader.errors.empty())
        return std::nullopt;
    const bool binary = file.ends_with(binaryEnding);
    // "Levels/a.binary.json" becomes "Levels/a.bytes". The name must have passed IsRecord, since
    // any other ending is treated as the XML one.
    const std::string name = file.substr(0, file.size() - (binary ? binaryEnding : xmlEnding).size());
    return binary ? PackedRecord{name + ".bytes", DataManagement::Serializer::Write(*type, record.get())}
                  : PackedRecord{name + ".xml", DataManagement::Serializer::WriteXML(*type, record.get())};
}
