/*
 * Swaps a pedestrian's separate body parts for one of three fused meshes, standing or in mid-step,
 * when the camera is far away. OnStart collects the parts and builds the meshes, which are kept
 * with the World for each figure template and shared by the walkers that use it. OnLateUpdate then
 * decides between near and far, switches the parts and the animator when that changes, and picks
 * the mesh for the current step.
 */
#include "PedestrianBehaviour.h"
#include "engine/animation/Animator.h"
#include "engine/math/Matrix4.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Template.h"

#include <array>
#include <map>

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
enum Step
{
    Stands,
    Left,
    Right,
    Steps,
};
using Figures = std::array<std::shared_ptr<Mesh>, Steps>;

/// Body, arms and legs in one mesh, as they are in this step.
std::shared_ptr<Mesh> InOnePiece(const std::vector<Handle<MeshRenderer>>& parts, const Matrix4& toFigure, Step step)
{
    std::vector<Vector3> vertices, normals;
    std::vector<Color> colors;
    Mesh::Indices corners;
    for (const Handle<MeshRenderer>& part : parts)
    {
        const std::string& name = part->Object().Name();
        const bool isLimb = name.starts_with("leg_") || name.starts_with("arm_"), isAhead = name == "leg_left" || name == "arm_right";
        // The left leg and right arm swing together, against the other pair. In Left, leg_left
        // gets -24 degrees and leg_right 24; in Right the signs change over.
        const float swing = !isLimb || step == Stands ? 0 : isAhead == (step == Left) ? -24.0f : 24.0f;
        // Read from right to left: the part turns about its own origin, goes to world space, then
        // to the figure's space. A limb's origin therefore has to lie at its joint.
        const Matrix4 pose = toFigure * part->Object().LocalToWorld() * Matrix4::Pose({}, Quaternion::Euler({swing, 0, 0}));
        const Mesh& mesh = *part->SharedMesh();
        // Must run before this part's vertices are added: after a first part of 8 vertices, corner
        // 0 of the second becomes 8.
        for (const std::uint32_t corner : mesh.Triangles())
            corners.push_back(std::uint32_t(vertices.size()) + corner);
        for (const Vector3& vertex : mesh.Vertices())
            vertices.push_back(pose.Point(vertex));
        for (const Vector3& normal : mesh.Normals())
            normals.push_back(pose.Direction(normal));
        // A part needs one colour for each vertex, or the colours of the parts after it would
        // shift.
        const std::vector<Color> own = mesh.Colors();
        colors.insert(colors.end(), own.begin(), own.end());
    }
    const auto made = std::make_shared<Mesh>();
    made->SetVertices(vertices);
    made->SetNormals(normals);
    made->SetColors(colors);
    made->SetTriangles(corners);
    return made;
}

/// Draws a distant pedestrian as a single mesh that changes its step, instead of five animated ones, so that a crowded street costs little.
class FarWalker : public Component
{
public:
    float distance = 24;              ///< metres from the camera
    std::shared_ptr<Template> figure; ///< the same person in few triangles

    static void Describe(Fields<FarWalker>& fields) { fields.Add<&FarWalker::distance, &FarWalker::figure>(); }

protected:
    void OnStart() override
    {
        walker = FindAbove<PedestrianBehaviour>();
        animator = walker->Get<Animator>();
        // Without abs a negative sum could make fmod negative, which counts as below 0.5 and would
        // hold the left step.
        begin = std::abs(Position().x + Position().z);
        whole = Get<MeshRenderer>();
        parts = walker->FindAllBelow<MeshRenderer>(Including::Inactive);
        // Renderers that are disabled now are left out, since OnLateUpdate would otherwise switch
        // them on when the camera comes near.
        std::erase_if(parts,
                      [this](const Handle<MeshRenderer>& each) { return each == whole || !each->SharedMesh() || !each->IsEnabled(); });
        // One material has to serve the whole figure, so at least one part must remain.
        whole->SetSharedMaterial(parts.front()->SharedMaterial());
        Figures& shared = World::Current().Get<std::map<const Template*, Figures>>()[figure.get()];
        SceneObject& model = *figure->tree.Roots().front();
        for (int step = 0; step < Steps; ++step)
            if (!shared[std::size_t(step)])
                shared[std::size_t(step)] =
                    InOnePiece(model.FindAllBelow<MeshRenderer>(Including::Inactive), Inverse(model.LocalToWorld()), Step(step));
        figures = shared;
    }
    void OnLateUpdate() override
    {
        const Handle<Camera> camera = Camera::Main();
        const bool isFar = camera && !walker->Lies() && SquaredLength(camera->Position() - Position()) > distance * distance;
        if (std::exchange(wasFar, isFar) != isFar)
        {
            // A lying pedestrian's animator stays off, because the ragdoll moves the body then.
            animator->SetEnabled(!isFar && !walker->Lies());
            for (const Handle<MeshRenderer>& part : parts)
                part->SetEnabled(!isFar);
        }
        // Each step lasts half a second: at 12.3 s with an offset of 7.3 the remainder is 0.6, so
        // Right.
        const Step step = walker->Velocity < 0.1f ? Stands : std::fmod(GameTime().Now() + begin, 1.0f) < 0.5f ? Left : Right;
        const std::shared_ptr<Mesh>& now = isFar ? figures[step] : nothing;
        if (whole->SharedMesh() != now)
            whole->SetSharedMesh(now);
    }

private:
    Handle<PedestrianBehaviour> walker;
    Handle<Animator> animator;
    Handle<MeshRenderer> whole;
    std::vector<Handle<MeshRenderer>> parts;
    Figures figures;
    // A member, so that the choice in OnLateUpdate can bind a reference without copying a pointer.
    const std::shared_ptr<Mesh> nothing;
    float begin = 0; ///< offset in seconds, so that people don't walk in step
    bool wasFar = false;
};

const Registered<FarWalker> registered;
}
}
