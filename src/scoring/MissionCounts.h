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

/// Base of what counts missions and counts anew when the choice of levels or a result changes.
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

/// "12/75": of the chosen mode, with a picture of its vehicle.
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

/// Of all modes, each with its own vehicle. The last mission isn't counted in the total.
class MissionCountForAllGameModes : public MissionCount
{
protected:
    void OnCreate() override;
    void Refresh() override;
};
}
