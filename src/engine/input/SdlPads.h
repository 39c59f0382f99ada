#pragma once

#include "Pad.h"

#include <vector>

struct _SDL_GameController;
struct _SDL_Joystick;

namespace engine
{
/// The pads that are plugged in, at any moment. Each keeps its place while others come and go, and the next one takes the
/// first free place. Needs no window.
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
        _SDL_Joystick* joystick = nullptr;    ///< null while it is free
        _SDL_GameController* known = nullptr; ///< null for a pad whose layout nobody has described
    };
    void Open(int index);
    static void Close(Place& place);
    static Pad Read(const Place& place);

    std::vector<Place> places;
};
}
