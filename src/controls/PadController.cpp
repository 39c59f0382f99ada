/*
 * Takes a snapshot of the gamepads once per frame and answers queries from it. Each pad is decoded
 * on the way in, so the queries and the overlay see the same mapped values and dead zone. The
 * snapshot of the frame before is kept as well, and a press is a button that is down in the new
 * one and up in the old one. Queries without an id combine the four slots.
 */
#include "PadController.h"

#include "engine/data/Number.h"
#include "engine/gui/Gui.h"
#include "engine/input/InputSource.h"
#include "engine/render/Screen.h"
#include "vehicles/driver/PadInputMapping.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<PadController> registered;
constexpr float stickDeadZone = 0.2f;

// A pad without a name counts as an empty slot. One that is flagged unknown still passes if
// PadInputMapping has a mapping for its name.
bool IsKnown(const Pad& pad) { return !pad.name.empty() && (!pad.isUnknown || PadInputMapping::Knows(pad.name)); }

// An unknown pad keeps only its name and raw values, so that the overlay can still show them.
Pad Decoded(const Pad& pad)
{
    if (!IsKnown(pad))
        return {.name = pad.name, .axes = pad.axes, .buttons = pad.buttons, .isUnknown = true};
    Pad read = Understood(pad);
    // Values inside the dead zone become 0 and the rest stay unscaled: 0.19 gives 0, but 0.2 stays
    // 0.2. The triggers have no dead zone.
    for (float Pad::* axis : {&Pad::leftX, &Pad::leftY, &Pad::rightX, &Pad::rightY})
        if (std::abs(read.*axis) < stickDeadZone)
            read.*axis = 0;
    return read;
}

bool IsDown(const Pad& pad, ControllerButtons button)
{
    using enum ControllerButtons;
    switch (button)
    {
    case LAS_BUTTON: return pad.IsHeld(PadButton::LeftStick);
    case RAS_BUTTON: return pad.IsHeld(PadButton::RightStick);
    case BUTX: return pad.IsHeld(PadButton::X);
    case BUTY: return pad.IsHeld(PadButton::Y);
    case BUTA: return pad.IsHeld(PadButton::A);
    case BUTB: return pad.IsHeld(PadButton::B);
    case UP: return pad.dpadY > 0;
    case DOWN: return pad.dpadY < 0;
    case LEFT: return pad.dpadX < 0;
    case RIGHT: return pad.dpadX > 0;
    case LEFTTOP: return pad.IsHeld(PadButton::LeftBumper);
    case RIGHTTOP: return pad.IsHeld(PadButton::RightBumper);
    case PAUSE: return pad.IsHeld(PadButton::Start);
    }
    return false;
}

float Analog(const Pad& pad, ControllerAnalogs analog)
{
    using enum ControllerAnalogs;
    switch (analog)
    {
    case LEFTX: return pad.leftX;
    case LEFTY: return pad.leftY;
    case RIGHTX: return pad.rightX;
    case RIGHTY: return pad.rightY;
    case LEFTTRIGGER: return pad.leftTrigger;
    case RIGHTTRIGGER: return pad.rightTrigger;
    }
    return 0;
}

// To two decimals: 0.456 becomes 45.6, then 46, then 0.46.
std::string Rounded(float value) { return ToText(std::round(value * 100) / 100); }
}

void PadController::OnUpdate()
{
    // The copy must come before the reset, or isPressed would have no earlier state to compare
    // with.
    mPadDataOld = mPadData;
    // Slots without a pad must not keep last frame's buttons, or a pad that is unplugged while a
    // button is held would go on holding it.
    mPadData = {};
    const std::vector<Pad>& pads = Input().Pads();
    // Counts the named pads before the limit of four applies, so the count can exceed the number
    // of slots.
    mActivePadCount = int(std::ranges::count_if(pads, [](const Pad& pad) { return !pad.name.empty(); }));
    std::transform(pads.begin(), pads.begin() + std::min(std::ptrdiff_t(mMAXCONTROLLERS), std::ssize(pads)), mPadData.begin(), Decoded);
}

