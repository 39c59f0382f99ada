#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Sprite;
}

namespace Trevalo
{
/// Time bar with its stars placed where they are lost: each target time that passes costs one star.
class ProgressBar : public engine::Component
{
public:
    static constexpr float starWarningTime = 4; ///< seconds that a star blinks before it is lost

    engine::Handle<engine::SceneObject> bar;           ///< scales from its left end
    std::vector<engine::Handle<engine::Sprite>> stars; ///< in the order in which they are lost

    static void Describe(engine::Fields<ProgressBar>& fields);

    /// Part of the bar that is left. Each threshold takes up a third of it; `next` is the first one that hasn't passed. After the last one
    /// the bar runs out at the best time. All times in seconds.
    static float Fraction(const std::vector<float>& thresholds, std::size_t next, float bestTime, float time);

protected:
    void OnStart() override;
    void OnEnable() override;
    void OnUpdate() override;

private:
    static void Keep(const engine::Handle<engine::Sprite>& star);
    static void Lose(const engine::Handle<engine::Sprite>& star);
    std::size_t StarsToLose() const;
    void Reset();
    engine::Routine LoseStar(engine::Handle<engine::Sprite> star);

    std::vector<float> timeThresholds; ///< one for each star
    std::size_t starIndex = 0;         ///< of the next star to be lost
};
}
