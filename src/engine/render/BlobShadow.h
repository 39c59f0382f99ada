#pragma once

#include "Renderer.h"

namespace engine
{
class RigidBody;

/// A soft dark patch on the ground below, mainly for vehicles: it grounds them even where the sun casts no shadows. Its object's forward
/// axis points down.
class BlobShadow : public Renderer
{
public:
    float width = 2.4f;
    float length = 6.6f; ///< along the object's up axis
    float distance = 10; ///< to the ground, roughly
    float darkness = 0.55f;

    static void Describe(Fields<BlobShadow>& fields);
    std::shared_ptr<engine::Mesh> DrawnMesh() const override;
    Matrix4 DrawnPose() const override { return pose; }

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    std::shared_ptr<engine::Mesh> mesh;
    Handle<RigidBody> body; ///< the body that casts the shadow
    Matrix4 pose;
    bool hasGround = false;
};
}
