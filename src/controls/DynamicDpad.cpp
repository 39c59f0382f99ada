#include "DynamicDpad.h"

#include "engine/input/InputSource.h"
#include "engine/render/Screen.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<DynamicDpad> registered;
}

void DynamicDpad::Describe(Fields<DynamicDpad>& fields)
{
    fields.Add<&DynamicDpad::baseScreenHeight, &DynamicDpad::deadZoneRadiusPixels, &DynamicDpad::radiusPixels,
               &DynamicDpad::inputScreenRect, &DynamicDpad::allowDraggingCentre>();
}

void DynamicDpad::OnUpdate()
{
    const float scale = float(Screen::Current().height) / baseScreenHeight;
    bool isDown = false;
    for (const Touch& touch : Input().Touches())
    {
        if (!HasTouch() && touch.phase == TouchPhase::Began && inputScreenRect.Contains(touch.position / scale))
        {
            fingerId = touch.finger;
            startPos = touch.position;
        }
        if (touch.finger != fingerId || touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled)
            continue;
        isDown = true;
        Follow(touch.position, scale);
    }
    if (isDown)
        return;
    fingerId = -1;
    axes = {};
}

void DynamicDpad::Follow(Vector2 finger, float scale)
{
    const Vector2 way = finger - startPos;
    const float radius = radiusPixels * scale;
    if (allowDraggingCentre && Length(way) > radius)
        startPos = finger - Normalized(way) * radius;
    axes = Length(way) < deadZoneRadiusPixels * scale ? Vector2() : Normalized(way);
}
}
