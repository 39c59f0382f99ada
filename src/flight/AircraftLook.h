#pragma once

#include "engine/object/Component.h"

namespace engine
{
class ClipPlayer;
}

namespace Trevalo
{
/// The hub of a propeller: blades that turn, and blurred ones in their place as it gets faster.
class Propeller : public engine::Component
{
public:
    bool invert = false;
    engine::Handle<engine::SceneObject> SlowPropeller;
    engine::Handle<engine::SceneObject> FastPropeller1;
    engine::Handle<engine::SceneObject> FastPropeller2;
    engine::Handle<engine::SceneObject> FastPropeller3;

    static void Describe(engine::Fields<Propeller>& fields);

protected:
    void OnLateUpdate() override;
};

/// Wings that beat faster with the throttle.
class WignAnim : public engine::Component
{
public:
    float maxSpeedAnim = 1.2f;
    std::string animName = "wing";

    static void Describe(engine::Fields<WignAnim>& fields);

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    engine::Handle<engine::ClipPlayer> anim;
    float animSpeed = 0.5f;
};

/// White trails behind the wings in hard turns.
class activateTrails : public engine::Component
{
protected:
    void OnUpdate() override;
};
}
