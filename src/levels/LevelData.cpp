/*
 * Gives the records of levels and sceneries the names under which the engine handles their fields,
 * and checks names that become part of a file path. Each Describe pairs text with a member, from
 * the whole level down to a single element.
 */
#include "LevelData.h"

#include "engine/object/Fields.h"

void Describe(engine::Names<LevelSettingsParameters>& names)
{
    names.Add("DefaultTimeLimit", LevelSettingsParameters::DefaultTimeLimit);
}

namespace Trevalo::Levels
{
namespace
{
const engine::KnownValue<LevelData> knownLevel;
const engine::KnownValue<SceneryData> knownScenery;
const engine::KnownValue<LevelSettingsParameters> knownParameters;
}

void LevelElementSerializable::Describe(engine::Fields<LevelElementSerializable>& fields)
{
    // The names are given as text, so renaming a member leaves them unchanged.
    fields.Add("TransformValue", &LevelElementSerializable::TransformValue)
        .Add("ElementParameters", &LevelElementSerializable::ElementParameters);
}

void LevelSettings::Describe(engine::Fields<LevelSettings>& fields)
{
    fields.Add("LevelName", &LevelSettings::LevelName)
        .Add("TargetTime", &LevelSettings::TargetTime)
        .Add("StepNumber", &LevelSettings::StepNumber)
        .Add("IsStep", &LevelSettings::IsStep)
        .Add("VehicleType", &LevelSettings::VehicleType)
        .Add("LevelParameters", &LevelSettings::LevelParameters)
        .Add("LevelSteps", &LevelSettings::LevelSteps);
}

void LevelData::Describe(engine::Fields<LevelData>& fields)
{
    fields.Add("Settings", &LevelData::Settings).Add("Elements", &LevelData::Elements);
}

void ScenerySettings::Describe(engine::Fields<ScenerySettings>& fields)
{
    fields.Add("Name", &ScenerySettings::Name).Add("SceneryParameters", &ScenerySettings::SceneryParameters);
}

void SceneryData::Describe(engine::Fields<SceneryData>& fields)
{
    fields.Add("Settings", &SceneryData::Settings).Add("Elements", &SceneryData::Elements);
}

// Keeps a name inside the folder it is joined to. "level12_2" passes; an empty name, "a/b" and
// "a..b" are refused, the last because two dots in a row count anywhere.
bool IsPlainName(std::string_view name)
{
    return !name.empty() && name.find_first_of("/\\") == name.npos && name.find("..") == name.npos;
}
}
