/*
 * Deforms a mesh on the CPU so that it follows its bones. DrawnMesh asks IsPosed whether the mesh
 * or a bone has changed; if so, it computes the vertices in world space and writes them into a
 * private copy, leaving the shared mesh untouched.
 */
#include "SkinnedMeshRenderer.h"

#include "Mesh.h"

namespace engine
{
namespace
{
const Registered<SkinnedMeshRenderer> registered;

Matrix4 Blend(const BoneWeights& w, const std::vector<Matrix4>& poses)
{
    Matrix4 sum{{Vector4{}, Vector4{}, Vector4{}, Vector4{}}};
    // Bones that don't exist are left out, and the remaining weights are not scaled up.
    for (int i = 0; i < 4; ++i)
        if (w.weights[i] > 0 && w.bones[i] < poses.size())
            for (int c = 0; c < 4; ++c)
                sum.columns[c] = sum.columns[c] + poses[w.bones[i]].columns[c] * w.weights[i];
    return sum;
}
}

void SkinnedMeshRenderer::Describe(Fields<SkinnedMeshRenderer>& fields)
{
    fields.Base<Renderer>().Add<&SkinnedMeshRenderer::mesh, &SkinnedMeshRenderer::bones>();
}

// Needs a mesh. A false result has already stored the new versions, so the caller must rebuild at
// once.
bool SkinnedMeshRenderer::IsPosed() const
{
    std::vector<unsigned> now{mesh->Version()};
    for (const Handle<SceneObject>& bone : bones)
        now.push_back(bone ? bone->PoseVersion() : 0);
    if (posed && now == poseVersions)
        return true;
    poseVersions = std::move(now);
    return false;
}

std::shared_ptr<Mesh> SkinnedMeshRenderer::DrawnMesh() const
{
    if (!mesh || IsPosed())
        return mesh ? posed : nullptr;

    std::vector<Matrix4> poses;
    for (std::size_t i = 0; i < bones.size(); ++i)
    {
        const Matrix4 bone = bones[i] ? bones[i]->LocalToWorld() : Object().LocalToWorld();
        // The bind pose applies first and takes a point from the mesh into the bone's space.
        poses.push_back(i < mesh->BindPoses().size() ? bone * mesh->BindPoses()[i] : bone);
    }
    std::vector<Vector3> vertices = mesh->Vertices();
    std::vector<Vector3> normals = mesh->Normals();
    for (std::size_t i = 0; i < vertices.size(); ++i)
    {
        const Matrix4 pose = i < mesh->Weights().size() ? Blend(mesh->Weights()[i], poses) : Object().LocalToWorld();
        vertices[i] = pose.Point(vertices[i]);
        if (i < normals.size())
            normals[i] = Normalized(pose.Direction(normals[i]));
    }
    if (!posed)
        posed = mesh->Copy();
    posed->SetVertices(vertices);
    posed->SetNormals(normals);
    return posed;
}
}
