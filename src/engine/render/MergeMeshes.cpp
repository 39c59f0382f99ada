/*
 * Draws many meshes as one by moving their vertices into the space of a common object. Merged
 * collects the vertex data of the parts in parallel lists, which have to stay equally long, and
 * one list of triangles for each distinct material. MergeMeshes picks the renderers that qualify,
 * adds each in its pose, switches it off and gives the object a single renderer for the result.
 * Poses are taken once, so a part that moves later no longer shows it.
 */
#include "MergeMeshes.h"

#include "Mesh.h"
#include "MeshRenderer.h"

#include <algorithm>

namespace engine
{
namespace
{
/// Fills up vertex data that a mesh lacks with the value that it is drawn with.
template <class T>
void Append(std::vector<T>& all, const std::vector<T>& some, std::size_t count, const T& otherwise)
{
    all.insert(all.end(), some.begin(), some.end());
    // With 10 values so far and a mesh of 4 vertices without any, the list grows to 14.
    all.resize(all.size() + count - some.size(), otherwise);
}

struct Merged
{
    std::vector<Vector3> vertices, normals;
    std::vector<Color> colors;
    std::vector<Vector2> uv, uv2;
    std::vector<Mesh::Indices> triangles; ///< one list for each of the materials
    std::vector<std::shared_ptr<Material>> materials;
    std::vector<std::uint32_t> parts;

    void Add(const Mesh& mesh, const std::vector<std::shared_ptr<Material>>& own, const Matrix4& pose)
    {
        const std::size_t first = vertices.size(), count = mesh.Vertices().size();
        parts.push_back(std::uint32_t(first));
        for (const Vector3& vertex : mesh.Vertices())
            vertices.push_back(pose.Point(vertex));
        // The inverse transpose suits any scale. A mirrored mesh also needs its triangles turned over.
        const Matrix4 turn = Transposed(Inverse(pose));
        const Vector3 x = pose.Direction(Vector3::Right()), y = pose.Direction(Vector3::Up()), z = pose.Direction(Vector3::Forward());
        // The three turned axes show it: a scale of −1 along x makes x point left, so Cross(x, y)
        // points against z and the product is negative.
        const bool isMirrored = Dot(Cross(x, y), z) < 0;
        for (const Vector3& normal : mesh.Normals())
            normals.push_back(Normalized(turn.Direction(normal)));
        normals.resize(vertices.size(), Vector3::Up());
        Append(colors, mesh.Colors(), count, Color{1, 1, 1, 1});
        Append(uv, mesh.Uv(), count, Vector2{});
        Append(uv2, mesh.Uv2(), count, Vector2{});
        for (std::size_t i = 0; i < mesh.SubmeshCount(); ++i)
        {
            // Submeshes beyond the last material use the last one: with two materials, a third
            // submesh takes the second. CanMerge has made sure that there is at least one.
            Mesh::Indices& corners = triangles[IndexOf(own[std::min(i, own.size() - 1)])];
            // The list may already hold triangles of earlier parts, which mustn't be turned over
            // again.
            const std::size_t begin = corners.size();
            for (const std::uint32_t corner : mesh.Triangles(i))
                corners.push_back(std::uint32_t(first) + corner);
            if (isMirrored)
                for (std::size_t corner = begin; corner + 2 < corners.size(); corner += 3)
                    std::swap(corners[corner + 1], corners[corner + 2]);
        }
    }

private:
    // Compares pointers, not values. Both lists grow together, so an index fits either.
    std::size_t IndexOf(const std::shared_ptr<Material>& material)
    {
        const auto found = std::ranges::find(materials, material);
        const auto index = std::size_t(found - materials.begin());
        if (found == materials.end())
        {
            materials.push_back(material);
            triangles.emplace_back();
        }
        return index;
    }
};

/// Renderers with values of their own or without shadows are drawn separately.
bool CanMerge(const MeshRenderer& renderer)
{
    const std::shared_ptr<Mesh> mesh = renderer.SharedMesh();
    return renderer.IsEnabled() && mesh && mesh->Weights().empty() && !renderer.SharedMaterials().empty() &&
           renderer.perDraw.All().empty() && renderer.castsShadows && renderer.receivesShadows;
}
}

void MergeMeshes(SceneObject& object)
{
    std::vector<Handle<MeshRenderer>> parts = object.FindAllBelow<MeshRenderer>();
    std::erase_if(parts, [](const auto& part) { return !CanMerge(*part); });
    if (parts.size() < 2)
        return;
    // Takes world space to the object's own, so that the merged mesh follows the object.
    const Matrix4 toObject = Inverse(object.LocalToWorld());
    Merged merged;
    for (const Handle<MeshRenderer>& part : parts)
    {
        merged.Add(*part->SharedMesh(), part->SharedMaterials(), toObject * part->Object().LocalToWorld());
        // Otherwise the part would be drawn twice. CanMerge also keeps it out of a later merge.
        part->SetEnabled(false);
    }
    const auto mesh = std::make_shared<Mesh>();
    mesh->name = object.Name();
    mesh->SetVertices(merged.vertices);
    mesh->SetNormals(merged.normals);
    mesh->SetColors(merged.colors);
    mesh->SetUv(merged.uv);
    mesh->SetUv2(merged.uv2);
    for (std::size_t i = 0; i < merged.triangles.size(); ++i)
        mesh->SetTriangles(merged.triangles[i], i);
    mesh->SetParts(merged.parts);
    const Handle<MeshRenderer> whole = object.Add<MeshRenderer>();
    whole->SetSharedMesh(mesh);
    whole->SetSharedMaterials(std::move(merged.materials));
}
}