bool PadController::KnownPad(int id) const { return Has(id) && IsKnown(mPadData[id]); }
bool PadController::isDown(int id, ControllerButtons button) const { return Has(id) && IsDown(mPadData[id], button); }
// isDown checks the id first, so an id out of range never reaches the old snapshot.
bool PadController::isPressed(int id, ControllerButtons button) const { return isDown(id, button) && !IsDown(mPadDataOld[id], button); }
float PadController::getAnalog(int id, ControllerAnalogs analog) const { return Has(id) ? Analog(mPadData[id], analog) : 0; }

bool PadController::isDown(ControllerButtons button) const
{
    return std::ranges::any_of(mPadData, [=](const Pad& pad) { return IsDown(pad, button); });
}

bool PadController::isPressed(ControllerButtons button) const
{
    // Each slot is compared with its own past, so a press on one pad counts even while another pad
    // holds the same button.
    for (int id = 0; id < mMAXCONTROLLERS; ++id)
        if (isPressed(id, button))
            return true;
    return false;
}

float PadController::getAnalog(ControllerAnalogs analog) const
{
    float sum = 0;
    for (const Pad& pad : mPadData)
        sum += Analog(pad, analog);
    // Two pads at 0.7 and 0.6 give 1 rather than 1.3, and equal opposite deflections cancel out.
    return std::clamp(sum, -1.0f, 1.0f);
}

std::string PadController::Overlay() const
{
    using enum ControllerButtons;
    constexpr std::pair<const char*, ControllerButtons> buttons[]{
        {"X:", BUTX},  {" Y:", BUTY},     {" A:", BUTA},      {" B:", BUTB},         {" L: ", LEFT},        {" R:", RIGHT},    {" U:", UP},
        {" D:", DOWN}, {" LT:", LEFTTOP}, {" RT:", RIGHTTOP}, {" LAS:", LAS_BUTTON}, {" RAS:", RAS_BUTTON}, {" Pause:", PAUSE}};
    // In the order of ControllerAnalogs, because the loop below turns the index into the enum
    // value.
    constexpr const char* analogs[]{"LX:", " LY:", " RX:", " RY:", " LTRIG:", " RTRIG:"};
    constexpr const char* axes[]{" X axis:",   " Y axis:",   " 3rd axis:", " 4th axis:", " 5th axis:", " 6th axis:", " 7th axis:",
                                 " 8th axis:", " 9th axis:", "10th axis:", "11th axis:", "12th axis:", "13th axis:"};
    std::string text = std::string("PadController Version:") + mVersion + "    Controllers Attached :" + ToText(mActivePadCount) + "\n" +
                       std::string(44, '=') + "\n";
    for (int id = 0; id < mMAXCONTROLLERS; ++id)
    {
        const Pad& pad = mPadData[id];
        // Empty slots are skipped without renumbering, so the number shown is the id that the
        // queries take.
        if (pad.name.empty())
            continue;
        text += ToText(id) + " " + pad.name + "\n";
        if (KnownPad(id))
        {
            text += " ";
            for (const auto& [name, button] : buttons)
                text += name + ToText(int(IsDown(pad, button)));
            text += "\n";
            for (int i = 0; i < int(std::size(analogs)); ++i)
                text += analogs[i] + Rounded(Analog(pad, ControllerAnalogs(i)));
            text += "\n\n";
        }
        else
            text += "+++DONT HAVE A HANDLER FOR THIS GAMEPAD+++\n";
        for (std::size_t i = 0; i < pad.buttons.size(); ++i)
            text += " but" + ToText(int(i)) + ":" + ToText(int(pad.buttons[i]));
        text += "\n";
        for (std::size_t i = 0; i < pad.axes.size(); ++i)
            text += axes[i] + Rounded(pad.axes[i]);
        text += "\n\n";
    }
    return text;
}

void PadController::OnGui() { Gui::Current().Label({10, 10, float(Screen::Current().width), float(Screen::Current().height)}, Overlay()); }
}
