#pragma once

#include "levels/PersistentLevelState.h"
#include "mission/level/LevelElement.h"

namespace Trevalo
{
class PickupAnimationController;

/// Something that the player takes by driving into it.
class Pickup : public Levels::LevelElement
{
public:
    engine::Handle<PickupAnimationController> pickupAnimController; ///< if unset, the first one below this object; may be missing
    engine::Event<Pickup&> PickedUpEvent;

    static void Describe(engine::Fields<Pickup>& fields);

    bool IsTaken() const { return isTaken; }
    virtual void SetTaken(bool value);                    ///< for the rewind: without the animation
    virtual bool IsTakenForGood() const { return false; } ///< true if a rewind doesn't give it back

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    virtual void OnPickedUp() { PickedUpEvent.Raise(*this); }

private:
    bool isTaken = false;
};

/// A pickup that stays away once it was taken, in later runs too.
class PersistentPickup : public Pickup, public Levels::IPersistentLevelObject
{
public:
    const std::string& ElementGUID() override;
    bool HasGUID() const { return !elementGUID.empty(); } ///< whether the level's file has one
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
    engine::Event<PersistentCoin&> GivenBackEvent; ///< by a rewind

    static void Describe(engine::Fields<PersistentCoin>& fields);

    void SetTaken(bool value) override;
    bool IsTakenForGood() const override; ///< once its value is in the player's purse

protected:
    void OnStart() override;
    void OnPickedUp() override;

private:
    int booking = 0; ///< PickupCoinManager::Bookings() when it was taken; a later booking has put it into the purse
};

/// Raises an event for every pickup that is taken in its scene.
class PickupManager : public engine::Component
{
public:
    engine::Event<Pickup&> PickupEvent;

    static engine::Handle<PickupManager> Instance();
    void RegisterClient(Pickup& pickup);
};

/// Counts the coins found in a run. They go into the player's purse when the run ends, restarts or pauses, or another level loads.
class PickupCoinManager : public engine::Living
{
public:
    engine::Event<> CoinCountChangedEvent;

    PickupCoinManager();
    static PickupCoinManager& Instance();

    int FoundInMission() const { return found; } ///< including those already in the purse
    int Bookings() const { return bookings; }
    void RegisterClient(PersistentCoin& coin);

private:
    void ListenToGame();
    void Book();
    void Count(int more);
    void SetCollected(int value);

    int CurrentlyCollectedCoinsCount = 0; ///< not in the purse yet
    int found = 0;
    int bookings = 0; ///< times that coins were put into the purse
};

/// Plays a pickup's idle animation, and another one when it is taken.
class PickupAnimationController : public engine::Component
{
public:
    std::string idleClipName;
    std::string pickupClipName;
    engine::Event<> PickupAnimationFinished;

    static void Describe(engine::Fields<PickupAnimationController>& fields);

    void Rest(); ///< plays the idle animation
    void Play();

protected:
    void OnStart() override;

private:
    engine::Routine Finish();
};
}
