/*
 * Draws sliders and switches that change the helicopter's settings while the scene runs. OnStart()
 * keeps the first values; while the window is open, OnGui() reads the current ones through
 * Values(), lets the controls change them and writes them back through SetValues(). The keys for
 * reload and cursor work without a helicopter as well.
 */
#include "DemoScene.h"

#include "HeliController.h"
#include "engine/data/Services.h"
#include "engine/gui/Gui.h"
#include "engine/input/InputSource.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SceneManager.h"

#include <cstdio>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<DemoScene> registered;

struct Setting
{
    const char* label;
    float least, most;
};
// Row i belongs to element i of Values(), so a new setting needs the same place here, there and in
// SetValues().
constexpr Setting settings[] = {{" Mass", 30, 200},
                                {" Maximum height", 10, 200},
                                {" Maximum speed", 1, 200},
                                {" Maximum angle", 1, 80},
                                {" Maximum engine force", 1, 5000},
                                {" Horizontal acceleration", 1, 200},
                                {" Rotation speed", 0.1f, 50},
                                {" Tilt speed", 0.1f, 10},
                                {" Stabilization force", 0, 5}};
constexpr const char* help[] = {"[ W / S ] - Up / Down",
                                "[ A / D ] - Rotate left / Rotate right",
                                "[ Num8 / Num2 ] - Tilt forward / back",
                                "[ Num4 / Num6 ] - Tilt left / right",
                                "[ LMB or Ctrl / RMB or Alt ] - Fire1 / Fire2",
                                "[ T ] - Lock / unlock cursor",
                                "[ R ] - Reload scene"};
}

void DemoScene::OnStart()
{
    _heli = HeliController::Instance();
    if (!_heli)
        return;
    // Same order as the two assignments under the "By default" button in OnGui().
    boolbalues = {_heli->EnableControls, _heli->MouseControl};
    values = Values();
}

std::array<float, 9> DemoScene::Values() const
{
    const HeliController& h = *_heli;
    return {h.Get<RigidBody>()->Mass(), h.MaxHeight, h.MaxSpeed, h.MaxAngle, h.MaxEngineForce, h.Acceleration, h.RotationSpeed, h.TiltSpeed,
            h.StabilizationForce};
}

void DemoScene::SetValues(const std::array<float, 9>& now)
{
    HeliController& h = *_heli;
    // Element 0 is the mass, which belongs to the body and is set only if it changed; the other
    // elements follow from 1.
    if (const Handle<RigidBody> body = h.Get<RigidBody>(); body->Mass() != now[0])
        body->SetMass(now[0]);
    std::size_t i = 1;
    for (float* value : {&h.MaxHeight, &h.MaxSpeed, &h.MaxAngle, &h.MaxEngineForce, &h.Acceleration, &h.RotationSpeed, &h.TiltSpeed,
                         &h.StabilizationForce})
        *value = now[i++];
}

void DemoScene::OnUpdate()
{
    if (Input().WentDown(Key::R))
        Scenes().Reload();
    if (Input().WentDown(Key::T))
        Input().SetMouseConfined(!Input().IsMouseConfined());
}

void DemoScene::OnDestroy()
{
    if (Services::Current().input) // null while the game shuts down
        Input().SetMouseConfined(false);
}

void DemoScene::OnGui()
{
    Gui& gui = Gui::Current();
    if (!_heli)
        return;
    const float x = 20, wide = _showWindow ? 300 : 120;
    float y = 20;
    // Sized for the rows below: in the open window they start at 42 and the last one ends at 571,
    // within the box's end at 590.
    gui.Box({x, y, wide, _showWindow ? 570.0f : 50.0f}, "");
    gui.Label({x, y, wide, 20}, "Parameters");
    // Returns the next free strip and moves y past it with a gap of 4: row(20) at 42 leaves y at
    // 66.
    const auto row = [&](float height) { return Rect{x + 10, std::exchange(y, y + height + 4), wide - 20, height}; };
    y += 22;
    if (gui.Button(row(20), _showWindow ? "Hide" : "Show"))
        _showWindow = !_showWindow;
    // A closed window neither reads nor writes the settings.
    if (!_showWindow)
        return;
    _heli->EnableControls = gui.Toggle(row(18), _heli->EnableControls, " Enable controls");
    _heli->MouseControl = gui.Toggle(row(18), _heli->MouseControl, " Mouse control");
    std::array<float, 9> now = Values();
    for (std::size_t i = 0; i < now.size(); ++i)
    {
        char text[64];
        std::snprintf(text, sizeof text, "%s %05.2f", settings[i].label, double(now[i]));
        gui.Label(row(15), text);
        now[i] = gui.HorizontalSlider(row(12), now[i], settings[i].least, settings[i].most);
    }
    if (gui.Button(row(20), "By default"))
    {
        // Replaces what the sliders gave, so it has to come before SetValues().
        now = values;
        _heli->EnableControls = boolbalues[0];
        _heli->MouseControl = boolbalues[1];
    }
    SetValues(now);
    GuiStyle small = gui.Skin()->label;
    small.fontSize = 14; // the longest line would wrap
    for (const char* line : help)
        gui.Label(row(14), line, small);
}
}
