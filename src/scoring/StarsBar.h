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

/// The clock of a mission, and the stars that it can still bring. The next one to go pulses while little time is left for it.
class StarsBar : public engine::Component
{
public:
    struct Star
    {
        engine::Handle<StageObjectAnimation> starAnimation; ///< at rest in its middle
        engine::Handle<engine::SceneObject> starOff;        ///< may be missing
        engine::Handle<engine::SceneObject> starOn;         ///< lit while this many stars can be had
        static void Describe(engine::Fields<Star>& fields);
    };

    engine::Handle<engine::TextSprite> elapsedTime;
    engine::Handle<engine::TextSprite> medalTime; ///< for the current star; may be missing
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
    int currentStar = -1; ///< from 0; after loading one too high, so that the first frame finds it
};
}
