#pragma once

#include "engine/math/Color.h"
#include "engine/object/Component.h"

namespace engine
{
class Frame;
class SpritePlane;
class TextSprite;
}

namespace Trevalo
{
/// Shows the time left, or the time passed if there is no limit, and beside it how long the next star can still be earned. During the last
/// ten seconds the digits are red and pulse, with a tick each second.
class RemainingTime : public engine::Component
{
public:
    engine::Handle<engine::TextSprite> target;
    engine::Handle<engine::TextSprite> caption; ///< above `target`
    engine::Handle<engine::SpritePlane> sign;
    engine::Handle<engine::Frame> bar;
    engine::Color urgentColor; ///< of the digits
    engine::Color urgentSignColor;

    static void Describe(engine::Fields<RemainingTime>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void ShowNextStar();
    void SetUrgent(bool value);

    engine::Color color;
    engine::Color signColor;
    bool isUrgent = false;
    float lastSecond = 0; ///< whole seconds left in the previous frame
};
}
