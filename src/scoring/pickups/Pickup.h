#pragma once

#include "levels/PersistentLevelState.h"
#include "mission/level/LevelElement.h"

namespace Trevalo
{
class PickupAnimationController;

/// Something on the way that the player takes by driving into it.
class Pickup : public Levels::LevelElement
{
public:
    engine::Handle<PickupAnimationController> pickupAnimController; ///< else the first one below it; may be missing
    engine::Event<Pickup&> PickedUpEvent;

    static void Describe(engine::Fields<Pickup>& fields);

    bool IsTaken() const { return isTaken; }
    virtual void SetTaken(bool value);                    ///< at once, for whoever turns back time
    virtual bool IsTakenForGood() const { return false; } ///< also when time is turned back

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    virtual void OnPickedUp() { PickedUpEvent.Raise(*this); }

private:
    bool isTaken = false;
};

/// One that stays away once it was taken, in later runs too.
class PersistentPickup : public Pickup, public Levels::IPersistentLevelObject
{
public:
    const std::string& ElementGUID() override;
    bool HasGUID() const { return !elementGUID.empty(); } ///< from its file
    /// False: it was taken.
    void SetObjectState(const engine::Any& state) override;
    void SetTaken(bool value) override;

protected:
    void OnStart() override;
    void OnPickedUp() override;
    void ExchangeParameters(Levels::ParameterExchange& exchange) override;

private:
    std::string elementGUID;
};

/// Coins that lie beside the way.
class PersistentCoin : public PersistentPickup
{
public:
    int value = 1;
    engine::Event<PersistentCoin&> CollectedEvent;
    engine::Event<PersistentCoin&> GivenBackEvent; ///< time was turned back

    static void Describe(engine::Fields<PersistentCoin>& fields);

    void SetTaken(bool value) override;
    bool IsTakenForGood() const override; ///< it is in the purse

protected:
    void OnStart() override;
    void OnPickedUp() override;

private:
    int booking = 0; ///< that it waited for when it was taken
};

/// Hears of every pickup that is taken in its scene.
class PickupManager : public engine::Component
{
public:
    engine::Event<Pickup&> PickupEvent;

    static engine::Handle<PickupManager> Instance();
    void RegisterClient(Pickup& pickup);
};

/// The coins of the run. They go into the player's purse when it ends, is restarted or paused, or another level loads.
class PickupCoinManager : public engine::Living
{
public:
    engine::Event<> CoinCountChangedEvent;

    PickupCoinManager();
    static PickupCoinManager& Instance();

    int FoundInMission() const { return found; } ///< with those that are in the purse already
    int Bookings() const { return bookings; }
    void RegisterClient(PersistentCoin& coin);

private:
    void ListenToGame();
    void Book();
    void Count(int more);
    void SetCollected(int value);

    int CurrentlyCollectedCoinsCount = 0; ///< not in the purse yet
    int found = 0;
    int bookings = 0; ///< so far
};

/// Lets a pickup turn where it stands, and fly off when it is taken.
class PickupAnimationController : public engine::Component
{
public:
    std::string idleClipName;
    std::string pickupClipName;
    engine::Event<> PickupAnimationFinished;

    static void Describe(engine::Fields<PickupAnimationController>& fields);

    void Rest(); ///< as long as it isn't taken
    void Play();

protected:
    void OnStart() override;

private:
    engine::Routine Finish();
};
}
