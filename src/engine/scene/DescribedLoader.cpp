/*
 * Fills an object from JSON by way of its field table, logging mistakes in the fields one by one
 * under the resource's path.
 */
#include "DescribedLoader.h"

#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/data/ParseError.h"

namespace engine
{
void ReadDescribed(const ResourceFile& file, const FieldTable& fields, void* object)
{
    ParseError error;
    const Json json = Json::ParseWithComments({reinterpret_cast<const char*>(file.bytes.data()), file.bytes.size()}, &error);
    const std::string where = file.path + std::string(file.ending);
    // Nothing has been written yet, so the object keeps the values it came with.
    if (json.IsMissing())
        return Log().Error(where + ": " + error.Text());
    ValueReader reader;
    reader.ReadFields(fields, object, json, where);
    for (const std::string& message : reader.errors)
        Log().Error(message);
}
}
