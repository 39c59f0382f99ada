/*
 * Checks that MergeMeshes joins the parts below an object into one mesh on that object, with one
 * list of triangles per material.
 */
#include "engine/render/MergeMeshes.h"
#include "engine/TestWorld.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"

#include <gtest/gtest.h>

#include <array>

namespace engine
{
TEST(MergeMeshes, KeepsPlacesAndMaterials)
{
    TestWorld world;
    const auto triangle = std::make_shared<Mesh>();
    triangle->SetVertices(std::array<Vector3, 3>{{{0, 0, 0}, {0, 1, 0}, {1, 0, 0}}});
    triangle->SetTriangles(std::array<std::uint32_t, 3>{0, 1, 2});
    // Both are made alike, so only their identity tells them apart.
    const auto paint = std::make_shared<Material>(), glass = std::make_shared<Material>();
    const Handle<SceneObject> car = world.NewObject("car");
    car->SetPosition({5, 0, 0});
    std::vector<Handle<MeshRenderer>> parts;
    for (const auto& [x, material] : {std::pair{0.0f, paint}, {2.0f, glass}, {4.0f, paint}})
    {
        parts.push_back(world.NewObject("part", car)->Add<MeshRenderer>());
        parts.back()->Object().SetLocalPosition({x, 0, 0});
        parts.back()->SetSharedMesh(triangle);
        parts.back()->SetSharedMaterial(material);
    }
    parts.back()->Object().SetLocalScale({-1, 1, 1}); // mirrored, but must face the same side
    MergeMeshes(*car);
    const Handle<MeshRenderer> whole = car->Get<MeshRenderer>();
    EXPECT_EQ(whole->SharedMaterials(), (std::vector{paint, glass}));
    // Vertices follow in the order of the parts, three each, so the third part has 6 to 8.
    // Mirroring turns its triangle round, and swapping the last two corners turns it back. The
    // glass between them goes into the second list.
    EXPECT_EQ(whole->SharedMesh()->Triangles(0), (Mesh::Indices{0, 1, 2, 6, 8, 7}));
    EXPECT_EQ(whole->SharedMesh()->Triangles(1), (Mesh::Indices{3, 4, 5}));
    // The car is at 5 and the third part at 4, and mirrored it extends to the left: 9, not 10.
    EXPECT_EQ(whole->WorldBounds().Max(), (Vector3{9, 1, 0}));
    // Otherwise they would be drawn a second time along with the merged mesh.
    for (const Handle<MeshRenderer>& part : parts)
        EXPECT_FALSE(part->IsEnabled());
}
}
