/*
 * Each frame turns the current value into the enabled state and pixel width of a sprite, as long
 * as a game with a vehicle exists.
 */
#include "BrakingMeter.h"

#include "engine/sprite/Sprite.h"
#include "mission/GameManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<BrakingMeter> registered;
constexpr float fullWidth = 502; ///< pixels
}

void BrakingMeter::Describe(Fields<BrakingMeter>& fields) { fields.Add<&BrakingMeter::brakingBar, &BrakingMeter::currentValue>(); }

void BrakingMeter::OnUpdate()
{
    const Handle<GameManager> game = GameManager::Instance();
    if (!game || !game->Vehicle || !brakingBar)
        return;
    brakingBar->SetEnabled(currentValue > 0); // a width of 0 would mean the picture's own width
    // A value of 0.5 gives 251 pixels. Nothing is clamped here, so a value above 1 makes the bar
    // longer than fullWidth.
    brakingBar->SetPixelWidth(currentValue * fullWidth);
}
}
