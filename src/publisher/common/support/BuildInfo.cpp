#include "BuildInfo.h"

#include "base/records/Serializer.h"
#include "engine/data/File.h"
#include "engine/data/FileStore.h"
#include "engine/data/Log.h"
#include "engine/data/Path.h"

namespace BuildVersionInfo
{
namespace
{
const engine::KnownValue<BuildInfoDefinition> known;

constexpr const char* dataFolder = "BuildVersion";
constexpr const char* fileName = "BuildVersion.xml";
}

void Describe(engine::Names<BuildInfoType>& names) { names.Add<BuildInfoType::NONE, BuildInfoType::DEVELOPMENT, BuildInfoType::RELEASE>(); }

void BuildInfoDefinition::Describe(engine::Fields<BuildInfoDefinition>& fields)
{
    fields.Add<&BuildInfoDefinition::BuildType, &BuildInfoDefinition::BuildDate, &BuildInfoDefinition::BuildCount,
               &BuildInfoDefinition::BuildVersion>();
}

std::string BuildInfoDefinition::ToString() const
{
    return engine::NameOf(BuildType) + " BUILD, version " + BuildVersion + ", build " + std::to_string(BuildCount) + ", " +
           BuildDate.Text("yyyy/MM/dd HH:mm");
}

std::shared_ptr<BuildInfoDefinition> LoadBuildInfo()
{
    const std::string path = engine::JoinPath(engine::JoinPath(engine::Files().streamingAssets, dataFolder), fileName);
    if (const std::optional<std::vector<std::byte>> bytes = engine::ReadBytes(path))
        return DataManagement::Serializer::DeserializeXML<BuildInfoDefinition>(*bytes);
    engine::Log().Error("There is no build information in " + path);
    return nullptr;
}

bool SaveBuildInfo(const BuildInfoDefinition& buildInfo, const std::string& streamingAssets)
{
    const std::string folder = engine::JoinPath(streamingAssets, dataFolder);
    return engine::CreateFolder(folder) &&
           engine::WriteFile(engine::JoinPath(folder, fileName), DataManagement::Serializer::SerializeXML(buildInfo));
}
}
