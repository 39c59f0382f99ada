#include "DrivingInput.h"

#include "engine/input/InputSource.h"

using namespace engine;

namespace Trevalo
{
namespace
{
constexpr const char* stickPositions[] = {"reverse", "neutral", "first", "second", "third", "fourth", "fifth", "sixth"};
}

void DefineDrivingInput(InputSource& input)
{
    input.DefineAxis("Throttle", {.positive = {Key::Up, Key::W}, .stick = &Pad::rightTrigger});
    input.DefineAxis("Brake", {.positive = {Key::Down, Key::S}, .stick = &Pad::leftTrigger});
    input.DefineAxis("Horizontal",
                     {.positive = {Key::Right, Key::D}, .negative = {Key::Left, Key::A}, .stick = &Pad::leftX});
    input.DefineAxis("Handbrake", {.positive = {Key::Space, Key::PadButton1}});
    input.DefineAxis("Clutch", {.positive = {Key::C}});
    input.DefineAxis("CyclicUpDown", {.positive = {Key::I}, .negative = {Key::K}, .stick = &Pad::rightY});
    input.DefineAxis("CyclicLeftRight", {.positive = {Key::L}, .negative = {Key::J}, .stick = &Pad::rightX});
    input.DefineAxis("TailRotor", {.positive = {Key::O}, .negative = {Key::U}});
    input.DefineButton("ShiftUp", {Key::E, Key::PadButton5});
    input.DefineButton("ShiftDown", {Key::Q, Key::PadButton4});
    input.DefineButton("StartEngine", {Key::F});
    for (int i = 0; i < int(std::size(stickPositions)); ++i)
        input.DefineButton(stickPositions[i], {Key(int(Key::Digit0) + i)});
}

int ShiftByButtons(const InputSource& input, int gear, std::string_view up, std::string_view down)
{
    return gear + int(input.ButtonWentDown(up)) - int(input.ButtonWentDown(down));
}

int ShifterGear(const InputSource& input)
{
    for (int i = 0; i < int(std::size(stickPositions)); ++i)
        if (input.IsButtonHeld(stickPositions[i]))
            return i;
    return 1;
}
}
