/*
 * Names the fields of level and scenery records for the engine's field lists and checks the names
 * that go into resource paths.
 */
#include "LevelData.h"

#include "engine/object/Fields.h"

void Describe(engine::Names<LevelSettingsParameters>& names) { names.Add<LevelSettingsParameters::DefaultTimeLimit>(); }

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
    fields.Add<&LevelElementSerializable::TransformValue, &LevelElementSerializable::ElementParameters>();
}

void LevelSettings::Describe(engine::Fields<LevelSettings>& fields)
{
    fields.Add<&LevelSettings::LevelName, &LevelSettings::TargetTime, &LevelSettings::StepNumber, &LevelSettings::IsStep,
               &LevelSettings::VehicleType, &LevelSettings::LevelParameters, &LevelSettings::LevelSteps>();
}

void LevelData::Describe(engine::Fields<LevelData>& fields) { fields.Add<&LevelData::Settings, &LevelData::Elements>(); }

void ScenerySettings::Describe(engine::Fields<ScenerySettings>& fields)
{
    fields.Add<&ScenerySettings::Name, &ScenerySettings::SceneryParameters>();
}

void SceneryData::Describe(engine::Fields<SceneryData>& fields) { fields.Add<&SceneryData::Settings, &SceneryData::Elements>(); }

// An empty name fails because it would leave only the folder in the path. Both kinds of slash
// fail, and so do two dots in a row anywhere: "steps/a" and "a..b" are refused, while "a.b"
// passes.
bool IsPlainName(std::string_view name) { return !name.empty() && name.find_first_of("/\\") == name.npos && name.find("..") == name.npos; }
}
