#pragma once

#include "engine/object/Component.h"

#include <memory>

namespace engine
{
class ConfigurableJoint;
class RigidBody;
class Template;
}

namespace Trevalo
{
/// A rope between two boats, of two straight halves.
class TowingRope : public engine::Component
{
public:
    // The rope's bones. The first two look along it, and are as long as their half.
    engine::Handle<engine::SceneObject> frontJNT;
    engine::Handle<engine::SceneObject> centerJNT;
    engine::Handle<engine::SceneObject> backJNT;

    static void Describe(engine::Fields<TowingRope>& fields);

    void UpdateJoints(const engine::SceneObject& anchor, const engine::SceneObject& targetAnchor) const;
};

/// Tows another boat. Meanwhile, its own boat's motor is limited to half its power, and can't go astern.
class BoatTowing : public engine::Component
{
public:
    float smoothSpeed = 1;   ///< how quickly the coupling slides to the other boat's bow, per second
    float leastDistance = 0; ///< metres from here to the other boat's bow, so that it doesn't run into a braking boat
    std::shared_ptr<engine::Template> rope;
    std::vector<engine::Handle<engine::SceneObject>> ropeConnectors; ///< each gets a rope

    static void Describe(engine::Fields<BoatTowing>& fields);

    bool IsConnected() const { return isConnected; }
    /// Does nothing while another boat is in tow.
    void ConnectBoat(engine::RigidBody& target, engine::Handle<engine::SceneObject> toAnchor);
    void Disconnect();

protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    engine::Routine SmoothConnection();

    engine::Handle<engine::ConfigurableJoint> joint;
    engine::Handle<engine::SceneObject> targetAnchor;
    std::vector<engine::Handle<TowingRope>> ropes; ///< made for the first boat
    bool isConnected = false;
};
}
