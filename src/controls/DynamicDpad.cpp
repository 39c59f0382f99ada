/*
 * Turns one finger's touch into a pair of axes. OnUpdate claims a touch that begins inside rect
 * and hands its position to Follow, which places the centre and the knob and gets the axes from
 * DpadRules. Measure must run first: it converts the configured sizes to pixels and copies the
 * three use... flags into rules, so a later change to those fields has no effect until it runs
 * again. Other code reads the result through the getters.
 */
#include "DynamicDpad.h"

#include "engine/input/InputSource.h"
#include "engine/math/Approach.h"
#include "engine/render/Camera.h"
#include "engine/render/DebugLines.h"
#include "engine/render/Screen.h"
#include "ui/layout/ScreenChangeHandler.h"

#include <numbers>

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

// With radius 40, dead zones 5 and 10 and useAxesBias, an offset of (8, 30) loses its x, because 8
// is under 10 while y is past it. The result is (0, 0.75) with usePrecision and (0, 1) without.
Vector2 DpadRules::Axes(const Vector2& way) const
{
    const Vector2 held = Clamped(way, radius);
    Vector2 made = held / radius;
    if (useAxesBias)
    {
        // Here each axis is tested alone, so (4, 4) gives no input although its length is above 5.
        const float x = std::abs(held.x), y = std::abs(held.y);
        if (x < deadZone || (x < outerDeadzone && y >= outerDeadzone))
            made.x = 0;
        if (y < deadZone || (y < outerDeadzone && x >= outerDeadzone))
            made.y = 0;
    }
    else if (Length(way) < deadZone)
        return {};
    if (useAbsoluteValues)
    {
        // The axes are already fractions of the radius, so the dead zone is too: 5 / 40 = 0.125.
        const auto step = [least = deadZone / radius](float axis) { return std::abs(axis) >= least ? Sign(axis) : 0; };
        return {step(made.x), step(made.y)};
    }
    return usePrecision ? made : Normalized(made);
}

void DynamicDpad::Describe(Fields<DynamicDpad>& fields)
{
    using D = DynamicDpad;
    fields.Add<&D::displayDebug, &D::displayDebugColour, &D::guiCamera, &D::baseScreenHeight, &D::deadZoneRadiusPixels,
               &D::deadZoneRadiusInches, &D::radiusPixels, &D::radiusInches, &D::inputScreenRect, &D::leftHanded, &D::allowDraggingCentre,
               &D::usePrecision, &D::useAbsoluteValues, &D::useAxesBias>();
}

void DynamicDpad::OnCreate()
{
    // The first orthographic camera fills guiCamera, which makes the loop pass over the others.
    if (!guiCamera)
        for (const Handle<Camera>& camera : Camera::All())
            if (camera->orthographic && !guiCamera)
                guiCamera = camera;
    if (!guiCamera)
        guiCamera = Camera::Main();
    // A change of screen size only measures again; a finger that is down keeps its pad.
    On(ScreenChangeHandler::ScreenSizeChanged, &DynamicDpad::Measure);
    Measure();
    Reset();
}

// Without a density, a screen 1536 high has scale 2, so a dead zone of 5 becomes 10 pixels and a
// radius of 40 becomes 80. At a density of 200 the default inches give 16 and 78 pixels instead.
void DynamicDpad::Measure()
{
    const float scale = float(Screen::Current().height) / baseScreenHeight;
    const float density = Screen::Current().density;
    const float dead = density > 0 ? deadZoneRadiusInches * density : deadZoneRadiusPixels * scale;
    rules = {.deadZone = std::max(dead, leastDeadZone),
             .outerDeadzone = std::max(2 * dead, leastDeadZone),
             .radius = std::max(density > 0 ? radiusInches * density : radiusPixels * scale, leastRadius),
             .usePrecision = usePrecision,
             .useAbsoluteValues = useAbsoluteValues,
             .useAxesBias = useAxesBias};
    // Keeps the outer zone within reach. With a dead zone of 30 and a radius of 40 it would be 60,
    // which no clamped offset attains, and the bias would never drop the smaller axis; the cap
    // makes it 35.
    rules.outerDeadzone = std::min(rules.outerDeadzone, (rules.deadZone + rules.radius) / 2);
    rect = {inputScreenRect.x * scale, inputScreenRect.y * scale, std::max(inputScreenRect.width * scale, leastSide),
            std::max(inputScreenRect.height * scale, leastSide)};
    // Already in pixels of this screen, so it replaces the scaled rectangle unchanged, but is
    // still mirrored below.
    if (didSetDynamicRect)
        rect = dynamicInputScreenRect;
    if (leftHanded)
        rect.x = float(Screen::Current().width) - rect.x - rect.width;
}

// A finger that is still down is not picked up again; it has to begin a new touch.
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
        // The first finger wins; others are ignored until it is released.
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
    // Reached when the finger was lifted, cancelled or is no longer listed. The centre and knob
    // keep their last places, only the axes return to zero.
    fingerId = -1;
    axes = {};
}

// With radius 40 and a finger 100 to the right, the centre moves to 60 if it may be dragged, so
// turning back works at once. Otherwise the knob stops at 40 while touchPos keeps the real
// position.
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

// Only x and y come from the camera, the caller chooses z. The depth just behind the near plane
// does not matter to an orthographic camera.
Vector3 DynamicDpad::ToWorld(const Vector2& pixel, float z) const
{
    if (!guiCamera)
        return {};
    const Vector3 at = guiCamera->ScreenToWorld({pixel.x, pixel.y, guiCamera->nearClip + 0.0001f});
    return {at.x, at.y, z};
}

void DynamicDpad::OnLateUpdate()
{
    if (!displayDebug || !DebugLines::enabled)
        return;
    DebugLines::color = displayDebugColour;
    const auto line = [&](const Vector2& from, const Vector2& to) { DebugLines::Line(ToWorld(from, 0), ToWorld(to, 0)); };
    const Vector2 corners[]{
        {rect.x, rect.y}, {rect.x + rect.width, rect.y}, {rect.x + rect.width, rect.y + rect.height}, {rect.x, rect.y + rect.height}};
    for (int i = 0; i < 4; ++i)
        line(corners[i], corners[(i + 1) % 4]);
    if (!HasTouch())
        return;
    for (const auto& [at, size] : {std::pair{knobPos, 30.0f}, {touchPos, 10.0f}})
    {
        line(at - Vector2{size, 0}, at + Vector2{size, 0});
        line(at - Vector2{0, size}, at + Vector2{0, size});
    }
    // A ring of ten chords, 36 degrees each; the last one ends where the first began.
    constexpr int points = 10;
    constexpr float step = 2 * std::numbers::pi_v<float> / points;
    const auto onRim = [&](int i) { return startPos + Vector2{std::cos(step * float(i)), std::sin(step * float(i))} * rules.radius; };
    for (int i = 0; i < points; ++i)
        line(onRim(i), onRim(i + 1));
}
}
