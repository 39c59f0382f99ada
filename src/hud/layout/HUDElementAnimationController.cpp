/*
 * Takes a HUD element off the screen for story dialogs and the end of the game, and brings it back
 * afterwards. The animation's first frame is the element in place and its last frame the element
 * out of view. The handlers set in OnStart move between the two, and isInView tells OnDisable
 * whether the element belongs on the screen.
 */
#include "HUDElementAnimationController.h"

#include "levels/story/StoryManager.h"
#include "levels/story/StoryMissionDecription.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "ui/input/GUIMember.h"
#include "ui/tweens/StageObjectAnimation.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<HUDElementAnimationController> registered;
}

void HUDElementAnimationController::Describe(Fields<HUDElementAnimationController>& fields)
{
    fields.Add<&HUDElementAnimationController::stageObjectAnimation, &HUDElementAnimationController::placeOnScreenAtEndGame,
               &HUDElementAnimationController::guiMembers>();
}

void HUDElementAnimationController::OnStart()
{
    if (!stageObjectAnimation)
        stageObjectAnimation = Get<StageObjectAnimation>();
    stageObjectAnimation->Rewind();
    for (const Handle<GUIMember>& member : guiMembers)
        if (member)
            member->Initialize();

    if (const Handle<Story::StoryManager> story = Story::StoryManager::Instance())
    {
        On(story->DialogStarted, &HUDElementAnimationController::Hide);
        const Handle<StoryMissionDecription> description = StoryMissionDecription::Instance();
        // If there is a mission description, the element returns only when that closes, not
        // already at the end of the dialog.
        On(description ? description->MissionDescriptionClosed : story->DialogFinished, &HUDElementAnimationController::Show);
    }
    if (const Handle<GameManager> game = GameManager::Instance())
    {
        // The rewind state is noted when the game enters EndGameAnimation, for the handler below
        // to use. A player who gives up during a rewind sees the element vanish at once instead of
        // sliding out.
        On(game->GameStateChanged, [this](GameState state) {
            if (state == GameState::EndGameAnimation)
                givesUp = GameStateRecorder::IsTurningBack();
        });
        On(game->EndGameAnimationStarted, [this] {
            isInView = false;
            if (IsActiveAndEnabled())
                givesUp ? stageObjectAnimation->SetLastFrame() : stageObjectAnimation->Play();
        });
        On(game->GameFinished, [this] {
            if (placeOnScreenAtEndGame) // the element may be hidden by now, so it doesn't animate
                PutBack();
        });
        On(game->GameRestart, &HUDElementAnimationController::PutBack); // the player may restart before the mission has finished
    }
}

void HUDElementAnimationController::PutBack()
{
    stageObjectAnimation->Stop();
    stageObjectAnimation->Rewind();
}

void HUDElementAnimationController::OnDisable()
{
    // An element that was hidden on purpose is left alone, so that disabling it doesn't put it
    // back in view.
    if (isInView && stageObjectAnimation)
        PutBack(); // the element may have been in the middle of its animation
}

void HUDElementAnimationController::Hide()
{
    isInView = false;
    // An inactive object only has its flag changed; Show puts it in place later.
    if (Object().IsActive())
        stageObjectAnimation->SetLastFrame();
}

void HUDElementAnimationController::Show()
{
    isInView = true;
    // Playing backwards from the last frame, where Hide left the element, brings it into view.
    if (Object().IsActive())
        stageObjectAnimation->PlayReverse();
    else
        PutBack(); // a window still hides the element, so it can't animate
}
}
