/*
 * Checks loaded models and skinned meshes. One test puts a car into a world and looks at its axes
 * and the winding of its triangles, one feeds damaged data to the reader, and one moves a bone and
 * follows the vertices.
 */
#include "engine/render/Model.h"
#include "engine/TestWorld.h"
#include "engine/data/File.h"
#include "engine/data/ResourceStore.h"
#include "engine/object/Tree.h"
#include "engine/render/Mesh.h"
#include "engine/render/SkinnedMeshRenderer.h"

#include <gtest/gtest.h>

namespace engine
{
TEST(Model, StandsWithItsFrontAheadAndItsTrianglesOutwards)
{
    TestWorld world;
    const std::shared_ptr<Model> model = Resources().Load<Model>("models/classic");
    ASSERT_TRUE(model);
    Tree tree;
    model->AddTo(tree, "car");
    // Find looks in the world, so the tree has to enter it first.
    tree.Enter(world);
    const Vector3 wheel = world.Find("wheel_front_left")->Position();
    EXPECT_GT(wheel.z, 1);
    EXPECT_LT(wheel.x, -0.5f);

    // Nearly all normals must point to the side from which their triangle is clockwise.
    const std::shared_ptr<Mesh> body = world.Find("body")->FindBelow<Renderer>()->DrawnMesh();
    int outwards = 0, all = 0;
    const Mesh::Indices& corners = body->Triangles();
    for (std::size_t i = 0; i < corners.size(); i += 3, ++all)
    {
        const Vector3 a = body->Vertices()[corners[i]], b = body->Vertices()[corners[i + 1]], c = body->Vertices()[corners[i + 2]];
        // The cross product points to the side from which a, b, c run clockwise. The normal of the
        // first corner stands for the whole triangle.
        outwards += Dot(Cross(b - a, c - a), body->Normals()[corners[i]]) > 0;
    }
    // Strictly greater, so a mesh without triangles fails too.
    EXPECT_GT(outwards, all * 9 / 10);
}

TEST(Model, IsNoneWhenItsFileIsBroken)
{
    EXPECT_FALSE(Model::Read({}));
    std::vector<std::byte> junk(200, std::byte('x'));
    EXPECT_FALSE(Model::Read(junk));

    const std::string good = *ReadText(ContentFolderPath() + "/models/markers/frame_side.glb");
    // Changes the first place where the text is found; if there is none, replace throws. The texts
    // used here are equally long, so the sizes and offsets in the file still fit.
    const auto with = [&](std::string_view from, std::string_view to) {
        std::string changed = good;
        changed.replace(changed.find(from), from.size(), to);
        return Model::Read(std::as_bytes(std::span(changed)));
    };
    // Replaced by itself, the file must load. This shows that the failures below come from the
    // changed number alone.
    EXPECT_TRUE(with("5126", "5126"));
    for (const char* kind : {"5120", "5124", "5130", "9999"})
        EXPECT_FALSE(with("5126", kind)) << kind;
}

TEST(SkinnedMesh, FollowsItsBones)
{
    TestWorld world;
    const Handle<SkinnedMeshRenderer> skin = world.New<SkinnedMeshRenderer>("skin");
    skin->mesh = std::make_shared<Mesh>();
    skin->mesh->SetVertices(std::array<Vector3, 2>{{{0, 0, 0}, {0, 2, 0}}});
    skin->mesh->SetWeights(std::array<BoneWeights, 2>{{{{0}, {1}}, {{0, 1}, {0.5f, 0.5f}}}});
    // A bind pose undoes the bone's place at binding: the head was at y = 1, hence -1.
    skin->mesh->SetBindPoses(std::array<Matrix4, 2>{{{}, Matrix4::Pose({0, -1, 0}, {})}});
    skin->bones = {world.NewObject("hip"), world.NewObject("head")};
    skin->bones[1]->SetPosition({0, 1, 0}); // as in the bind pose
    EXPECT_EQ(skin->DrawnMesh()->Vertices(), skin->mesh->Vertices());
    skin->bones[1]->SetPosition({4, 1, 0});
    // The hip leaves the vertex at {0, 2, 0} and the head takes it to {4, 2, 0}; with half the
    // weight each, it lands at x = 2.
    EXPECT_EQ(skin->DrawnMesh()->Vertices()[1], (Vector3{2, 2, 0}));
    EXPECT_EQ(skin->WorldBounds().Max().x, 2);
}
}
