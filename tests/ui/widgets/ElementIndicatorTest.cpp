/*
 * Checks a row of dots with two arrows that mirrors a sliding list and also steers it. Pages are
 * added to the list, and `look` turns the dots and arrows into a short text that the test
 * compares. Control runs both ways: moving the list changes the dots, and tapping a dot or an
 * arrow moves the list.
 */
#include "ui/widgets/ElementIndicator.h"

#include "ui/TestGui.h"
#include "ui/lists/ListElement.h"
#include "ui/lists/SlideList.h"
#include "ui/widgets/SwitchButton.h"

#include <gtest/gtest.h>

namespace Trevalo
{
using engine::Handle;
using engine::SceneObject;

TEST(ElementIndicator, ShowsTheElementInFocusAndLeadsToOthers)
{
    TestGui gui;
    const Handle<SceneObject> listObject = gui.Touchable("list", {0, 30}, {1, 1});
    const Handle<SlideList> list = listObject->Add<SlideList>();
    list->createBlockingColliders = false;
    list->SetVisibleArea({100, 20});
    const Handle<SceneObject> object = gui.NewObject("dots");
    object->SetActive(false);
    const Handle<ElementIndicator> indicator = object->Add<ElementIndicator>();
    indicator->slideList = list;
    indicator->separation = 2;
    // The model stays outside `object`, so `look` does not count it, and it lies at y -30, out of
    // reach of the taps at y 0.
    const Handle<SceneObject> model = gui.Touchable("dot", {0, -30}, {8, 8});
    indicator->indicatorModel = model->Add<SwitchButton>();
    const auto arrow = [&](const char* name) {
        const Handle<SceneObject> made = gui.Touchable(name, {}, {10, 10});
        made->SetParent(object);
        return made->Add<Button>();
    };
    indicator->buttonNext = arrow("next");
    indicator->buttonPrevius = arrow("previous");
    object->SetActive(true);
    listObject->SetActive(true);

    // "-*- >": the second of three dots is lit, and there is a next page.
    const auto look = [&] {
        // The list needs time to come to rest before the dots are read.
        gui.Run(2);
        std::string text;
        for (const Handle<SwitchButton>& dot : object->FindAllBelow<SwitchButton>())
            text += dot->State() ? '*' : '-';
        return (indicator->buttonPrevius->Object().IsActive() ? "< " : "") + text +
               (indicator->buttonNext->Object().IsActive() ? " >" : "");
    };
    const auto add = [&] { list->AddElement(gui.New<ListElement>("page")); };
    add();
    EXPECT_EQ(look(), "");
    add();
    add();
    EXPECT_EQ(look(), "*-- >");
    list->SwitchToElementByOne(1);
    EXPECT_EQ(look(), "< -*- >");
    // Dots 8 wide with a separation of 2 stand 10 apart, so three of them lie at -10, 0 and 10.
    // The second tap on the same dot must leave it lit, although it is a switch.
    gui.Tap({10, 0}); // the last dot
    EXPECT_EQ(look(), "< --*");
    gui.Tap({10, 0});
    EXPECT_EQ(look(), "< --*");
    gui.Tap(engine::Vector2{indicator->buttonPrevius->Position().x, 0});
    EXPECT_EQ(look(), "< -*- >");
    list->ClearList();
    // The dots go away by the next frame, and the search includes inactive objects so that hidden
    // leftovers would be found.
    gui.Frame();
    EXPECT_TRUE(object->FindAllBelow<SwitchButton>(engine::Including::Inactive).empty());
}
}
