#pragma once

#include "engine/object/Component.h"
#include "mission/GameTypes.h"

namespace engine
{
class Camera;
}

namespace Trevalo
{
/// Names a level within a mode.
struct LevelModeData
{
    std::string levelName;
    GameMode modeName = GameMode::Marvoss;

    static void Describe(engine::Fields<LevelModeData>& fields);
};

/// Sets the draw distance of its object's camera to what a level needs. Levels without a distance use the one for the device.
class SetDrawDistanceToFPS : public engine::Component
{
public:
    struct LevelDrawDistanceData
    {
        LevelModeData levelModeData;
        float drawDistance = 0;                 ///< metres
        bool forceDistanceOnAllQuality = false; ///< otherwise lower qualities shorten it a little

        static void Describe(engine::Fields<LevelDrawDistanceData>& fields);
    };

    std::vector<LevelDrawDistanceData> levelDrawDistances; ///< distances from the remote configuration take precedence

    static void Describe(engine::Fields<SetDrawDistanceToFPS>& fields);

    /// −1 if the level has none.
    float GetCurrentLevelDrawDistance();
    void SetDrawDistance(float distance);
    float GetDrawDistance() const;

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    void SetDrawDistanceOnQualityChange() { SetDrawDistance(GetCurrentLevelDrawDistance()); }
    engine::Routine ChangeParameters();
    float GetQualityLevelMod() const;

    engine::Handle<engine::Camera> myCamera;
    int defaultMinDistance = 100;
    bool forceDistance = false;
    float applied = -1; ///< last value set here; any other was set by another component
    float ofMachine = -1;
};
}
