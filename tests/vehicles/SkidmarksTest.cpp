/*
 * Lays skid marks one by one and checks them by the area of the triangles that are drawn. Each
 * mark names the one before it by the index that the last call returned, and -1 begins a new
 * strip.
 */
#include "vehicles/Skidmarks.h"

#include "engine/TestWorld.h"
#include "vehicles/SkidmarksPage.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

namespace
{
struct SkidmarksTest : testing::Test
{
    int Slide(float z, int last, float x = 0) { return marks->AddSkidMark({x, 0, z}, Vector3::Up(), 0.5f, last); }
    /// Total area of the visible marks in square metres.
    float Area()
    {
        // A frame must pass first, so that the meshes hold the marks added since the last one.
        world.Frame();
        float area = 0;
        for (const Handle<SkidmarksPage>& page : marks->FindAllBelow<SkidmarksPage>())
        {
            const Mesh::Indices& corners = page->Marks().Triangles();
            const std::vector<Vector3>& at = page->Marks().Vertices();
            for (std::size_t i = 0; i < corners.size(); i += 3)
                area += Length(Cross(at[corners[i + 1]] - at[corners[i]], at[corners[i + 2]] - at[corners[i]])) / 2;
        }
        return area;
    }

    TestWorld world;
    Handle<Skidmarks> marks = world.New<Skidmarks>();
};
}

TEST_F(SkidmarksTest, AStripShowsFromItsSecondStretchOn)
{
    marks->markWidth = 0.2f;
    EXPECT_EQ(marks->AddSkidMark({}, Vector3::Up(), -0.1f, -1), -1);
    int last = Slide(0, -1);
    EXPECT_EQ(Slide(0.05f, last), last) << "too close";
    last = Slide(1, last);
    EXPECT_EQ(Area(), 0);
    last = Slide(2, last);
    // Three marks make two stretches of 1 m, and the first isn't drawn: 1 * 0.2 = 0.2.
    EXPECT_NEAR(Area(), 0.2f, 1e-5f);
    Slide(3, Slide(2.5f, -1)); // a separate strip
    EXPECT_NEAR(Area(), 0.2f, 1e-5f);
}

TEST_F(SkidmarksTest, TheOldestMarksMakeRoom)
{
    marks->markWidth = 1;
    int left = -1, right = -1;
    for (int z = 0; z < 100; ++z)
        left = Slide(float(z), left);
    EXPECT_NEAR(Area(), 98, 0.01f);
    for (int z = 0; z < 974; ++z)
        right = Slide(float(z), right, 5);
    // A strip of n kept marks shows n - 2 metres. Of 100 + 974 marks the newest 1024 stay, so the
    // left strip keeps 50 and shows 48.
    EXPECT_NEAR(Area(), 48 + 972, 0.01f) << "the 50 oldest sections are gone, and the next one has lost its start";
    for (int z = 974; z < 1100; ++z)
        right = Slide(float(z), right, 5);
    EXPECT_NEAR(Area(), 1022, 0.01f);
    Slide(100, left); // the mark to continue from is already gone
    EXPECT_NEAR(Area(), 1021, 0.01f);
}

TEST_F(SkidmarksTest, WhoTurnsBackTimeSeesTheMarksOfThen)
{
    marks->markWidth = 1;
    int last = -1;
    for (int z = 0; z < 1500; ++z)
        last = Slide(float(z), last);
    const int then = marks->Count();
    const float area = Area();
    // The wider marks overwrite the visible ones several times over, so any that remained after
    // the return would change the area.
    marks->markWidth = 3;
    for (int z = 1500; z < 7500; ++z) // 30 seconds on a quad in the sand
        last = Slide(float(z), last);
    marks->SetCount(then);
    EXPECT_FLOAT_EQ(Area(), area);
}
