/*
 * Scales a bar by the time left as a share of BestTime while the game is started. Loading a level
 * refills the bar, and hides the whole object if time is infinite.
 */
#include "TimeProgressBar.h"

#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "mission/GameManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<TimeProgressBar> registered;
}

Handle<TimeProgressBar> TimeProgressBar::Instance() { return World::Current().Find<TimeProgressBar>(Including::Inactive); }

void TimeProgressBar::Describe(Fields<TimeProgressBar>& fields) { fields.Add<&TimeProgressBar::bar>(); }

void TimeProgressBar::OnStart()
{
    On(GameManager::Instance()->LevelLoaded, &TimeProgressBar::Reset);
    Reset(); // the bar's panel may be activated only after the level has loaded
}

void TimeProgressBar::Reset()
{
    Object().SetActive(!GameManager::Instance()->IsInfiniteTime);
    bar->SetLocalScale(Vector3::One());
}

void TimeProgressBar::OnUpdate()
{
    const GameManager& game = *GameManager::Instance();
    // A BestTime of 0 would divide by zero. With a BestTime of 40, 60 left gives 1.5, clamped to a
    // full bar, and 10 left gives 0.25.
    if (game.IsGameStarted && game.BestTime > 0)
        bar->SetLocalScale({Clamp01(game.TimeLeft() / game.BestTime), 1, 1});
}
}
