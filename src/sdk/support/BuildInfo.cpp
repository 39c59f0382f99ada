/*
 * Reads the type, date, count and version of the build from an XML file in the streaming assets
 * and formats them as one line. LoadBuildInfo passes the file's bytes to the serializer to get a
 * BuildInfoDefinition, whose fields Describe names.
 */
#include "BuildInfo.h"

#include "core/data/Serializer.h"
#include "engine/data/File.h"
#include "engine/data/FileStore.h"
#include "engine/data/Log.h"
#include "engine/data/Path.h"

namespace BuildVersionInfo
{
void Describe(engine::Names<BuildInfoType>& names)
{
    names.Add("NONE", BuildInfoType::NONE).Add("DEVELOPMENT", BuildInfoType::DEVELOPMENT).Add("RELEASE", BuildInfoType::RELEASE);
}

void BuildInfoDefinition::Describe(engine::Fields<BuildInfoDefinition>& fields)
{
    fields.Add("BuildType", &BuildInfoDefinition::BuildType)
        .Add("BuildDate", &BuildInfoDefinition::BuildDate)
        .Add("BuildCount", &BuildInfoDefinition::BuildCount)
        .Add("BuildVersion", &BuildInfoDefinition::BuildVersion);
}

std::string BuildInfoDefinition::ToString() const
{
    // Gives, for example, "RELEASE BUILD, version 1.2, build 34, " followed by the date and time.
    return engine::NameOf(BuildType) + " BUILD, version " + BuildVersion + ", build " + std::to_string(BuildCount) + ", " +
           BuildDate.Text("yyyy/MM/dd HH:mm");
}

std::shared_ptr<BuildInfoDefinition> LoadBuildInfo()
{
    const std::string path = engine::JoinPath(engine::Files().streamingAssets, "BuildVersion/BuildVersion.xml");
    // An unreadable file leads to a logged error and a null result, so callers must check it.
    if (const std::optional<std::vector<std::byte>> bytes = engine::ReadBytes(path))
        return DataManagement::Serializer::DeserializeXML<BuildInfoDefinition>(*bytes);
    engine::Log().Error("There is no build information in " + path);
    return nullptr;
}
}
