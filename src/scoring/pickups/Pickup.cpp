/*
 * Lets the player's vehicle take things by touching them, and counts the coins among them. A touch
 * marks the pickup as taken, starts its animation or hides it, and then runs OnPickedUp from the
 * most derived class down to Pickup, so a coin is counted first, then its state is reported, and
 * PickedUpEvent comes last. The coin manager holds the coins until a game event or the pause menu
 * books them into the store. A rewind goes through SetTaken instead, which undoes or repeats these
 * steps without the animation.
 */
#include "Pickup.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/data/Guid.h"
#include "engine/physics/Collider.h"
#include "mission/GameManager.h"
#include "scoring/DisplayItemCount.h"
#include "scoring/StoreManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "vehicles/PlayersVehicle.h"

using namespace engine;
using Trevalo::Scoring::StoreManager;

namespace Trevalo
{
namespace
{
const Registered<Pickup, PersistentPickup, PersistentCoin, PickupManager, PickupAnimationController> registered;
}

// A pickup

void Pickup::Describe(Fields<Pickup>& fields) { fields.Add<&Pickup::pickupAnimController>(); }

void Pickup::OnCreate()
{
    LevelElement::OnCreate();
    if (!pickupAnimController)
        pickupAnimController = FindBelow<PickupAnimationController>();
    // With a controller, the object stays active while the clip plays and is hidden only when the
    // controller reports the end.
    if (pickupAnimController)
        On(pickupAnimController->PickupAnimationFinished, [this] { Object().SetActive(false); });
}

void Pickup::OnStart()
{
    // Without a PickupManager in the scene the pickup still works; just the scene-wide PickupEvent
    // is missing.
    if (const Handle<PickupManager> manager = PickupManager::Instance())
        manager->RegisterClient(*this);
}

/// Once, however many colliders the vehicle has.
void Pickup::OnTriggerEnter(Collider& other)
{
    if (isTaken || !IsPlayersVehicle(other))
        return;
    // Set before any event is raised, so handlers already see IsTaken() as true.
    isTaken = true;
    Changed.Raise();
    if (pickupAnimController)
        pickupAnimController->Play();
    else
        Object().SetActive(false);
    OnPickedUp();
}

void Pickup::SetTaken(bool value)
{
    isTaken = value;
    Changed.Raise();
    Object().SetActive(!value);
    // Rest also stops a Finish that is still waiting; otherwise it would hide the pickup that was
    // just given back.
    if (!value && pickupAnimController)
        pickupAnimController->Rest();
}

const std::string& PersistentPickup::ElementGUID()
{
    // Made on first use and then kept, so later calls return the same id. From then on HasGUID()
    // is true as well.
    if (elementGUID.empty())
        elementGUID = NewGuid();
    return elementGUID;
}

void PersistentPickup::ExchangeParameters(Levels::ParameterExchange& exchange) { exchange.Optional("GUID", elementGUID); }

void PersistentPickup::SetObjectState(const Any& state)
{
    // A state that holds no bool, such as the empty one sent when a pickup is given back, changes
    // nothing.
    if (const bool* isThere = state.As<bool>())
        Object().SetActive(*isThere);
}

void PersistentPickup::OnStart()
{
    Levels::PersistentLevelStateManager& states = Levels::PersistentLevelStateManager::Instance();
    states.RegisterClient(*this);
    // Only a state that holds true connects the pickup to the PickupManager. With false, or with
    // no bool at all, PickupEvent isn't raised for it.
    const Any state = states.GetObjectState(ElementGUID());
    if (const bool* isThere = state.As<bool>(); isThere && *isThere)
        Pickup::OnStart();
}

void PersistentPickup::SetTaken(bool value)
{
    Pickup::SetTaken(value);
    // Giving back reports an empty state rather than true.
    StateChanged.Raise(*this, value ? Any(false) : Any());
}

void PersistentPickup::OnPickedUp()
{
    StateChanged.Raise(*this, false);
    Pickup::OnPickedUp();
}

void PersistentCoin::Describe(Fields<PersistentCoin>& fields) { fields.Base<Pickup>().Add<&PersistentCoin::value>(); }

void PersistentCoin::OnStart()
{
    PersistentPickup::OnStart();
    // Done whatever the stored state is, unlike the registration with the PickupManager, so that
    // the manager hears of each coin that is taken or given back.
    PickupCoinManager::Instance().RegisterClient(*this);
}

void PersistentCoin::SetTaken(bool value)
{
    // The base goes first, so that IsTaken() is up to date when the manager hears the event. The
    // value is counted on every call, even if the coin was already in that state, so call this
    // only for a real change.
    PersistentPickup::SetTaken(value);
    booking = PickupCoinManager::Instance().Bookings();
    (value ? CollectedEvent : GivenBackEvent).Raise(*this);
}

// A coin taken at booking 2 can be given back while Bookings() is still 2. Once the pause menu has
// booked, it is 3, the numbers differ, and the value is in the purse.
bool PersistentCoin::IsTakenForGood() const { return IsTaken() && booking != PickupCoinManager::Instance().Bookings(); }

void PersistentCoin::OnPickedUp()
{
    booking = PickupCoinManager::Instance().Bookings();
    CollectedEvent.Raise(*this);
    PersistentPickup::OnPickedUp();
}

// Managers

Handle<PickupManager> PickupManager::Instance() { return World::Current().Find<PickupManager>(); }

void PickupManager::RegisterClient(Pickup& pickup)
{
    On(pickup.PickedUpEvent, [this](Pickup& taken) { PickupEvent.Raise(taken); });
}

PickupCoinManager& PickupCoinManager::Instance() { return World::Current().Get<PickupCoinManager>(); }

PickupCoinManager::PickupCoinManager()
{
    GameManager::InstanceInit.Add(this, &PickupCoinManager::ListenToGame);
    // A game may appear before or after this manager: later ones are caught by the event, one that
    // is already there by the check below.
    if (GameManager::Instance())
        ListenToGame();
    MenuManager::Instance().MenuOpened.AddOwned(Life(), [this](MenuWindow& menu) {
        // Found by the name of the menu's object, so renaming that object would end the booking on
        // pause.
        if (menu.Object().Name() == "PauseMenu")
            Book();
    });
}

void PickupCoinManager::ListenToGame()
{
    GameManager& game = *GameManager::Instance();
    for (Event<>* end : {&game.LevelPreload, &game.LevelLoaded, &game.EndGameAnimationStarted, &game.GameFinished, &game.GameRestart})
        end->Add(this, &PickupCoinManager::Book);
    // In later steps of a mission `found` goes on growing, while Book has already emptied the
    // other count.
    game.LevelLoaded.AddOwned(Life(), [this, &game] {
        if (game.CurrentLevelSettings == game.MainLevelSetting) // the mission's first step
            found = 0;
    });
}

void PickupCoinManager::RegisterClient(PersistentCoin& coin)
{
    coin.CollectedEvent.AddOwned(Life(), [this](PersistentCoin& taken) { Count(taken.value); });
    coin.GivenBackEvent.AddOwned(Life(), [this](PersistentCoin& lying) { Count(-lying.value); });
}

void PickupCoinManager::Count(int more)
{
    // Changed before SetCollected raises the event, because the HUD reads it from there. Coins
    // worth 1 and 5 make both counts 6; after a booking the unbooked count is 0 and `found` is
    // still 6.
    found += more;
    SetCollected(CurrentlyCollectedCoinsCount + more);
}

void PickupCoinManager::SetCollected(int value)
{
    CurrentlyCollectedCoinsCount = value;
    CoinCountChangedEvent.Raise();
}

void PickupCoinManager::Book()
{
    // Rises even if there is nothing to pay in. Several of the events can follow each other at the
    // end of a run; the first pays the coins in, and the next ones find 0.
    ++bookings;
    if (CurrentlyCollectedCoinsCount > 0)
        StoreManager::Instance().AddCurrency(CurrentlyCollectedCoinsCount);
    SetCollected(0);
}

// Animation

void PickupAnimationController::Describe(Fields<PickupAnimationController>& fields)
{
    fields.Add<&PickupAnimationController::idleClipName, &PickupAnimationController::pickupClipName>();
}

void PickupAnimationController::OnStart() { Rest(); }

void PickupAnimationController::Rest()
{
    // Ends a waiting Finish, so that PickupAnimationFinished isn't raised for an animation that
    // was broken off.
    StopRoutines();
    if (const Handle<ClipPlayer> player = FindBelow<ClipPlayer>())
        player->Play(idleClipName);
}

void PickupAnimationController::Play()
{
    const Handle<ClipPlayer> player = FindBelow<ClipPlayer>();
    if (player && player->Play(pickupClipName))
    {
        StartRoutine(Finish());
        return;
    }
    // Without a player or a playable clip there is nothing to wait for, so the object is hidden
    // and the end reported at once.
    Object().SetActive(false);
    PickupAnimationFinished.Raise();
}

Routine PickupAnimationController::Finish()
{
    // Also ends when the player is gone, since the wait would otherwise never finish.
    co_await Until([player = FindBelow<ClipPlayer>()] { return !player || !player->IsPlaying(); });
    PickupAnimationFinished.Raise();
}

namespace
{
/// Shows the run's coins on the HUD.
class CollectedCoinsDisplay : public Component
{
public:
    Handle<DisplayItemCount> displayCount; ///< if unset, the first one below this object

    static void Describe(Fields<CollectedCoinsDisplay>& fields) { fields.Add<&CollectedCoinsDisplay::displayCount>(); }

protected:
    void OnStart() override
    {
        if (!displayCount)
            displayCount = FindBelow<DisplayItemCount>();
        On(PickupCoinManager::Instance().CoinCountChangedEvent, [this] { Refresh(); });
        // The manager sets its mission count back to 0 on this event without raising
        // CoinCountChangedEvent.
        On(GameManager::Instance()->LevelLoaded, [this] { Refresh(); });
        Refresh();
    }

private:
    void Refresh()
    {
        // The mission's count, not the unbooked one, so that the display doesn't drop to 0 when
        // the game is paused.
        const int coins = PickupCoinManager::Instance().FoundInMission();
        displayCount->SetCount(coins); // before it becomes visible, or it would count up from 0 to the first coin
        Object().SetActive(coins > 0);
    }
};
const Registered<CollectedCoinsDisplay> coinsDisplay;
}
}
