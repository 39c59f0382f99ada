#pragma once

#include "ElementParameters.h"
#include "base/records/TransformValue.h"
#include "mission/GameTypes.h"

enum class LevelSettingsParameters
{
    DefaultTimeLimit = 0, ///< seconds, a float
};
void Describe(engine::Names<LevelSettingsParameters>& names);

namespace Trevalo::Levels
{
/// One element that a level or scenery places.
struct LevelElementSerializable
{
    std::shared_ptr<::TransformValue> TransformValue = std::make_shared<::TransformValue>();
    std::shared_ptr<Levels::ElementParameters> ElementParameters = std::make_shared<Levels::ElementParameters>();

    static void Describe(engine::Fields<LevelElementSerializable>& fields);
};

/// Elements by the path of their template, in the order in which they are placed.
using PlacedElements = engine::OrderedMap<std::string, std::shared_ptr<std::vector<std::shared_ptr<LevelElementSerializable>>>>;

struct LevelSettings
{
    std::string LevelName;
    float TargetTime = 0; ///< seconds; negative: no limit
    int StepNumber = 0;
    bool IsStep = false;
    ::VehicleType VehicleType = ::VehicleType::None;
    std::shared_ptr<ElementParameters> LevelParameters;
    std::shared_ptr<engine::OrderedMap<int, std::string>> LevelSteps; ///< the levels that follow, from step 1 on

    static void Describe(engine::Fields<LevelSettings>& fields);
};

struct LevelData
{
    std::shared_ptr<LevelSettings> Settings;
    std::shared_ptr<PlacedElements> Elements;

    static void Describe(engine::Fields<LevelData>& fields);
};

struct ScenerySettings
{
    std::string Name;
    std::shared_ptr<ElementParameters> SceneryParameters;

    static void Describe(engine::Fields<ScenerySettings>& fields);
};

struct SceneryData
{
    std::shared_ptr<ScenerySettings> Settings;
    std::shared_ptr<PlacedElements> Elements;

    static void Describe(engine::Fields<SceneryData>& fields);
};

/// Names of levels and sceneries become parts of resource paths, so they must not contain separators or "..".
bool IsPlainName(std::string_view name);
}
