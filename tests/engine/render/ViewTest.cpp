/*
 * Draws real frames into a window of 320 × 180 and checks the pixels that come out. Most tests set
 * up cameras, lights and meshes in a world, run a frame and read the view's kept picture. To find
 * the pixel of a place, they project it with the camera that sees it. Colours are compared by
 * which channel leads or by clear differences in brightness, so that lighting and quality levels
 * may shift them a little.
 */
#include "engine/render/View.h"
#include "ParkedStreet.h"
#include "engine/TestDisplay.h"
#include "engine/TestWorld.h"
#include "engine/data/ResourceStore.h"
#include "engine/gui/Gui.h"
#include "engine/object/Tree.h"
#include "engine/render/Camera.h"
#include "engine/render/Environment.h"
#include "engine/render/Light.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Model.h"
#include "engine/render/Quality.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/render/Window.h"
#include "engine/scene/SceneManager.h"

#include <gtest/gtest.h>

namespace engine
{
namespace
{
// The corners run so that the front faces -z, towards a camera that looks along +z without being
// turned.
std::shared_ptr<Mesh> Square(float half)
{
    auto mesh = std::make_shared<Mesh>();
    mesh->SetVertices(std::array<Vector3, 4>{{{-half, -half, 0}, {-half, half, 0}, {half, half, 0}, {half, -half, 0}}});
    mesh->SetUv(std::array<Vector2, 4>{{{0, 0}, {0, 1}, {1, 1}, {1, 0}}});
    mesh->SetTriangles(std::array<std::uint32_t, 6>{0, 1, 2, 0, 2, 3});
    mesh->RecalculateNormals();
    return mesh;
}

/// The dominant colour of a pixel: 'r', 'g', 'b', or '-' for none.
char Main(const Texture& picture, int x, int y)
{
    const Color c = *picture.Pixel(x, y);
    // A channel leads only if it exceeds both others by more than 0.2, so grey, white and black
    // all give '-'.
    const auto leads = [](float a, float b, float c) { return a > b + 0.2f && a > c + 0.2f; };
    return leads(c.r, c.g, c.b) ? 'r' : leads(c.g, c.r, c.b) ? 'g' : leads(c.b, c.r, c.g) ? 'b' : '-';
}

class ViewTest : public testing::Test
{
protected:
    ViewTest()
    {
        view.Open(window);
        view.KeepPictures();
    }

