#include "DynamicDpad.h"

#include "engine/input/InputSource.h"
#include "engine/math/Approach.h"
#include "engine/render/Camera.h"
#include "engine/render/DebugLines.h"
#include "engine/render/Screen.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<DynamicDpad> registered;
constexpr float leastDeadZone = 5;
constexpr float leastRadius = 10;
constexpr float leastSide = 100;

Vector2 Clamped(const Vector2& way, float most) { return Length(way) > most ? Normalized(way) * most : way; }
}

Vector2 DpadRules::Axes(const Vector2& way) const
{
    Vector2 made = Clamped(way, radius) / radius;
    if (useAxesBias)
    {
        const float x = std::abs(way.x), y = std::abs(way.y);
        if (x < deadZone || (x < outerDeadzone && y >= outerDeadzone))
            made.x = 0;
        if (y < deadZone || (y < outerDeadzone && x >= outerDeadzone))
            made.y = 0;
    }
    else if (Length(way) < deadZone)
        return {};
    if (useAbsoluteValues)
    {
        const auto step = [least = deadZone / radius](float axis) { return std::abs(axis) >= least ? Sign(axis) : 0; };
        return {step(made.x), step(made.y)};
    }
    return usePrecision ? made : Normalized(made);
}

void DynamicDpad::Describe(Fields<DynamicDpad>& fields)
{
    using D = DynamicDpad;
    fields.Add<&D::displayDebug, &D::guiCamera, &D::baseScreenHeight, &D::deadZoneRadiusPixels, &D::radiusPixels, &D::inputScreenRect,
               &D::leftHanded, &D::allowDraggingCentre, &D::usePrecision, &D::useAbsoluteValues, &D::useAxesBias>();
}

void DynamicDpad::OnCreate()
{
    if (!guiCamera)
        for (const Handle<Camera>& camera : Camera::All())
            if (camera->orthographic && !guiCamera)
                guiCamera = camera;
    if (!guiCamera)
        guiCamera = Camera::Main();
    Measure();
    Reset();
}

void DynamicDpad::Measure()
{
    const float scale = float(Screen::Current().height) / baseScreenHeight;
    rules = {.deadZone = std::max(deadZoneRadiusPixels * scale, leastDeadZone),
             .outerDeadzone = std::max(2 * deadZoneRadiusPixels * scale, leastDeadZone),
             .radius = std::max(radiusPixels * scale, leastRadius),
             .usePrecision = usePrecision,
             .useAbsoluteValues = useAbsoluteValues,
             .useAxesBias = useAxesBias};
    rules.outerDeadzone = std::min(rules.outerDeadzone, (rules.deadZone + rules.radius) / 2);
    rect = {inputScreenRect.x * scale, inputScreenRect.y * scale, std::max(inputScreenRect.width * scale, leastSide),
            std::max(inputScreenRect.height * scale, leastSide)};
    if (didSetDynamicRect)
        rect = dynamicInputScreenRect;
    if (leftHanded)
        rect.x = float(Screen::Current().width) - rect.x - rect.width;
}

void DynamicDpad::Reset()
{
    fingerId = -1;
    touchPos = startPos = knobPos = axes = {};
}

void DynamicDpad::SetLeftHanded(bool value)
{
    leftHanded = value;
    Measure();
    Reset();
}

void DynamicDpad::SetInputScreenRect(const Rect& value)
{
    dynamicInputScreenRect = value;
    didSetDynamicRect = true;
    Measure();
    Reset();
}

void DynamicDpad::OnUpdate()
{
    bool isDown = false;
    for (const Touch& touch : Input().Touches())
    {
        if (!HasTouch() && touch.phase == TouchPhase::Began && rect.Contains(touch.position))
        {
            fingerId = touch.finger;
            startPos = touch.position;
        }
        if (touch.finger != fingerId || touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled)
            continue;
        isDown = true;
        Follow(touch.position);
    }
    if (isDown)
        return;
    fingerId = -1;
    axes = {};
}

void DynamicDpad::Follow(const Vector2& finger)
{
    touchPos = knobPos = finger;
    if (Length(finger - startPos) > rules.radius)
    {
        const Vector2 rim = Normalized(finger - startPos) * rules.radius;
        if (allowDraggingCentre)
            startPos = finger - rim;
        else
            knobPos = startPos + rim;
    }
    axes = rules.Axes(finger - startPos);
}

Vector2 DynamicDpad::FromAbove(const Vector2& pixel) { return {pixel.x, float(Screen::Current().height) - pixel.y}; }

Vector3 DynamicDpad::ToWorld(const Vector2& pixel, float z) const
{
    if (!guiCamera)
        return {};
    const Vector3 at = guiCamera->ScreenToWorld({pixel.x, pixel.y, guiCamera->nearClip + 0.0001f});
    return {at.x, at.y, z};
}

void DynamicDpad::OnLateUpdate()
{
    if (!displayDebug || !DebugLines::enabled || !HasTouch())
        return;
    const float scale = 1 / float(Screen::Current().height);
    const auto cross = [&](const Vector2& at, float size) {
        const Vector3 middle = ToWorld(at, 0), aside{size * scale, 0, 0}, up{0, size * scale, 0};
        DebugLines::Line(middle - aside, middle + aside);
        DebugLines::Line(middle - up, middle + up);
    };
    cross(knobPos, 30);
    cross(touchPos, 10);
}
}
