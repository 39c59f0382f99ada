/*
 * Plays touches on a swipeable list and checks where it comes to rest. MakeList builds the list
 * and lets its focus events append page names to `focus`, which the tests then compare. Drag
 * performs a whole gesture and waits two seconds, so that later checks see a settled list.
 * Gestures within one test build on each other, because the next one starts from the page where
 * the last one ended.
 */
#include "ui/lists/SlideList.h"

#include "engine/TestContent.h"
#include "engine/scene/Template.h"
#include "menus/GridListManager.h"
#include "scoring/GarageConfig.h"
#include "scoring/GarageVehicleTypeID.h"
#include "ui/TestGui.h"
#include "ui/layout/BoundsObject.h"
#include "ui/lists/ListElement.h"

#include <gtest/gtest.h>

using engine::Handle;

namespace Trevalo
{
namespace
{
class SlideLists : public testing::Test
{
protected:
    /// Pages are 100 units wide.
    SlideList& MakeList(int count, const std::function<void(SlideList&)>& change = [](SlideList&) {})
    {
        const Handle<engine::SceneObject> object = gui.Touchable("list", {}, {1, 1});
        list = object->Add<SlideList>();
        list->createBlockingColliders = false;
        list->SetVisibleArea({100, 60});
        change(*list);
        object->SetActive(true);
        list->FocusChange.Add([this](ListElement& element) { focus += element.Object().Name() + " "; });
        std::vector<Handle<ListElement>> pages;
        for (int i = 0; i < count; ++i)
            pages.push_back(gui.New<ListElement>("page" + std::to_string(i)));
        list->AddElementRange(pages);
        gui.Frame();
        // Names logged while the pages were added are dropped, which leaves what the test's own
        // gestures cause.
        focus.clear();
        return *list;
    }
    Handle<engine::SceneObject> Sized(std::string name, const engine::Vector3& size)
    {
        const Handle<engine::SceneObject> object = gui.NewObject(std::move(name));
        const Handle<BoundsObject> bounds = object->Add<BoundsObject>();
        bounds->boundsMode = BoundsCalculation::BoundsRelative;
        bounds->boundsSize = size;
        return object;
    }
    // The list shifts a child named "Parent", so with page n at rest this gives -100 * n.
    float Place() { return list->Object().FindChild("Parent")->LocalPosition().x; }
    /// Drags from the centre at a constant speed.
    void Drag(float distance, float seconds)
    {
        // Down takes units from the centre of the screen, while TouchMove takes pixels with the
        // centre at (100, 50). A distance of -12 in 0.2 s thus means four frames of 3 pixels, or
        // 60 units per second.
        gui.Down({0, 0});
        for (int i = 1; i <= 4; ++i)
        {
            gui.input->TouchMove({100 + distance * float(i) / 4, 50}, 0);
            gui.Frame(seconds / 4);
        }
        gui.Up();
        gui.Run(2);
    }

