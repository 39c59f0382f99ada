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
/// Shows on its text how much time is left, or without a limit how much has passed, and beside it how long the next star can
/// still be had. The last ten seconds are red, and beat: one hears each.
class RemainingTime : public engine::Component
{
public:
    engine::Handle<engine::TextSprite> target;
    engine::Handle<engine::TextSprite> caption; ///< above it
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
    float lastSecond = 0; ///< that was shown
};
}