    // Members are built in this order and destroyed in reverse: the window opens while the display
    // exists, and the world with its view goes before both.
    TestDisplay display;
    Window window{"test", 320, 180};
    TestWorld world;
    Gui& gui = world.Get<Gui>(); // created before the view, which draws its commands
    View& view = world.Get<View>();
};
}

/// Happens to the menu's camera in the list of missions, soon after a mission whose mirrors were destroyed.
TEST(View, OneCameraGoesOnAloneWhenAnothersTextureIsGone)
{
    const TestDisplay display;
    Window window{"test", 320, 180};
    TestWorld world;
    View& view = world.Get<View>();
    view.Open(window);
    const Handle<Camera> menu = world.New<Camera>("menu"), mirror = world.New<Camera>("mirror"), map = world.New<Camera>("map");
    menu->orthographic = true;
    menu->clear = Camera::Clear::SolidColor;
    mirror->target = std::make_shared<Texture>(64, 64);
    map->target = std::make_shared<Texture>(32, 32);
    world.Frame();
    mirror->Object().Destroy();
    // This camera stops too, but its texture stays: one target vanishes while another merely
    // rests.
    map->SetEnabled(false);
    for (int frame = 0; frame < 300; ++frame) // its remains are freed only now and then
        world.Frame();
    // The colour changes only after the mirror is gone, so red in the middle proves that the
    // menu's camera still draws.
    menu->background = {1, 0, 0};
    view.KeepPictures();
    world.Frame();
    EXPECT_EQ(Main(*view.Picture(), 160, 90), 'r');
}

TEST_F(ViewTest, ShowsWhatTheCamerasSee)
{
    // Fog would mix its own colour into squares 10 units away.
    Environment::Current().fog = false;
    world.New<Light>("sun"); // shines ahead

    const Handle<Camera> space = world.New<Camera>("space"), mirror = world.New<Camera>("mirror"), hud = world.New<Camera>("hud");
    space->clear = Camera::Clear::SolidColor;
    // The layers are a bit mask: 1 shows layer 0, where the squares ahead are, and 2 shows layer
    // 1, where the HUD is.
    space->layers = 1;
    const auto add = [&](const char* name, const Vector3& position, float half, const Color& color, int layer) {
        const Handle<MeshRenderer> renderer = world.New<MeshRenderer>(name);
        renderer->SetSharedMesh(Square(half));
        renderer->SetSharedMaterial(std::make_shared<Material>(layer ? "2D/Sprite" : "Standard", color));
        renderer->Object().SetPosition(position);
        renderer->Object().SetLayer(layer);
        return renderer;
    };
    // Ahead: red left, green right and above it. The mirror's texture hangs on the HUD, on the right.
    add("red", {-2, 0, 10}, 1, {1, 0, 0}, 0);
    add("green", {2, 2, 10}, 1, {0, 1, 0}, 0);
    // Stands right behind the red square, so it would turn that pixel blue if the nearer one did
    // not cover it.
    add("hidden", {-2, 0, 11}, 1, {0, 0, 1}, 0);
    mirror->target = std::make_shared<Texture>(64, 64);
    mirror->clear = Camera::Clear::SolidColor;
    mirror->layers = 1;
    // Negating x swaps left and right, but also turns round the order of each triangle's corners.
    // Without inverted culling, the front sides would be dropped.
    mirror->SetProjection(mirror->Projection() * Matrix4::Scaling({-1, 1, 1}));
    mirror->invertCulling = true;
    hud->orthographic = true;
    // Half the window's height, so one unit is one pixel and the middle is at (160, 90). The blue
    // square at (-140, -70) thus lies around pixel (20, 20), and the glass at x = 128 covers
    // pixels 256 to 320.
    hud->orthographicSize = 90;
    hud->order = 10;
    // Clears only the depth, so that the picture of the camera drawn before stays visible around
    // the HUD.
    hud->clear = Camera::Clear::Depth;
    hud->layers = 2;
    hud->Object().SetPosition({0, 0, -10});
    add("blue", {-140, -70, 0}, 20, {0, 0, 1}, 1);
    const Handle<MeshRenderer> glass = add("glass", {128, 0, 0}, 32, {1, 1, 1}, 1);
    glass->SetSharedMaterial(std::make_shared<Material>("2D/Sprite"));
    glass->SharedMaterial()->SetTexture(mirror->target);
    Quality::Current().Select(0);
    mirror->SetEnabled(false); // the HUD shows the mirror's texture before its first picture
    world.Frame();
    mirror->SetEnabled(true);

    // Goes up through the levels and then down again, because leaving a level must work as well as
    // entering it.
    for (const int level : {0, 1, 2, 3, 4, 5, 3, 0})
    {
        Quality::Current().Select(level);
        world.Frame();
        const Texture& picture = *view.Picture();
        struct Case
        {
            const char* what;
            Vector3 place;
            char color;
        };
        for (const Case& c : {Case{"red", {-2, 0, 10}, 'r'}, Case{"green", {2, 2, 10}, 'g'}, Case{"nothing", {2, -2, 10}, '-'}})
        {
            const Vector3 pixel = space->WorldToScreen(c.place);
            EXPECT_EQ(Main(picture, int(pixel.x), int(pixel.y)), c.color) << c.what << " in level " << level;
            // In the mirror, 64 pixels wide around (288, 90), left and right are swapped.
            const Vector3 seen = mirror->WorldToViewport(c.place);
            EXPECT_EQ(Main(picture, int(256 + seen.x * 64), int(58 + seen.y * 64)), c.color) << c.what << " mirrored in level " << level;
            // Makes sure that the projection itself is mirrored: red, at x = -2, has to appear in
            // the right half.
            EXPECT_EQ(seen.x > 0.5f, c.place.x < 0);
        }
        EXPECT_EQ(Main(picture, 20, 20), 'b') << "HUD in level " << level;
    }
}

TEST_F(ViewTest, FillsTheScreenAndGoesBackToItsSize)
{
    struct Case
    {
        int width, height;
        bool isFull;
        Vector2 size;
    };
    // In full screen the size is that of the display, whatever was asked for; back in a window,
    // the requested size counts again.
    for (const Case& c : {Case{400, 300, false, {400, 300}}, {500, 300, true, {1280, 720}}, {500, 300, false, {500, 300}}})
    {
        view.Resize(c.width, c.height, c.isFull);
        world.Frame();
        EXPECT_EQ(Screen::Current().Size(), c.size);
    }
}

TEST_F(ViewTest, OneTreeFadesAndWhatStandsInItsCrownStays)
{
    const Handle<Camera> camera = world.New<Camera>();
    camera->clear = Camera::Clear::SolidColor;
    camera->Object().SetPosition({0, 4, 0});
    const std::shared_ptr<Mesh> crowns = std::make_shared<Mesh>();
    // Three separate triangles, each with its tip at height 5: around x = -2, x = 2 and x = -4.5.
    crowns->SetVertices(std::array<Vector3, 9>{
        {{-3, 3, 10}, {-2, 5, 10}, {-1, 3, 10}, {1, 3, 10}, {2, 5, 10}, {3, 3, 10}, {-5, 3, 10}, {-4.5f, 5, 10}, {-4, 3, 10}}});
    // Two trees and an awning. In trees, the alpha tells on which side of the trunk a corner lies: west or east.
    const Color awning{0, 0.8f, 0}, east = awning.WithAlpha(254 / 255.0f), west = awning.WithAlpha(246 / 255.0f);
    crowns->SetColors(std::array<Color, 9>{west, west, east, west, west, east, awning, awning, awning});
    crowns->SetTriangles(std::array<std::uint32_t, 9>{0, 1, 2, 3, 4, 5, 6, 7, 8});
    crowns->RecalculateNormals();
    const Handle<MeshRenderer> trees = world.New<MeshRenderer>();
    trees->SetSharedMesh(crowns);
    trees->SetSharedMaterial(std::make_shared<Material>("Standard"));

    const auto colors = [&] {
        world.Frame();
        std::string seen;
        // One point inside each triangle, at height 4, so the letters stand for the first tree,
        // the second tree and the awning, in this order.
        for (const float x : {-2.0f, 2.0f, -4.5f})
        {
            const Vector3 pixel = camera->WorldToScreen({x, 4, 10});
            seen += Main(*view.Picture(), int(pixel.x), int(pixel.y));
        }
        return seen;
    };
    EXPECT_EQ(colors(), "ggg");
    // The first two numbers are the x and z of the first tree's middle. The awning hangs close by
    // in the same mesh and must not fade with it.
    Environment::Current().hidingTree = {-2, 10, 1, 1};
    EXPECT_EQ(colors(), "-gg");
    camera->Object().SetPosition({0, 4, 7});
    // The first two numbers are now the camera's own x and z. It stands 3 units before the crowns,
    // and both trees have to give way.
    Environment::Current().treesAtEye = {0, 7, 0, 1};
    EXPECT_EQ(colors().substr(0, 2), "--") << "the other one fills the picture";
}

TEST_F(ViewTest, CarsCastShadows)
{
    Tree tree;
    // The model's objects go into the world under the name "car", by which the test finds and
    // moves them later.
    Resources().Load<Model>("models/classic")->AddTo(tree, "car");
    tree.Enter(world);
    const Handle<MeshRenderer> ground = world.New<MeshRenderer>("ground");
    ground->SetSharedMesh(Square(50));
    ground->SetSharedMaterial(std::make_shared<Material>("Standard", Color{0.5f, 0.5f, 0.5f}));
    // Lays the square flat with its front upwards.
    ground->Object().SetEulerAngles({90, 0, 0});
    // The light falls along +x and down at 45 degrees. The car's shadow therefore covers x = 1.7,
    // while x = 6 stays lit and serves as the measure.
    world.New<Light>("sun")->Object().SetEulerAngles({45, 90, 0}); // from the car's left
    const Handle<Camera> camera = world.New<Camera>("camera");
    camera->Object().SetPosition({12, 12, 0});
    camera->Object().LookAt({0, 0, 0});

    // Reads the picture of the last frame, so a frame has to run after each change. One channel is
    // enough on grey ground.
    const auto brightness = [&](const Vector3& place) {
        const Vector3 pixel = camera->WorldToScreen(place);
        return view.Picture()->Pixel(int(pixel.x), int(pixel.y))->r;
    };
    Quality::Current().Select(4);
    world.Frame();
    EXPECT_LT(brightness({1.7f, 0, 0}), brightness({6, 0, 0}) - 0.15f);

    // The shadow moves with the car; that of a wall stays where it is.
    const Handle<MeshRenderer> wall = world.New<MeshRenderer>("wall");
    wall->SetSharedMesh(Square(1));
    wall->SetSharedMaterial(std::make_shared<Material>("Standard"));
    // The wall is 2 high and stands at x = -1. At 45 degrees its shadow reaches x = 1, so it
    // covers the point at x = 0 that is checked below.
    wall->Object().SetPose({-1, 1, -4}, Quaternion::Euler({0, 90, 0}));
    for (int i = 0; i < 3; ++i)
    {
        world.Find("car")->SetPosition({0, 0, 2.0f * float(i)});
        world.Run(0.1f); // distant shadows are updated only every few frames
        EXPECT_LT(brightness({1.7f, 0, 2.0f * float(i)}), brightness({6, 0, 0}) - 0.15f);
        EXPECT_LT(brightness({0, 0, -4}), brightness({6, 0, 0}) - 0.15f);
    }
    // The car now stands at z = 4, and the place where it started must be lit again.
    EXPECT_NEAR(brightness({1.7f, 0, 0}), brightness({6, 0, 0}), 0.05f);

    Quality::Current().Select(5);
    world.Frame();
    // At level 5 the car casts no shadow: the spot that was dark in the last round is as bright as
    // open ground.
    EXPECT_NEAR(brightness({1.7f, 0, 4}), brightness({6, 0, 0}), 0.05f);
}

TEST_F(ViewTest, CarsLookTheSameWhenEachIsMergedIntoOneMesh)
{
    Trevalo::ParkedStreet street(world);
    Quality::Current().Select(3); // at full resolution
    Texture::Pixels pictures[2];
    for (const bool isMerged : {false, true})
    {
        street.Show(isMerged);
        world.Run(0.1f);
        // The flag is the index: 0 holds the picture with separate parts, 1 the one with merged
        // cars.
        pictures[isMerged] = view.Picture()->Bytes();
    }
    std::size_t different = 0, lit = 0;
    for (std::size_t i = 0; i < pictures[0].size(); i += 4)
    {
        const auto apart = [&](std::size_t at) { return std::abs(pictures[0][at] - pictures[1][at]); };
        // Adds up the differences in red, green and blue, each from 0 to 255; up to 12 in all
        // passes as rounding. Alpha is left out.
        different += apart(i) + apart(i + 1) + apart(i + 2) > 12;
        // Counts pixels whose red differs from that of the first pixel. Two empty pictures would
        // be equal too, and this tells them apart from a real success.
        lit += pictures[1][i] != pictures[1][0];
    }
    // One pixel in a thousand may differ: 57 of the 57600 in a picture of 320 × 180.
    EXPECT_LE(different, pictures[0].size() / 4 / 1000);
    EXPECT_GT(lit, 5000u) << "there is nothing to see";
}

TEST_F(ViewTest, ShowsTheYardWithAllThatIsInIt)
{
    Scenes().Load("yard");
    // With time standing still, the frames differ only by the object that is switched off.
    GameTime().SetScale(0);
    world.Run(0.1f);
    // A copy, because the view draws further pictures while this one is still needed.
    const std::vector<std::uint8_t> before = view.Picture()->Bytes();
    for (const char* name : {"yard", "van", "title", "frame rate"})
    {
        const Handle<SceneObject> object = world.Find(name);
        ASSERT_TRUE(object) << name;
        object->SetActive(false);
        world.Frame();
        const std::vector<std::uint8_t>& without = view.Picture()->Bytes();
        int changed = 0;
        for (std::size_t i = 0; i < without.size(); i += 4)
            changed += std::abs(without[i] - before[i]) > 20;
        EXPECT_GT(changed, 100) << name;
        // Shown again and drawn once, so that the next object is missed from a complete picture.
        object->SetActive(true);
        world.Frame();
    }
    const Texture& picture = *view.Picture();
    // Row 0 is the lowest, so this looks at the middle just below the upper edge.
    const Color sky = *picture.Pixel(picture.Width() / 2, picture.Height() - 5);
    EXPECT_GT(sky.b, 0.6f);
}
}
