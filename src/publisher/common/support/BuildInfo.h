#pragma once

#include "engine/data/DateTime.h"
#include "engine/object/EnumNames.h"
#include "engine/object/Fields.h"

#include <memory>

namespace BuildVersionInfo
{
enum class BuildInfoType
{
    NONE,
    DEVELOPMENT,
    RELEASE,
};
void Describe(engine::Names<BuildInfoType>& names);

/// Which build of the game this is.
struct BuildInfoDefinition
{
    BuildInfoType BuildType = BuildInfoType::NONE;
    engine::DateTime BuildDate = engine::DateTime::Now();
    int BuildCount = 1;
    std::string BuildVersion = "1.0";

    static void Describe(engine::Fields<BuildInfoDefinition>& fields);
    /// "DEVELOPMENT BUILD, version 1.0, build 1, 2024/05/31 18:07"
    std::string ToString() const;
};

/// Reads the file that the build puts beside the program. Null, with an error in the log, if it is missing or damaged.
std::shared_ptr<BuildInfoDefinition> LoadBuildInfo();
/// For the build: writes the file into the folder of plain files that come with the program.
bool SaveBuildInfo(const BuildInfoDefinition& buildInfo, const std::string& streamingAssets);
}
