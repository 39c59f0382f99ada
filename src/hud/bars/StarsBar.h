#pragma once

#include "engine/object/Component.h"

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
class GameManager;
class StageObjectAnimation;
namespace GameConfiguration
{
enum class TimeFlow;
}

/// Shows the clock of a mission, and the stars that the player can still win. The next star to be lost pulses when little time is left.
class StarsBar : public engine::Component
{
public:
    struct Star
    {
        engine::Handle<StageObjectAnimation> starAnimation; ///< rests at half its length
        engine::Handle<engine::SceneObject> starOff;        ///< may be missing
        engine::Handle<engine::SceneObject> starOn;         ///< shown while this many stars can be won
        static void Describe(engine::Fields<Star>& fields);
    };

    engine::Handle<engine::TextSprite> elapsedTime;
    engine::Handle<engine::TextSprite> medalTime; ///< the time limit for the current star; may be missing
    std::vector<Star> stars;

    static void Describe(engine::Fields<StarsBar>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void HandleVehicleLoaded();
    void ResetStars();
    void ShowTimes();
    void SetCurrentStar(int star);
    void PulseWhenEndangered();
    bool HasCurrentStar() const { return currentStar >= 0 && currentStar < int(stars.size()); }
    engine::Routine StopAtMiddle(engine::Handle<StageObjectAnimation> animation);

    engine::Handle<GameManager> game;
    GameConfiguration::TimeFlow timeFlow{};
    int currentStar = -1; ///< an index; stars.size() after loading, until the first frame sets it
};
}
