#pragma once

#include "Pad.h"

#include <vector>

struct _SDL_GameController;
struct _SDL_Joystick;

namespace engine
{
/// The pads that are plugged in. Each keeps its slot while others come and go; a new one takes the first free slot. Needs no window.
class SdlPads
{
public:
    SdlPads();
    ~SdlPads();
    SdlPads(const SdlPads&) = delete;
    SdlPads& operator=(const SdlPads&) = delete;

    void Read(std::vector<Pad>& pads);

private:
    struct Place
    {
        _SDL_Joystick* joystick = nullptr;    ///< null if the slot is free
        _SDL_GameController* known = nullptr; ///< null if SDL doesn't know the pad's layout
    };
    void Open(int index);
    static void Close(Place& place);
    static Pad Read(const Place& place);

    std::vector<Place> places;
};
}
