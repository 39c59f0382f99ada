/*
 * Follows one emergency checkpoint at a time through its start, finish and stop events. Open plays
 * the opening animation, remembers the checkpoint and picks the sign. OnLateUpdate then scales the
 * bars from the checkpoint's progress until Close forgets it and plays the animation backwards.
 * Reset runs on each level load and puts the animation back to its beginning.
 */
#include "FireBar.h"

#include "mission/GameManager.h"
#include "navigation/EmergencyCheckpoint.h"
#include "ui/tweens/StageObjectAnimation.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<FireBar> registered;
}

void FireBar::Describe(Fields<FireBar>& fields)
{
    fields.Add<&FireBar::bar, &FireBar::done, &FireBar::graphicsAnimation, &FireBar::fireSign, &FireBar::helpSign>();
}

void FireBar::OnStart() { On(GameManager::Instance()->LevelLoaded, &FireBar::Reset); }

void FireBar::Reset()
{
    graphicsAnimation->Stop();
    graphicsAnimation->Rewind(); // without an animation: story dialogue may hide the bar
    // Subscribe again for each level: the previous level's checkpoints may have removed all listeners.
    EmergencyCheckpoint::ActionStarted.Remove(this, &FireBar::Open);
    EmergencyCheckpoint::ActionFinished.Remove(this, &FireBar::Close);
    EmergencyCheckpoint::ActionStopped.Remove(this, &FireBar::Close);
    // Thanks to the removals above, a listener that survived the level change isn't added a second
    // time.
    On(EmergencyCheckpoint::ActionStarted, &FireBar::Open);
    On(EmergencyCheckpoint::ActionFinished, &FireBar::Close);
    On(EmergencyCheckpoint::ActionStopped, &FireBar::Close);
}

void FireBar::Open(EmergencyCheckpoint& checkpoint)
{
    if (graphicsAnimation->IsPlaying())
        graphicsAnimation->Stop();
    graphicsAnimation->Play();
    emCheckpoint = &checkpoint;
    if (fireSign)
        fireSign->SetActive(!checkpoint.takenAlong);
    if (helpSign)
        helpSign->SetActive(bool(checkpoint.takenAlong));
}

void FireBar::Close()
{
    if (graphicsAnimation->IsPlaying())
        graphicsAnimation->Stop();
    if (graphicsAnimation->Object().IsActive())
        graphicsAnimation->PlayReverse();
    else
        graphicsAnimation->Rewind(); // a window hides the bar, so it can't animate
    emCheckpoint = nullptr;
}

void FireBar::OnLateUpdate()
{
    // The handle doubles as the open flag. After Close the bars keep their last scale while the
    // panel animates away.
    if (!emCheckpoint)
        return;
    // percentFinished is a fraction from 0 to 1: at 0.25 the remaining bar scales to 0.75 and the
    // finished one to 0.25.
    bar->SetLocalScale({1 - emCheckpoint->percentFinished, 1, 1});
    if (done)
        done->SetLocalScale({emCheckpoint->percentFinished, 1, 1});
}
}
