/*
 * Declares a walking character and a camera that watches a target. The character finds its helpers
 * at start, while the camera's target is a public field that may stay empty.
 */
#pragma once

#include "engine/object/Component.h"

namespace engine
{
class CharacterMover;
class ClipPlayer;
}

namespace Trevalo
{
class DynamicDpad;

/// A character that walks where the finger, or the keys, point.
class SideScrollerController : public engine::Component
{
public:
    // Units a second, as the step is multiplied by the frame time.
    float movementSpeed = 10;
    // Share of the remaining turn a second, not degrees.
    float turnSpeed = 10;

    static void Describe(engine::Fields<SideScrollerController>& fields);

    void PlayAnimation(const std::string& name);

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnGui() override;

private:
    engine::Handle<DynamicDpad> dpad;
    engine::Handle<engine::CharacterMover> controller;
    engine::Handle<engine::ClipPlayer> animation;
    // State of the previous update; it starts as false to match the idle clip that OnStart()
    // plays.
    bool isMoving = false;
};

/// Watches from one side.
class SideScrollerCamera : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> target;
    float distance = 10;
    float height = 10;

    static void Describe(engine::Fields<SideScrollerCamera>& fields);
    void UpdateCamera();

protected:
    void OnStart() override { UpdateCamera(); }
    void OnLateUpdate() override { UpdateCamera(); }
};
}
