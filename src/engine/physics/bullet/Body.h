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

/// A rigid body that takes part: what the solver moves, and how its object shows it.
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
    Pose pose; ///< the true one, of the object

    Vector3 oldVelocity;   ///< before the solver ran
    int depth = 0;         ///< how many objects stand above its own
    LayerMask layers = 0;  ///< of its solid colliders
    LayerMask touched = 0; ///< the layers that these touch

    /// What the solver knows of a touch while the body takes no part in its steps.
    struct ContactAtRest
    {
        int otherUid;
        btCollisionAlgorithm* algorithm;
    };
    std::vector<ContactAtRest> contactsAtRest;
    int stillSteps = 0; ///< since it fell asleep
    bool rests = false; ///< left out of the steps, as Resting says

    void Add(Fixture& fixture);
    void Remove(Fixture& fixture);
    /// The collider that a contact point of the solver's names by its number.
    Fixture* Part(int index) const;
    /// The one of loose triangles that is there.
    Fixture* PartAt(const Vector3& point) const;

    // What code changes. It takes effect in Settle.
    void OnMoved() override;
    void MarkReshaped();
    void MarkRearranged(); ///< a collider stands elsewhere in it
    void TakeCodePose();
    void Settle();

    void UpdateMass();
    void UpdateKind(); ///< kinematic or free, with gravity or not
    void UpdateCenter();
    const Vector3& Center() const { return center; }
    const Vector3& Inertia() const { return inertia; }
    const Quaternion& Principal() const { return principal; }
    /// From the solver's axes, which are those of the inertia about the centre of mass, to the object's.
    Pose Frame() const { return {center, principal}; }
    unsigned FrameVersion() const { return frameVersion; }
    Vector3 VelocityAt(const Vector3& point) const;

    void Wake();
    void BeginStep();
    void EndStep();
    void ShowTrue() { Show(pose); }
    void ShowBetween(float part); ///< of the way from the last step but one to the last

private:
    struct Piece
    {
        Fixture* fixture;
        ShapePtr shape; ///< lives as long as the solver may look at it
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
    Pose before;  ///< after the last step but one
    Pose shown;   ///< what the object was last told
    Pose written; ///< what the object's transform gave back when it was last written or read here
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
