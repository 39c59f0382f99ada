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

/// Lets the camera on its object see as far as a level needs. In other levels it sees as far as the machine can draw.
class SetDrawDistanceToFPS : public engine::Component
{
public:
    struct LevelDrawDistanceData
    {
        LevelModeData levelModeData;
        float drawDistance = 0;                 ///< metres
        bool forceDistanceOnAllQuality = false; ///< else lower qualities see a little less far

        static void Describe(engine::Fields<LevelDrawDistanceData>& fields);
    };

    std::vector<LevelDrawDistanceData> levelDrawDistances; ///< the configuration's own come first

    static void Describe(engine::Fields<SetDrawDistanceToFPS>& fields);

    /// −1: the level has none.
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
    float applied = -1; ///< what this component has set; another value is somebody else's
    float ofMachine = -1;
};
}
