/*
 * Checks where layout components put things on a screen of known size, and how they follow when
 * the screen changes. Most tests use plain boxes that have bounds but no picture, so the expected
 * places can be worked out from sizes and margins. The last test feeds an order from the remote
 * configuration to a grid and reads the result from left to right.
 */
#include "engine/scene/SceneReader.h"
#include "engine/scene/Template.h"
#include "engine/sprite/Frame.h"
#include "menus/PlaceOnGrid.h"
#include "publisher/common/RemoteConfig.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/startup/ApplicationInitialization.h"
#include "ui/TestGui.h"
#include "ui/layout/BoundsObject.h"
#include "ui/layout/CorneredElement.h"
#include "ui/layout/Grid.h"
#include "ui/layout/LeastScreenWidth.h"
#include "ui/layout/PlacementManager.h"
#include "ui/layout/ScreenChangeHandler.h"

#include <gtest/gtest.h>

namespace Trevalo
{
namespace
{
// The bounds are set by hand and relative to the object, so the box needs neither a picture nor a
// collider.
engine::Handle<engine::SceneObject> Box(engine::World& world, engine::Vector3 size, engine::Vector3 center = {})
{
    const engine::Handle<BoundsObject> bounds = world.New<BoundsObject>("box");
    bounds->boundsMode = BoundsCalculation::BoundsRelative;
    bounds->boundsSize = size;
    bounds->boundsCenter = center;
    return &bounds->Object();
}
}

TEST(PlacementManager, PlacesAtTheEdges)
{
    TestGui gui; // 200 x 100 units
    struct Case
    {
        ScreenEdgePosition edge;
        bool inside;
        engine::Vector2 place;
    };
    // The screen reaches 100 units to each side and 50 up and down. Top right, inside: 100 - 5 -
    // 10 = 85 and 50 - 2 - 5 = 43. Bottom, outside: -50 - 2 - 5 = -57. An axis that the edge
    // doesn't name keeps its 7, and z stays 3.
    for (const Case& c : {Case{ScreenEdgePosition::TopRight, true, {85, 43}},
                          {ScreenEdgePosition::Bottom, false, {7, -57}},
                          {ScreenEdgePosition::Left, true, {-85, 7}},
                          {ScreenEdgePosition::None, true, {7, 7}}})
    {
        const engine::Handle<engine::SceneObject> box = Box(gui, {20, 10, 0});
        box->SetPosition({7, 7, 3});
        const engine::Vector3 at = PlacementManager::Instance().GetScreenEdgePosition(
            c.edge, box, box->Position(), box->Get<BoundsObject>()->Bounds(), {5, 2}, false, c.inside);
        EXPECT_EQ(at, (engine::Vector3{c.place.x, c.place.y, 3})) << engine::NameOf(c.edge);
    }
    // An off-centre pivot keeps its offset.
    const engine::Handle<engine::SceneObject> box = Box(gui, {20, 10, 0}, {3, 0, 0});
    PlacementManager::Instance().SetScreenEdgePosition(ScreenEdgePosition::Right, box, box->Get<BoundsObject>()->Bounds(), {}, false);
    // The box reaches 13 units to the right of its pivot, 3 for the centre and 10 for half the
    // width, so 100 - 13 = 87.
    EXPECT_EQ(box->Position().x, 87);
}

TEST(CorneredElement, StaysInItsCornerWhenTheWindowGrows)
{
    TestGui gui;
    gui.New<ScreenChangeHandler>();
    const engine::Handle<engine::SceneObject> object = gui.Touchable("element", {0, 0}, {20, 10});
    const engine::Handle<CorneredElement> element = object->Add<CorneredElement>();
    element->screenEdgePosition = ScreenEdgePosition::BottomRight;
    element->placeByCollider = true;
    object->SetActive(true);
    for (const int width : {200, 300})
    {
        // Just the width changes, so one unit stays one pixel. The right edge moves from 100 to
        // 150 and the element, 10 units less, from 90 to 140.
        engine::Screen::Current().width = width;
        gui.Frame();
        EXPECT_EQ(object->Position(), (engine::Vector3{float(width) / 2 - 10, -45, 0}));
    }
}

TEST(LeastScreenWidth, MakesRoomOnNarrowScreens)
{
    TestGui gui;
    gui.New<ScreenChangeHandler>();
    engine::Camera& camera = *PlacementManager::Instance().Cam();
    camera.Object().Add<LeastScreenWidth>();
    // Adding the component raises the size from 50 at once, without a frame. The new screen below
    // has an aspect of 4:3 instead of 2:1, and the camera takes in more height for it after one
    // frame.
    EXPECT_FLOAT_EQ(camera.orthographicSize, 60);
    engine::Screen::Current() = {1024, 768};
    gui.Frame();
    EXPECT_FLOAT_EQ(camera.orthographicSize, 69.75f);
}

TEST(StretchToScreen, FitsWhatItsSettingNames)
{
    TestGui gui; // 200 x 100 units
    const engine::Template panel{engine::SceneReader("panel").Read(R"({"name": "panel",
        "StretchBorderToScreen": {"boxCollider": "panel/border", "margin": [5, 2]},
        "StretchBoxColliderToScreen": {"boxCollider": "panel/border", "axisY": false},
        "children": [{"name": "border", "Frame": {}, "HitBox": {"size": [1, 7, 1]}}]})")};
    const engine::Handle<engine::SceneObject> border = panel.Copy()->FindChild("border");
    gui.Frame();
    // The margin counts on both sides: 200 - 2 * 5 = 190 and 100 - 2 * 2 = 96 units. The frame's
    // own measure is ten to a unit.
    EXPECT_EQ(border->Get<engine::Frame>()->Width(), 1900);
    EXPECT_EQ(border->Get<engine::Frame>()->Height(), 960);
    // The hit box has no margin and takes the full width. Its height stays 7 because axisY is off,
    // and its depth becomes 0.
    EXPECT_EQ(border->Get<engine::HitBox>()->size, (engine::Vector3{200, 7, 0}));
}

TEST(Grid, FillsRowByRow)
{
    TestGui gui;
    const engine::Handle<Grid> grid = gui.New<Grid>("grid");
    EXPECT_EQ(grid->GridCapacity(), 0);
    grid->elementMargin = {10, 10};
    grid->SetGridCellSize(engine::Bounds::FromSize({}, {90, 90, 0}));
    grid->SetSize({320, 200});
    // A cell with its margin takes 100 units, so 320 x 200 holds three columns and two rows.
    EXPECT_EQ(grid->GridCapacity(), 6);
    std::vector<engine::Handle<engine::SceneObject>> boxes;
    for (int i = 0; i < 7; ++i)
    {
        boxes.push_back(Box(gui, {90, 90, 0}));
        grid->AddElement(boxes.back());
    }
    // The columns share the full width, 320 / 3 = 106.667 apart, with the middle one at 0. The
    // fifth box is thus in the middle of the second row.
    EXPECT_LT(engine::Distance(boxes[0]->Position(), {-106.667f, 50, -0.1f}), 0.01f);
    EXPECT_LT(engine::Distance(boxes[4]->Position(), {0, -50, -0.1f}), 0.01f);
    // The seventh box finds no free cell and isn't taken in as a child.
    EXPECT_EQ(boxes[6]->Parent(), nullptr);
    grid->SetSize({50, 50});
    EXPECT_EQ(grid->GridCapacity(), 0);
}

TEST(PlaceChildrenReorderedOnGrid, FollowsTheConfigurationWhenItNamesAll)
{
    struct Case
    {
        const char *order, *shown;
    };
    // The numbers count the children by name from 1, so "3;1;2" gives c, a, b. "3;1;1;4" leaves
    // out 2, and the order falls back to the names. In the last row the spaces, the x and the
    // repeated 2 are passed over, and 2, 3, 1 remain.
    for (const Case& c : {Case{"", "abc"}, {"3;1;2", "cab"}, {"3;1;1;4", "abc"}, {" 2; x;3;1;2", "bca"}})
    {
        TestGui gui;
        Hubrex::StartHubrex();
        RemoteConfig::Instance().RemoteParameters.try_emplace("GAME_MODE_BUTTONS_ORDER", c.order);
        const engine::Handle<engine::SceneObject> menu = Box(gui, {300, 100, 0});
        for (const char* name : {"b", "a", "c"})
        {
            const engine::Handle<engine::SceneObject> box = Box(gui, {90, 90, 0});
            box->SetName(name);
            box->SetParent(menu);
        }
        menu->Add<Grid>();
        menu->Add<PlaceChildrenReorderedOnGrid>();
        gui.Frame();
        ApplicationInitialization::InitializedEvent.Raise();

        std::vector<engine::Handle<engine::SceneObject>> boxes = menu->Children();
        // The menu is 300 x 100, so the three boxes stand in one row and x alone gives the order
        // shown, whatever the order of the children.
        std::ranges::sort(boxes, {}, [](const auto& box) { return box->Position().x; });
        std::string shown;
        for (const engine::Handle<engine::SceneObject>& box : boxes)
            shown += box->Name();
        EXPECT_EQ(shown, c.shown) << c.order;
    }
}
}