    TestGui gui;
    Handle<SlideList> list;
    std::string focus;
};
}

TEST_F(SlideLists, ComeToRestOnAPage)
{
    MakeList(5);
    struct Case
    {
        const char* what;
        float distance, seconds;
        const char* rests;
    };
    // A drag of -90 passes the half-page mark at 50 and goes on to page1. One of -30 does not,
    // falls back and still reports page1. The flicks cover just 12 units, so their speed decides:
    // 60 units per second against 9 for the slow drag.
    for (const Case& c : {Case{"a slow drag over more than half a page", -90, 10, "page1 "}, Case{"less than half", -30, 10, "page1 "},
                          Case{"a flick", -12, 0.2f, "page2 "}, Case{"a flick back", 12, 0.2f, "page1 "},
                          Case{"beyond the first page", 90, 0.2f, "page0 "}, Case{"and again", 90, 0.2f, "page0 "}})
    {
        Drag(c.distance, c.seconds);
        EXPECT_EQ(std::exchange(focus, ""), c.rests) << c.what;
    }
    // Index 9 is beyond the five pages and ends up on page4. The flick finds no further page, so
    // page4 is reported a second time.
    list->SetCurrentElement(9);
    gui.Run(2);
    Drag(-12, 0.2f);
    EXPECT_EQ(focus, "page4 page4 ");
    EXPECT_FLOAT_EQ(Place(), -400);
}

TEST_F(SlideLists, ForgetAFlickBeforeTheNextTouch)
{
    MakeList(5);
    Drag(-12, 0.2f);
    // This touch moves by one unit, too little to turn a page. Speed left over from the first drag
    // would carry the list on to page2.
    gui.Down({0, 0});
    gui.Move({-1, 0});
    gui.Up();
    gui.Run(2);
    EXPECT_EQ(focus, "page1 page1 ");
}

TEST_F(SlideLists, TurnAPageForAFlickOfThreeFrames)
{
    MakeList(5);
    gui.Down({0, 0});
    gui.Move({-5, 0});
    gui.input->TouchMove({80, 50}, 0);
    gui.Up();
    gui.Run(2);
    EXPECT_EQ(focus, "page1 ");
}

TEST_F(SlideLists, HoldADragNearTheirEnds)
{
    MakeList(3, [](SlideList& made) { made.softBoundsLimit = 1.1f; });
    list->SetCurrentElement(2, false);
    gui.Down({0, 0});
    gui.Move({-5, 0});
    gui.Move({-90, 0});
    // The last of the three pages lies at -200, and the limit of 1.1 stops the drag at -200 * 1.1
    // = -220 although the finger went 90 units. The release sets the goal back to -200.
    EXPECT_FLOAT_EQ(list->DesiredPosition(), -220);
    gui.Up();
    EXPECT_FLOAT_EQ(list->DesiredPosition(), -200);
}

TEST_F(SlideLists, ComeToRestWhenTheirWindowClosesDuringADrag)
{
    MakeList(3);
    gui.Down({0, 0});
    gui.Move({-30, 0});
    gui.Move({-60, 0});
    // With touches blocked while the finger lifts, the list must still settle on a page; 60 units
    // are over half a page, hence page1. The flag is static and would outlast this test if it
    // stayed set.
    DragObserver::SetBlockTouches(true);
    gui.Up();
    DragObserver::SetBlockTouches(false);
    gui.Run(2);
    EXPECT_FLOAT_EQ(Place(), -100);
    EXPECT_EQ(focus, "page1 ");
}

TEST_F(SlideLists, GlideWhileTheGameStands)
{
    MakeList(2);
    engine::GameTime().SetScale(0);
    list->SwitchToElementByOne(0);
    gui.Run(1);
    EXPECT_EQ(focus, "page1 ");
}

TEST_F(SlideLists, OfOnePageStay)
{
    MakeList(1);
    Drag(-60, 0.1f);
    EXPECT_EQ(focus, "");
    EXPECT_EQ(Place(), 0);
}

TEST_F(SlideLists, OfVehiclesGoWithTheGarage)
{
    engine::TestContent::Use({{"templates/strip.json", R"({"name": "strip", "HitBox": {}, "ObserverCollider": {},
        "SlideList": {"visibleArea": [100, 60], "createBlockingColliders": false},
        "CurrentGarageVehicleTypeOnSlideListElementChangeCommand": {},
        "RefreshCurrentGarageVehicleOnSlideListWhenItWasChangedOutside": {}})"}});
    list = engine::Template::Copy("templates/strip")->Get<SlideList>();
    std::vector<Handle<ListElement>> pages;
    for (const VehicleType vehicle : {VehicleType::ClassicAmerican, VehicleType::RIB, VehicleType::Marvoss})
    {
        pages.push_back(gui.New<ListElement>());
        pages.back()->Object().Add<GarageVehicleTypeID>()->vehicleType = vehicle;
    }
    list->AddElementRange(pages);
    gui.Frame();
    GarageConfig& garage = GarageConfigDataManager::Instance().Config();
    // The flick checks the way from list to garage, and the SetCurrentVehicleType call below
    // checks the way back. Marvoss is on the third page, hence -200.
    Drag(-12, 0.2f);
    EXPECT_EQ(garage.CurrentVehicleType(), VehicleType::RIB);
    garage.SetCurrentVehicleType(VehicleType::Marvoss);
    gui.Run(2);
    EXPECT_FLOAT_EQ(Place(), -200);
}

TEST_F(SlideLists, AWheelHasNoEnds)
{
    MakeList(0, [](SlideList& made) {
        made.slideMode = SlideList::SlideMode::Wheel;
        made.movementBounds = SlideList::ElementMovementBounds::Rotation;
        made.elementMargin = 10;
        made.SetVisibleArea({200, 60});
    });
    std::vector<Handle<ListElement>> all;
    for (int i = 0; i < 6; ++i)
        all.push_back(Sized(std::to_string(i), {50, 50, 0})->Add<ListElement>());
    list->AddElementRange(all);
    const auto order = [&] {
        std::string names;
        for (const Handle<ListElement>& element : list->Elements())
            names += element->Object().Name();
        return names;
    };
    // Elements 50 wide with a margin of 10 stand 60 apart. Element 0 is in the middle, with 5 at
    // -60 and 4 at -120 wrapped round to its left.
    EXPECT_EQ(order(), "450123");
    EXPECT_FLOAT_EQ(all[4]->Object().LocalPosition().x, -120);
    const auto focused = [&] { return list->Elements()[std::abs(list->CalculateCurrentElement())]->Object().Name(); };
    ASSERT_EQ(focused(), "0");
    Drag(-250, 0.2f);
    EXPECT_EQ(focused(), "1") << "however long the flick was";
    // Nine drags of 90 units make 810, more than two turns of a wheel 6 * 60 = 360 units long.
    // Names have one digit, so six characters mean that the number of elements is unchanged.
    for (int turn = 0; turn < 9; ++turn)
        Drag(-90, 3);
    EXPECT_EQ(order().size(), 6u);
    EXPECT_LT(std::abs(list->Elements()[std::abs(list->CalculateCurrentElement())]->Object().LocalPosition().x), 1);
}

TEST_F(SlideLists, AGridIsFilledPageByPage)
{
    struct Case
    {
        engine::Vector2 page;
        const char* filled;
    };
    // A page of 100 by 60 holds two columns and two rows of 50 by 30 cells, so 11 cells give 4, 4
    // and 3. A page 40 wide has no room for a column, which leaves the list empty and logs the
    // warning.
    for (const Case& c : {Case{{100, 60}, "grid1:4 grid2:4 grid3:3 "}, Case{{40, 60}, ""}})
    {
        MakeList(0, [&](SlideList& made) { made.SetVisibleArea(c.page); });
        const Handle<engine::SceneObject> object = gui.NewObject("manager");
        for (int i = 0; i < 11; ++i)
            Sized("cell" + std::to_string(i), {50, 30, 0})->SetParent(object);
        object->Add<GridListManager>()->list = list;
        gui.Frame();
        std::string pages;
        for (const Handle<ListElement>& page : list->Elements())
            pages += page->Object().Name() + ":" + std::to_string(page->Object().ChildCount()) + " ";
        EXPECT_EQ(pages, c.filled);
    }
    EXPECT_TRUE(gui.log->Has("warning: List size too small, set it bigger"));
}
}
