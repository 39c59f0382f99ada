#pragma once

#include "Pose.h"
#include "engine/object/Component.h"

class btGeneric6DofSpring2Constraint;

namespace engine
{
class Body;
class RigidBody;

/// Holds the body of its own object to another one, or to a place in the world.
class Joint : public Component
{
public:
    ~Joint() override;

    static void Describe(Fields<Joint>& fields);

    /// None: the world. The joint ends with the body that it was connected to.
    const Handle<RigidBody>& ConnectedBody() const { return connected; }
    /// The two keep the angle that they have now.
    void SetConnectedBody(Handle<RigidBody> value);
    /// Off: the two pass through each other.
    bool LetsCollide() const { return collide; }
    void SetLetsCollide(bool value);

protected:
    Joint();
    void OnEnable() override;
    void OnDisable() override;
    /// A derived class calls it when something has changed that Configure or the anchors tell.
    void Change() { changed = true; }

    virtual void Configure(btGeneric6DofSpring2Constraint& constraint) const = 0;
    /// Where the joint sits in the own object, and how its axes are turned.
    virtual Pose OwnPlace() const { return {}; }
    /// In the connected object; where the own anchor is now, unless told otherwise.
    virtual Vector3 OtherAnchor(const Vector3& now) const { return now; }

private:
    friend class Body;
    friend class Solver;
    void Settle();
    void Release();
    void Place();

    Handle<RigidBody> connected;
    std::unique_ptr<btGeneric6DofSpring2Constraint> constraint;
    Body* own = nullptr; ///< while there is a constraint; so is the next
    Body* other = nullptr;
    unsigned ownFrame = 0;
    unsigned otherFrame = 0;
    Pose inOwn;
    Pose inOther; ///< in the world, where there is no other
    bool toWorld = true;
    bool collide = false;
    bool changed = false;
};
}
