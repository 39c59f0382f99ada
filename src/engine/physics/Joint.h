#pragma once

#include "Pose.h"
#include "engine/object/Component.h"

class btGeneric6DofSpring2Constraint;

namespace engine
{
class Body;
class RigidBody;

/// Attaches the rigid body on its object to another body, or to a point in the world.
class Joint : public Component
{
public:
    ~Joint() override;

    static void Describe(Fields<Joint>& fields);

    /// Empty: the world. The joint lets go when its connected body is destroyed.
    const Handle<RigidBody>& ConnectedBody() const { return connected; }
    /// Joint angles count from the bodies' current relative rotation.
    void SetConnectedBody(Handle<RigidBody> value);
    /// When false, the two bodies pass through each other.
    bool LetsCollide() const { return collide; }
    void SetLetsCollide(bool value);

protected:
    Joint();
    void OnEnable() override;
    void OnDisable() override;
    /// Derived classes call this when their anchors or the values that Configure uses have changed.
    void Change() { changed = true; }

    virtual void Configure(btGeneric6DofSpring2Constraint& constraint) const = 0;
    /// The joint's anchor and axes, local to this object.
    virtual Pose OwnPlace() const { return {}; }
    /// The anchor local to the connected object. `now` is where this object's anchor currently lies there.
    virtual Vector3 OtherAnchor(const Vector3& now) const { return now; }

private:
    friend class Body;
    friend class Solver;
    void Settle();
    void Release();

    Handle<RigidBody> connected;
    std::unique_ptr<btGeneric6DofSpring2Constraint> constraint;
    Body* own = nullptr; ///< like `other`, only valid while there is a constraint
    Body* other = nullptr;
    unsigned ownFrame = 0;
    unsigned otherFrame = 0;
    Pose inOwn;
    Pose inOther; ///< in the world if there is no other body
    bool toWorld = true;
    bool collide = false;
    bool changed = false;
};
}
