#pragma once

#include "Shape.h"
#include "engine/object/Transform.h"
#include "engine/scene/Layers.h"

#include <vector>

class btCollisionAlgorithm;
class btCollisionObject;
class btCompoundShape;
class btRigidBody;

namespace engine
{
class Fixture;
class RigidBody;
class Solver;

/// The solver's side of an enabled RigidBody. Writes the simulated pose to its object.
class Body final : public PoseWatcher
{
public:
    Body(RigidBody& owner, Solver& solver);
    ~Body();

    /// Null for scenery.
    static Body* Of(const btCollisionObject& object);

    RigidBody& owner;
    Solver& solver;
    std::unique_ptr<btRigidBody> solid;
    std::vector<Fixture*> fixtures;
    Pose pose; ///< of the object, as simulated, not interpolated

    Vector3 oldVelocity;   ///< before the solver ran
    int depth = 0;         ///< number of parents above its object
    LayerMask layers = 0;  ///< of its solid colliders
    LayerMask touched = 0; ///< the layers that these collide with

    /// A cached contact of a body at rest, from which the solver continues when the body wakes.
    struct ContactAtRest
    {
        int otherUid;
        btCollisionAlgorithm* algorithm;
    };
    std::vector<ContactAtRest> contactsAtRest;
    int stillSteps = 0; ///< since it fell asleep
    bool rests = false; ///< left out of physics steps, see Resting

    void Add(Fixture& fixture);
    void Remove(Fixture& fixture);
    /// The collider of the child shape that a contact point names by its index.
    Fixture* Part(int index) const;
    /// The triangle mesh collider at a point, for contacts that only name a triangle.
    Fixture* PartAt(const Vector3& point) const;

    // Changes by game code. They take effect in Settle.
    void OnMoved() override;
    void MarkReshaped();
    void MarkRearranged(); ///< a collider has moved within the body
    void TakeCodePose();
    void Settle();

    void UpdateMass();
    void UpdateKind(); ///< kinematic or free, with gravity or not
    void UpdateCenter();
    const Vector3& Center() const { return center; }
    const Vector3& Inertia() const { return inertia; }
    const Quaternion& Principal() const { return principal; }
    /// Transforms from the solver's frame (centre of mass and principal axes) to the object's.
    Pose Frame() const { return {center, principal}; }
    unsigned FrameVersion() const { return frameVersion; }
    Vector3 VelocityAt(const Vector3& point) const;

    void Wake();
    void BeginStep();
    void EndStep();
    void ShowTrue() { Show(pose); }
    void ShowBetween(float part); ///< interpolates between the last two steps

private:
    struct Piece
    {
        Fixture* fixture;
        ShapePtr shape; ///< keeps the shape alive while the solver uses it
        Pose place;
    };

    void Note();
    void UpdateDepth();
    void Rebuild();
    void PlacePieces();
    void PlaceSolid();
    void Show(const Pose& next);
    void Weigh();

    std::unique_ptr<btCompoundShape> compound;
    std::vector<Piece> pieces;
    Pose before;  ///< before the last step
    Pose shown;   ///< last pose that was written to the object
    Pose written; ///< pose read back from the object then: if it differs now, code has moved it
    Solid weight;
    Vector3 center;
    Vector3 inertia{1, 1, 1};
    Quaternion principal;
    unsigned frameVersion = 0;
    bool noted = false;
    bool moved = false;
    bool reshaped = true;
    bool rearranged = false;
};
}
