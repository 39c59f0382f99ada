/*
 * Checks that renderers share a Material until one asks for its own, and that a Material keeps its
 * values when its shader changes.
 */
#include "engine/TestWorld.h"
#include "engine/render/MeshRenderer.h"

#include <gtest/gtest.h>

namespace engine
{
TEST(Material, IsSharedUntilARendererWantsItsOwn)
{
    TestWorld world;
    const auto paint = std::make_shared<Material>("Standard", Color{1, 0, 0});
    const Handle<MeshRenderer> first = world.New<MeshRenderer>(), second = world.New<MeshRenderer>();
    first->SetSharedMaterial(paint);
    second->SetSharedMaterial(paint);
    paint->SetColor({0, 1, 0, 1.5f});
    EXPECT_EQ(second->SharedMaterial()->Color(), (Color{0, 1, 0, 1.5f}));

    // Material() gives the renderer a copy at the first call and the same copy later, so paint and
    // the second renderer stay as they were. SharedMaterial() then returns that copy.
    first->Material().SetColor({0, 0, 1});
    first->Material().SetFloat("_Glossiness", 0.5f); // changes the same copy
    EXPECT_EQ(first->SharedMaterial()->Color(), (Color{0, 0, 1}));
    EXPECT_EQ(second->SharedMaterial(), paint);
    EXPECT_EQ(paint->Float("_Glossiness"), 0);
}

TEST(Material, KeepsValuesThroughAChangeOfShader)
{
    Material material("Standard");
    EXPECT_FALSE(material.HasProperty("_ClipRect"));
    material.SetFloat("_Cutoff", 0.3f);
    EXPECT_EQ(material.RenderQueue(), 2000);
    material.SetFloat("_Mode", float(SurfaceMode::Cutout));
    // The queue follows the mode while the shader stays the same; below, the sprite shader brings
    // its own.
    EXPECT_EQ(material.RenderQueue(), 2450);
    material.SetShader(*Shader::Find("2D/Sprite"));
    EXPECT_EQ(material.RenderQueue(), 3000);
    EXPECT_TRUE(material.HasProperty("_ClipRect"));
    material.SetShader(*Shader::Find("Standard"));
    // Set before the detour through the sprite shader, the value must still be there.
    EXPECT_EQ(material.Float("_Cutoff"), 0.3f);
    EXPECT_EQ(Shader::Find("No Such Shader"), nullptr);
}
}
