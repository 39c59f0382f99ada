#pragma once

#include "engine/math/Color.h"
#include "engine/object/Component.h"

namespace engine
{
class Sprite;
}

namespace Trevalo
{
class StageObjectAnimation;

/// Time bar with one star in its middle, which is lost at the target time. Hidden in missions without a time limit.
class ProgressBarSteady : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> bar; ///< scales from its left end
    engine::Handle<engine::Sprite> star;
    engine::Handle<engine::Sprite> starHighlight; ///< blinks over the star before it is lost
    float starWarningTime = 4;                    ///< seconds

    static engine::Handle<ProgressBarSteady> Instance();
    static void Describe(engine::Fields<ProgressBarSteady>& fields);

    /// Half the bar until the target time, the other half until the best time.
    static float Fraction(float targetTime, float bestTime, float time);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void Reset();
    void RestStar();
    engine::Routine Blink();
    engine::Routine LoseStar();

    engine::Handle<StageObjectAnimation> starAnimation;
    engine::Color opaque;
    engine::Color transparent;
    float targetTime = 0;
    bool isWarning = false;
    bool isDisabling = false;
};
}
