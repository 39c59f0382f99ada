/*
 * Keeps a mesh that is built on demand. Setters mark it as stale through Change, and DrawnMesh
 * then has the derived class fill a fresh Quads, writes that to the same mesh and applies the
 * scale.
 */
#include "SpritePlane.h"

#include "Quads.h"
#include "engine/render/Mesh.h"

namespace engine
{
void Describe(Names<Anchor>& names)
{
    // In the order of the enum, since the index is cast to an Anchor.
    static constexpr const char* all[] = {"LowerLeft",   "LowerCenter", "LowerRight",  "MiddleLeft", "MiddleCenter",
                                          "MiddleRight", "UpperLeft",   "UpperCenter", "UpperRight"};
    for (int i = 0; i < 9; ++i)
        names.Add(all[i], Anchor(i));
}

void SpritePlane::Describe(Fields<SpritePlane>& fields)
{
    fields.Add("color", &SpritePlane::Color, &SpritePlane::SetColor)
        .Add("anchor", &SpritePlane::Anchor, &SpritePlane::SetAnchor)
        .Add("scale", &SpritePlane::Scale, &SpritePlane::SetScale);
}

std::shared_ptr<Mesh> SpritePlane::DrawnMesh() const
{
    if (!mesh)
        mesh = std::make_shared<Mesh>();
    if (stale)
    {
        // Cleared before Build, so that a change made during Build leads to another rebuild.
        stale = false;
        Quads quads;
        const_cast<SpritePlane*>(this)->Build(quads);
        quads.WriteTo(*mesh);
        if (!(scale == Vector2{1, 1}))
        {
            std::vector<Vector3> vertices = mesh->Vertices();
            // Scales about the object's position, so the anchor stays in place: a centred width of
            // 4 at scale 2 goes from −4 to 4.
            for (Vector3& vertex : vertices)
                vertex = engine::Scale(vertex, {scale.x, scale.y, 1});
            mesh->SetVertices(vertices);
        }
    }
    return mesh;
}

Rect SpritePlane::LocalRect() const
{
    // DrawnMesh is virtual, so a derived class can refresh the mesh here as well.
    const Bounds bounds = DrawnMesh()->LocalBounds();
    return {bounds.Min().x, bounds.Min().y, bounds.Size().x, bounds.Size().y};
}
}
