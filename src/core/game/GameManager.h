#pragma once

#include "engine/math/Bounds.h"
#include "engine/object/Component.h"
#include "engine/object/World.h"

#include <vector>

namespace Trevalo
{
class Trailer;
class Vehicle;

/// Runs a mission. So far: the player's vehicle, and the events that the parts of a level wait for.
class GameManager : public engine::Component
{
public:
    static inline engine::Event<> InstanceInit; ///< a game scene has its manager

    engine::Event<> VehicleLoaded;
    engine::Event<> LevelLoaded;
    engine::Event<> GameStarted; ///< the first throttle or brake input
    engine::Event<> GameFinished; ///< the result shows
    engine::Event<> GameRestart;

    engine::Handle<Trevalo::Vehicle> vehicle;
    std::vector<engine::Handle<Trailer>> trailers; ///< in towing order
    engine::Bounds totalBounds; ///< of the vehicle and its trailers, in the vehicle's own axes

    bool IsGameStarted() const { return isGameStarted; }
    void StartGame()
    {
        isGameStarted = true;
        GameStarted.Raise();
    }
    bool IsPaused() const { return GameTime().Scale() == 0; }

    /// None outside the game scene.
    static engine::Handle<GameManager> Instance() { return engine::World::Current().Find<GameManager>(); }

protected:
    void OnCreate() override { InstanceInit.Raise(); }

private:
    bool isGameStarted = false;
};
}
