#pragma once

#include "engine/object/Component.h"
#include "mission/GameTypes.h"

#include <map>
#include <optional>
#include <string>

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
namespace Scoring
{
struct LevelScoreData;
}

/// Not locked, and with a star at least.
bool IsPassed(const Scoring::LevelScoreData& record);

/// Base of mission counters, which update when the chosen levels or a result change.
class MissionCount : public engine::Component
{
public:
    engine::Handle<engine::TextSprite> title;
    std::string titleAppendix;

    static void Describe(engine::Fields<MissionCount>& fields);

protected:
    void OnCreate() override;
    virtual void Refresh() = 0;
    void Show(int passed, int total);
};

/// Counts the missions won in the chosen mode, such as "12/75", and shows a picture of its vehicle.
class MissionCountForCurrentGameMode : public MissionCount
{
public:
    engine::Handle<engine::SceneObject> imagesParent; ///< its children are named like vehicle types; may be missing

    static void Describe(engine::Fields<MissionCountForCurrentGameMode>& fields);

protected:
    void OnCreate() override;
    void Refresh() override;

private:
    void ShowImage(VehicleType vehicleType);

    std::map<VehicleType, engine::Handle<engine::SceneObject>> images;
    std::optional<VehicleType> currentVehicleType;
};

/// Counts the missions won in all modes, each with its own vehicle. The total leaves out the last mission.
class MissionCountForAllGameModes : public MissionCount
{
protected:
    void OnCreate() override;
    void Refresh() override;
};
}
