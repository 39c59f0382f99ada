/*
 * Binds keys and gamepad controls to named axes and buttons, and turns gear buttons into gear
 * numbers. A Define function fills an InputSource, which controllers then read by name. The three
 * sets share names such as Throttle and CyclicUpDown but bind them differently, so the same
 * reading code can serve several kinds of vehicle. The gear buttons are defined by the driving set
 * alone, so ShifterGear relies on that set.
 */
#include "DrivingInput.h"

#include "engine/input/InputSource.h"

using namespace engine;

namespace Trevalo
{
namespace
{
// The place in this array is both the digit key and the gear number that ShifterGear returns, so
// the order mustn't change.
constexpr const char* stickPositions[] = {"reverse", "neutral", "first", "second", "third", "fourth", "fifth", "sixth"};
}

void DefineDrivingInput(InputSource& input)
{
    input.DefineAxis("Throttle", {.positive = {Key::Up, Key::W}, .stick = &Pad::rightTrigger});
    input.DefineAxis("Brake", {.positive = {Key::Down, Key::S}, .stick = &Pad::leftTrigger});
    input.DefineAxis("Horizontal", {.positive = {Key::Right, Key::D}, .negative = {Key::Left, Key::A}, .stick = &Pad::leftX});
    input.DefineAxis("Handbrake", {.positive = {Key::Space, Key::PadB}});
    input.DefineAxis("Clutch", {.positive = {Key::C}});
    input.DefineAxis("CyclicUpDown", {.positive = {Key::I}, .negative = {Key::K}, .stick = &Pad::rightY});
    input.DefineAxis("CyclicLeftRight", {.positive = {Key::L}, .negative = {Key::J}, .stick = &Pad::rightX});
    input.DefineAxis("TailRotor", {.positive = {Key::O}, .negative = {Key::U}});
    input.DefineButton("ShiftUp", {Key::E, Key::PadRightBumper});
    input.DefineButton("ShiftDown", {Key::Q, Key::PadLeftBumper});
    input.DefineButton("StartEngine", {Key::F});
    // Relies on consecutive digit keys in Key: index 2, "first", gets Digit0 + 2.
    for (int i = 0; i < int(std::size(stickPositions)); ++i)
        input.DefineButton(stickPositions[i], {Key(int(Key::Digit0) + i)});
}

void DefineFlyingInput(InputSource& input)
{
    input.DefineAxis("Throttle", {.positive = {Key::W, Key::PageUp}, .stick = &Pad::rightTrigger});
    input.DefineAxis("Brake", {.positive = {Key::S, Key::PageDown}, .stick = &Pad::leftTrigger});
    input.DefineAxis("CyclicUpDown", {.positive = {Key::Up}, .negative = {Key::Down}, .stick = &Pad::leftY});
    input.DefineAxis("CyclicLeftRight", {.positive = {Key::Right, Key::D}, .negative = {Key::Left, Key::A}, .stick = &Pad::leftX});
}

void DefineHoveringInput(InputSource& input)
{
    // Has no keys here, because W and S move Vertical instead.
    input.DefineAxis("Throttle", {});
    input.DefineAxis("Vertical", {.positive = {Key::W}, .negative = {Key::S}, .stick = &Pad::rightY});
    input.DefineAxis("Horizontal", {.positive = {Key::D}, .negative = {Key::A}, .stick = &Pad::rightX});
    input.DefineAxis("CyclicUpDown",
                     {.positive = {Key::Up, Key::I, Key::Keypad8}, .negative = {Key::Down, Key::K, Key::Keypad2}, .stick = &Pad::leftY});
    input.DefineAxis("CyclicLeftRight",
                     {.positive = {Key::Right, Key::L, Key::Keypad6}, .negative = {Key::Left, Key::J, Key::Keypad4}, .stick = &Pad::leftX});
    input.DefineAxis("Fire1", {.positive = {Key::LeftControl}, .stick = &Pad::rightTrigger});
    input.DefineAxis("Fire2", {.positive = {Key::LeftAlt}, .stick = &Pad::leftTrigger});
}

// Both buttons in the same frame cancel out. The result isn't limited: pressing down in gear 0
// gives -1, a number that Drivetrain::Shift ignores.
int ShiftByButtons(const InputSource& input, int gear, std::string_view up, std::string_view down)
{
    return gear + int(input.ButtonWentDown(up)) - int(input.ButtonWentDown(down));
}

// If several positions are held, the lowest wins. With none held the lever counts as being in
// neutral, so a gear lasts only while its button is down.
int ShifterGear(const InputSource& input)
{
    for (int i = 0; i < int(std::size(stickPositions)); ++i)
        if (input.IsButtonHeld(stickPositions[i]))
            return i;
    return 1;
}
}
