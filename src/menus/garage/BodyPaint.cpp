/*
 * Recolours a model whose paint is stored in its vertex colours. SeparatePaint goes through the
 * renderers, and MovePaint splits the triangles in shades of the paint off into a submesh of their
 * own. These submeshes share one copied material, whose colour BodyPaint then sets.
 */
#include "BodyPaint.h"

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"

#include <algorithm>
#include <optional>

using namespace engine;

namespace Trevalo
{
namespace
{
constexpr const char* painted = "gloss"; // the material of bodywork

/// Brightness relative to the paint; none if the colour isn't a shade of it.
std::optional<float> ShadeOf(const Color& color, const Color& paint)
{
    // For a paint of (0.8, 0.2, 0), the colour (0.4, 0.1, 0) has shade 0.5 and no deviation, so it
    // matches. (0.4, 0.4, 0) is off by 0.3 in green, above the limit of 0.05, and doesn't. The
    // 0.01 prevents a division by zero for black paint.
    const float shade = std::max({color.r, color.g, color.b}) / std::max({paint.r, paint.g, paint.b, 0.01f});
    const Color off = color - paint * shade;
    const bool isPaint = std::max({std::abs(off.r), std::abs(off.g), std::abs(off.b)}) < 0.1f * shade;
    return isPaint && shade > 0.35f ? std::optional(shade) : std::nullopt;
}

/// Shows a model in another colour than it was built in, for boats of other people.
class BodyPaint : public Component
{
public:
    Color builtIn;
    Color paint;

    static void Describe(Fields<BodyPaint>& fields) { fields.Add<&BodyPaint::builtIn, &BodyPaint::paint>(); }

protected:
    void OnCreate() override
    {
        if (const std::shared_ptr<Material> bodywork = SeparatePaint(Object(), builtIn))
            bodywork->SetColor(paint);
    }
};

const Registered<BodyPaint> registered;

/// Moves the painted triangles to a new submesh at the end. False if there are none.
bool MovePaint(Mesh& mesh, std::size_t submesh, const Color& paint)
{
    const std::vector<Color> colors = mesh.Colors();
    const Mesh::Indices all = mesh.Triangles(submesh);
    Mesh::Indices rest, moved;
    for (std::size_t i = 0; i + 2 < all.size(); i += 3)
    {
        const auto corners = std::span(all).subspan(i, 3);
        const bool isPaint = std::ranges::all_of(corners, [&](std::uint32_t corner) { return ShadeOf(colors[corner], paint).has_value(); });
        Mesh::Indices& to = isPaint ? moved : rest;
        to.insert(to.end(), corners.begin(), corners.end());
    }
    if (moved.empty())
        return false;
    std::vector<Color> shades = colors;
    // Reads from the unchanged colours, because triangles can share a vertex: its colour may
    // already be replaced when it comes up again.
    for (const std::uint32_t corner : moved)
        shades[corner] = (Color{} * *ShadeOf(colors[corner], paint)).WithAlpha(1);
    mesh.SetColors(shades);
    mesh.SetTriangles(rest, submesh);
    // The count is the index after the last submesh, so this appends one. The old submesh stays
    // even if it is now empty, which keeps the indices in step with the materials.
    mesh.SetTriangles(moved, mesh.SubmeshCount());
    return true;
}
}

std::shared_ptr<Material> SeparatePaint(SceneObject& model, const Color& paint)
{
    std::shared_ptr<Material> material;
    for (const Handle<MeshRenderer>& part : model.FindAllBelow<MeshRenderer>(Including::Inactive))
    {
        std::vector<std::shared_ptr<Material>> materials = part->SharedMaterials();
        // An added material belongs to an added submesh by position, which works only if both
        // counts are equal beforehand.
        if (!part->SharedMesh() || part->SharedMesh()->PackedColors().empty() || materials.size() != part->SharedMesh()->SubmeshCount())
            continue;
        // Fixed before the loop, since the list grows and the added entries must not be searched.
        const std::size_t submeshes = materials.size();
        for (std::size_t i = 0; i < submeshes; ++i)
        {
            // MovePaint comes last because it changes the mesh.
            if (!materials[i] || materials[i]->name != painted || !MovePaint(part->Mesh(), i, paint))
                continue;
            // Copied at the first match and then reused, so one SetColor recolours all parts.
            // Without a match the result is null.
            if (!material)
                material = materials[i]->Copy();
            materials.push_back(material);
        }
        if (materials.size() > submeshes)
            part->SetSharedMaterials(std::move(materials));
    }
    return material;
}
}
