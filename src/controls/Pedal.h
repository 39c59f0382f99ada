#pragma once

#include "engine/math/Vector2.h"
#include "vehicles/driver/InputControll.h"

namespace engine
{
class SpritePlane;
}

namespace Trevalo
{
class ObserverCollider;

/// Gives 1 while it is held. Its picture sinks in real time, so also while the game is paused.
class Pedal : public InputControll
{
public:
    engine::Handle<ObserverCollider> collider; ///< its own
    float animationScale = 0.7f;               ///< height of the picture when pressed, as a share
    float increaseSpeed = 2;                   ///< fraction of the remaining way, per second

    static void Describe(engine::Fields<Pedal>& fields);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnDisable() override { Release(); }
    void OnUpdate() override;

private:
    void Release();

    engine::Handle<engine::SpritePlane> model;
    engine::Vector2 startScale{1, 1};
    float targetValue = 0;
    float animationValue = 0; ///< how deep the picture is, 0 to 1
    float lastTime = 0;
};
}
