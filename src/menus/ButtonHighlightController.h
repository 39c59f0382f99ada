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
/// The frame around the button that keys or a gamepad have chosen. It glides from one to the next.
class ButtonHighlightController : public engine::Component
{
public:
    float zPosOffset = -0.5f;       ///< before the button
    float boarderScaleFactor = 200; ///< the frame's size for half a unit of the button's
    float addScaleFactor = 0;       ///< and around it
    Sound highlightSwitchSound = Sound::Default;
    float speed = 4; ///< ways a second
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
    float tmpTime = 0; ///< real, of the last choice
    float lastPlayedSoundTime = -1;
    bool highlightIsDisabled = true;
    bool firstHighlightSet = true; ///< nothing to glide from
    bool isMoving = false;
};
}
