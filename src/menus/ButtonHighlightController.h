#pragma once

#include "audio/Sound.h"
#include "engine/math/Bounds.h"
#include "engine/math/Color.h"
#include "engine/math/Vector2.h"
#include "engine/object/Component.h"

namespace engine
{
class Frame;
}

namespace Trevalo
{
/// Frame around the button that is selected with keys or a gamepad. Glides from one button to the next.
class ButtonHighlightController : public engine::Component
{
public:
    float zPosOffset = -0.5f;       ///< in front of the button
    float boarderScaleFactor = 200; ///< frame size per unit of the button's half size
    float addScaleFactor = 0;       ///< added to the frame's size
    Sound highlightSwitchSound = Sound::Default;
    float speed = 4; ///< the frame arrives within 1 / speed seconds
    engine::Color movingColor{0.5f, 0.5f, 0.5f, 0.5f};

    static void Describe(engine::Fields<ButtonHighlightController>& fields);

    void UpdateHighlight(const engine::Bounds& bounds);
    void EnableHighlight();
    void DisableHighlight();

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void Show();

    engine::Handle<engine::Frame> border;
    engine::Color activeColor;
    engine::Vector3 currentPosition, targetPosition;
    engine::Vector2 currentScale, targetScale;
    float tmpTime = 0; ///< real time of the last selection
    float lastPlayedSoundTime = -1;
    bool highlightIsDisabled = true;
    bool firstHighlightSet = true; ///< there is no position to glide from
    bool isMoving = false;
};
}
