/*
 * Fails the mission when the vehicle enters a forbidden area, be it water or land out of bounds,
 * and warns ahead of it. The first zone entered takes a flag shared by the zones of the current
 * world and starts crash handling; further entries do nothing until that zone forgets its own, on
 * a level preload, a rewind, a trigger reset or its destruction. A switcher on the same object
 * sets the wait time at the start, and turns the collider on or off once the level is loaded and
 * the steering setup can be read.
 */
#include "EndGameTrigger.h"

#include "audio/AudioManager.h"
#include "controls/SteeringOptionsManager.h"
#include "engine/physics/Collider.h"
#include "mission/CrashHandling.h"
#include "mission/GameManager.h"
#include "mission/level/LevelElement.h"
#include "mission/messages/MessageDisplayManager.h"
#include "mission/messages/MiscTexts.h"
#include "mission/recording/GameStateRecorder.h"

using namespace engine;

namespace Trevalo::Levels
{
namespace
{
// Kept once in the current world, so that two zones close together can't both start crash
// handling.
struct AnyZone
{
    bool wasEntered = false;
    static bool& Entered() { return World::Current().Get<AnyZone>().wasEntered; }
};

/// Warns before the area that ends the mission.
class EndGameWarningTrigger : public VehicleActionTrigger
{
protected:
    void ResetTriggerState() override {}
    void VehicleExitedTrigger() override {}
    void VehicleEnteredTrigger() override
    {
        AudioManager::Announce("sounds/warning");
        if (const Handle<MessageDisplayManager> display = MessageDisplayManager::Instance())
            display->DisplayMessage(MiscTexts::levelEndZoneWarning,
                                    {.style = MessageStyle::Warning, .animationTime = 0.25f, .duration = 2});
    }
};

/// Enables the EndGameTrigger on its object for one steering setup only, or for all others: cars must not drive into the water,
/// and boats not out to sea.
class EndGameTriggerSwitcher : public NestedLevelElement
{
public:
    // With Car and switchTo true the area works for cars alone; with switchTo false it works for
    // every setup but Car.
    SteeringSetupName steeringToTrigger = SteeringSetupName::Car;
    bool switchTo = true;
    float changeTriggerTimeTo = 0.5f;

    static void Describe(Fields<EndGameTriggerSwitcher>& fields)
    {
        fields.Add<&EndGameTriggerSwitcher::steeringToTrigger, &EndGameTriggerSwitcher::switchTo,
                   &EndGameTriggerSwitcher::changeTriggerTimeTo>();
    }

protected:
    void ExchangeParameters(ParameterExchange& exchange) override
    {
        // The enum passes through an int and is assigned back below; without that last step a
        // value read by the exchange would be lost.
        int steering = int(steeringToTrigger);
        exchange.Required("switchTo", switchTo)
            .Required("steeringToTrigger", steering)
            .Required("changeTriggerTimeTo", changeTriggerTimeTo);
        steeringToTrigger = SteeringSetupName(steering);
    }
    void OnStart() override
    {
        // Replaces the area's own wait time whichever way the switch goes.
        if (const Handle<EndGameTrigger> area = Get<EndGameTrigger>())
            area->waitTimeBeforeGameEnd = changeTriggerTimeTo;
        if (const Handle<GameManager> game = GameManager::Instance())
            On(game->LevelLoaded, [this] { HandleLevelLoaded(); });
    }

private:
    void HandleLevelLoaded()
    {
        const Handle<SteeringOptionsManager> steering = SteeringOptionsManager::Instance();
        const Handle<Collider> area = Get<Collider>();
        // Comparing with switchTo keeps or inverts the match: Car against Car with switchTo false
        // gives false, so the collider is off. Without a current setup the collider stays as it
        // is.
        if (steering && steering->CurrentSteeringSetup() && area)
            area->SetEnabled((steering->CurrentSteeringSetup()->setupName == steeringToTrigger) == switchTo);
    }
};

const Registered<EndGameTrigger, EndGameWarningTrigger, EndGameTriggerSwitcher> registered;
}

void EndGameTrigger::Describe(Fields<EndGameTrigger>& fields)
{
    fields.Add<&EndGameTrigger::waitTimeBeforeGameEnd, &EndGameTrigger::isWater>();
}

void EndGameTrigger::Forget()
{
    // Only the zone that took the shared flag gives it back. Otherwise the reset of some other
    // zone would open the areas again while a crash is being handled.
    if (std::exchange(wasAreaEntered, false))
        AnyZone::Entered() = false;
}

void EndGameTrigger::VehicleEnteredTrigger()
{
    const Handle<GameManager> game = GameManager::Instance();
    if (!game || !game->IsGameStarted || wasAreaEntered || AnyZone::Entered())
        return;
    wasAreaEntered = AnyZone::Entered() = true;
    Once(game->LevelPreload, [this] { Forget(); }); // the goal may be reached during the wait
    if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance(); recorder && recorder->RecordingEnabled())
    {
        // Drops the handler of an earlier entry first, or each new entry would add one more.
        recorder->StateChanged.Remove(rewinds);
        rewinds = On(recorder->StateChanged, [this](RecorderState state) {
            if (state == RecorderState::Rewinding)
                Forget();
        });
    }
    game->StartCrashHandlingProcess(CrashContext::EndAreaCrash, waitTimeBeforeGameEnd,
                                    isWater ? FailureCause::InWater : FailureCause::LeftArea);
}
}
