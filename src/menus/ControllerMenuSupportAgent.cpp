/*
 * Lets keys move a selection between buttons and puts a frame around it. Each step, OnStepsBegin
 * calls Choose, which reads the arrows through Pressed and picks a button with First, Next or
 * InSameRow, or it calls Forget, which drops the selection; while touch input is blocked it calls
 * neither. ShowFrame comes last, so that it shows the result of the same step. Candidates come
 * from Reachable, and CanBeChosen also checks the present selection. The pressing is left to
 * EnterKey components: Select adds one where the button has none for Enter, and Deselect destroys
 * it.
 */
#include "ControllerMenuSupportAgent.h"

#include "ButtonHighlightController.h"
#include "EnterKey.h"
#include "base/records/DataManagers.h"
#include "base/startup/StartupService.h"
#include "engine/input/InputSource.h"
#include "engine/object/KnownTypes.h"
#include "engine/object/World.h"
#include "mission/EndingShow.h"
#include "mission/GameManager.h"
#include "ui/input/Button.h"
#include "ui/input/DragObserver.h"
#include "ui/input/ObserverCollider.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "vehicles/driver/InputManager.h"

#include <algorithm>
#include <array>
#include <cmath>

using namespace engine;

namespace Trevalo::ControllerMenuSupport
{
namespace
{
const KnownValue<ControllerMenuSupportSettings> known;
const StartupService service(StartupStep::ControllerMenuSupport, &ControllerMenuSupportAgent::Init);

constexpr float firstRepeat = 0.4f; // real seconds
constexpr float repeat = 0.14f;

struct Arrow
{
    Key key;
    Vector2 direction;
};
constexpr std::array arrows{Arrow{Key::Left, {-1, 0}}, Arrow{Key::Right, {1, 0}}, Arrow{Key::Up, {0, 1}}, Arrow{Key::Down, {0, -1}}};

// Without a hit box the button counts as a point at its position, so it adds no size of its own in
// Cost.
Bounds PlaceOf(const ObserverCollider& button)
{
    const Handle<HitBox> box = button.Get<HitBox>();
    return box ? box->WorldBounds() : Bounds{button.Position(), {}};
}

/// True while the player drives, and during the end animation.
bool HasNothingToChoose()
{
    const Handle<GameManager> game = GameManager::Instance();
    return InputManager::Profile() == ProfileState::Gameplay || (game && game->EndGameAnimation && game->EndGameAnimation->IsPlaying());
}

/// Whether an arrow key is now the shortcut of a button.
bool HasArrowKeys()
{
    return std::ranges::any_of(World::Current().FindAll<EnterKey>(), [](const Handle<EnterKey>& key) {
        // The shortcut of a button that can't be pressed now leaves the arrows free for selecting.
        return std::ranges::count(arrows, key->key, &Arrow::key) && key->IsInReach();
    });
}

/// Whether the button has this name, or shows a mark that has it.
bool IsNamed(const ObserverCollider& button, const std::string& name)
{
    const Handle<SceneObject> mark = name.empty() ? nullptr : button.Object().FindChild(name);
    return button.Object().Name() == name || (mark && mark->IsActive());
}

/// Cost of moving the selection to another button in a direction; infinite if the button doesn't lie there.
float Cost(const Bounds& from, const Bounds& to, Vector2 direction)
{
    const Vector3 way = to.center - from.center;
    // Centres closer together than this overlap on that axis, which makes the gap there 0.
    const Vector3 room = to.extents + from.extents;
    const bool isSideways = direction.x != 0;
    const float along = isSideways ? way.x * direction.x : way.y * direction.y;
    const float across = std::abs(isSideways ? way.y : way.x);
    const float gapAlong = std::max(0.0f, along - (isSideways ? room.x : room.y));
    const float gapAcross = std::max(0.0f, across - (isSideways ? room.y : room.x));
    const float leavesRow = gapAcross > 0 ? 10 : 0; // the next button of a row comes first, even if it is wide and its centre farther away
    // Going right between buttons with half sizes of 1 by 0.5, one whose centre is 3 to the right
    // costs 1 + 0.2 * 3 = 1.6. One that is 2.5 to the right and 2 higher costs 0.5 + 3 + 10 + 0.2
    // * 4.5 = 14.4, though it is nearer along the way. The limit of 0.5 also rules out the button
    // itself, which is 0 away.
    return along > 0.5f ? gapAlong + 3 * gapAcross + leavesRow + 0.2f * (along + across) : INFINITY;
}
}

void MenuConfiguration::Describe(Fields<MenuConfiguration>& fields)
{
    fields.Add<&MenuConfiguration::menuName, &MenuConfiguration::defaultButtonName, &MenuConfiguration::ignoredButtons,
               &MenuConfiguration::turnsPages>();
}

void ControllerMenuSupportSettings::Describe(Fields<ControllerMenuSupportSettings>& fields)
{
    fields.Add<&ControllerMenuSupportSettings::menuConfigurations>();
}

std::shared_ptr<ControllerMenuSupportSettings> ControllerMenuSupportSettings::LoadSettings()
{
    return DataManagement::BinaryResourcesDataManager().LoadData<ControllerMenuSupportSettings>(
        "Configuration/ControllerMenuSupport/ControllerMenuSupportSettings");
}

ControllerMenuSupportAgent::ControllerMenuSupportAgent() : settings(ControllerMenuSupportSettings::LoadSettings()) {}

ControllerMenuSupportAgent& ControllerMenuSupportAgent::Instance() { return World::Current().Get<ControllerMenuSupportAgent>(); }

const MenuConfiguration* ControllerMenuSupportAgent::Configuration() const
{
    const MenuManager& menus = MenuManager::Instance();
    // The rules of an open popup replace those of the menu. The callers take null, for a window
    // that isn't listed, as having no special rules.
    const Handle<MenuWindow> window = menus.CurrentPopupMenu() ? menus.CurrentPopupMenu() : menus.CurrentMenu();
    if (!settings || !window)
        return nullptr;
    const auto found = std::ranges::find(settings->menuConfigurations, window->Object().Name(), &MenuConfiguration::menuName);
    return found == settings->menuConfigurations.end() ? nullptr : &*found;
}

bool ControllerMenuSupportAgent::CanBeChosen(const ObserverCollider& button) const
{
    const MenuConfiguration* configuration = Configuration();
    const auto isIgnored = [&](const SceneObject& object) {
        return configuration && std::ranges::count(configuration->ignoredButtons, object.Name()) > 0;
    };
    // Only the direct parent is compared with the ignored names, so a button nested deeper in an
    // ignored group can still be chosen.
    const Handle<SceneObject> group = button.Object().Parent();
    return button.IsActiveAndEnabled() && button.Get<Button>() && !isIgnored(button.Object()) && !(group && isIgnored(*group)) &&
           PlaceToPress(button);
}

std::vector<Handle<ObserverCollider>> ControllerMenuSupportAgent::Reachable() const
{
    std::vector<Handle<ObserverCollider>> all;
    const Handle<DragObserver> fingers = DragObserver::Current();
    // An empty list while arrow keys are shortcuts also makes First, Next and InSameRow find
    // nothing.
    if (fingers && !fingers->IsBlocked() && !HasArrowKeys())
        std::ranges::copy_if(fingers->ObserverClients(), std::back_inserter(all),
                             [this](const Handle<ObserverCollider>& each) { return each && CanBeChosen(*each); });
    return all;
}

/// Direction of the arrow key that was pressed or repeats; zero if none.
Vector2 ControllerMenuSupportAgent::Pressed()
{
    const float now = GameTime().RealNow();
    const MenuConfiguration* configuration = Configuration();
    for (const Arrow& arrow : arrows)
    {
        if (arrow.direction.x != 0 && configuration && configuration->turnsPages)
            continue;
        // Only the arrow that was pressed last repeats. After stepping was reset, a key that is
        // still held does nothing until it goes down anew.
        const bool goesOn = stepping == arrow.key && Input().IsHeld(arrow.key) && now >= nextStep;
        if (!Input().WentDown(arrow.key) && !goesOn)
            continue;
        stepping = arrow.key;
        // A key pressed at 10.0 and held steps again at about 10.4, 10.54 and 10.68 seconds.
        nextStep = now + (Input().WentDown(arrow.key) ? firstRepeat : repeat);
        return arrow.direction;
    }
    return {};
}

// Tries the configured default first, then a button that has an Enter key of its own, then the one
// nearest the top left. Returns an empty handle if no button can be reached.
Handle<ObserverCollider> ControllerMenuSupportAgent::First() const
{
    const std::vector<Handle<ObserverCollider>> all = Reachable();
    if (const MenuConfiguration* configuration = Configuration())
        for (const Handle<ObserverCollider>& each : all)
            if (IsNamed(*each, configuration->defaultButtonName))
                return each;
    // The key that Select added is passed over; otherwise the present selection would pass for the
    // window's own Enter button and never give way to it.
    for (const Handle<EnterKey>& key : World::Current().FindAll<EnterKey>())
        if (const Handle<ObserverCollider> button = key->FindAbove<ObserverCollider>();
            key != pressing && key->key == Key::Return && std::ranges::count(all, button))
            return button;
    // The smallest value wins, and one unit up weighs as much as two units to the left: a button
    // at (0, 2) gets -4 and comes before one at (3, 3) with -3.
    const auto fromTop = [](const Handle<ObserverCollider>& each) { return each->Position().x - 2 * each->Position().y; };
    const auto first = std::ranges::min_element(all, {}, fromTop);
    return first == all.end() ? Handle<ObserverCollider>() : *first;
}

Handle<ObserverCollider> ControllerMenuSupportAgent::Next(const ObserverCollider& from, Vector2 direction) const
{
    const Bounds here = PlaceOf(from);
    Handle<ObserverCollider> next;
    float least = INFINITY;
    // An infinite cost is never less than the initial one, so the result stays empty if no button
    // lies in that direction. Of equal costs the first in the list wins.
    for (const Handle<ObserverCollider>& each : Reachable())
        if (const float cost = Cost(here, PlaceOf(*each), direction); cost < least)
        {
            least = cost;
            next = each;
        }
    return next;
}

/// After the page was turned: the new page's button closest to the height of the frame.
Handle<ObserverCollider> ControllerMenuSupportAgent::InSameRow() const
{
    const MenuConfiguration* configuration = Configuration();
    const std::vector<Handle<ObserverCollider>> all = Reachable();
    if (!configuration || !configuration->turnsPages || all.empty())
        return {};
    // Measured from the place of the frame, since the selected button may have moved away with its
    // page.
    return *std::ranges::min_element(all, {}, [this](const auto& each) { return std::abs(PlaceOf(*each).center.y - place.center.y); });
}

// The button must come from Reachable, as its Button component is used without a check. Selecting
// the same button again raises no events.
void ControllerMenuSupportAgent::Select(Handle<ObserverCollider> button)
{
    if (button == selected)
        return;
    // This raises AllButtonsDeactivate before ButtonActivate when the selection changes, so
    // listeners can clear the old button first.
    Deselect();
    selected = button;
    const auto isEnter = [](const Handle<EnterKey>& key) { return key->key == Key::Return; };
    // A second key for Enter on the same button would send it a second touch for one press.
    if (std::ranges::none_of(button->FindAllBelow<EnterKey>(), isEnter))
        pressing = button->Object().Add<EnterKey>();
    button->Get<Button>()->ChosenByKeys.Raise();
    ButtonActivate.Raise();
}

// Can be called at any time: without a selection it raises no event, so Forget may run step after
// step.
void ControllerMenuSupportAgent::Deselect()
{
    if (pressing)
        pressing->Destroy();
    pressing = nullptr;
    if (!selected)
        return;
    selected = nullptr;
    AllButtonsDeactivate.Raise();
}

void ControllerMenuSupportAgent::OnStepsBegin()
{
    const Handle<DragObserver> fingers = DragObserver::Current();
    const bool isBlocked = fingers && fingers->IsBlocked();
    const bool hasNothingToChoose = HasNothingToChoose();
    if (hasNothingToChoose)
        stepping.reset(); // a throttle key that is still held when a window opens must not select anything
    // A touch on the screen ends selecting by keys, and Forget then drops the selection.
    const bool isChoosing = fingers && !isBlocked && !hasNothingToChoose && Input().Touches().empty();
    // While input is blocked the selection is kept and only its frame is hidden, so it can go on
    // from the same button afterwards.
    if (isChoosing)
        Choose();
    else if (!isBlocked)
        Forget();
    if (const Handle<ButtonHighlightController> frame =
            fingers ? World::Current().Find<ButtonHighlightController>(Including::Inactive) : nullptr)
        ShowFrame(*frame, isChoosing);
}

void ControllerMenuSupportAgent::Forget()
{
    Deselect();
    hasMoved = false;
}

void ControllerMenuSupportAgent::Choose()
{
    // While Enter is held the selection stays put, so that the release reaches the button that was
    // pressed.
    const bool isHeld = Input().IsHeld(Key::Return);
    // The selected button can vanish, be covered or turn out to be ignored between two steps.
    // Where pages are turned, the selection then passes to the new page; elsewhere it is dropped.
    if (selected && !isHeld && (HasArrowKeys() || !CanBeChosen(*selected)))
    {
        const Handle<ObserverCollider> sameRow = InSameRow();
        sameRow ? Select(sameRow) : Forget();
    }
    if (const Vector2 direction = Pressed(); direction != Vector2() && !isHeld)
    {
        // Without a selection the step starts from the default button, so the first arrow press
        // goes straight to its neighbour. The default itself is selected only if nothing lies in
        // that direction.
        const Handle<ObserverCollider> from = selected ? selected : First();
        const Handle<ObserverCollider> next = from ? Next(*from, direction) : nullptr;
        if (next || from)
            Select(next ? next : from);
        // From now on the player's choice stands. Until then each step selects First again, so the
        // selection follows the default button when it becomes reachable late.
        hasMoved = bool(selected);
    }
    else if (!hasMoved && !isHeld &&
             (selected || (InputManager::ActiveDevice() && InputManager::ShowsPad()))) // the default button may still be sliding in
        if (const Handle<ObserverCollider> first = First())
            Select(first);
}

void ControllerMenuSupportAgent::ShowFrame(ButtonHighlightController& frame, bool isChoosing)
{
    if (!isChoosing || !selected)
    {
        // Emptied so that the next selection counts as a new place, even if it is the same button.
        place = {};
        return frame.DisableHighlight();
    }
    // Called only on a change, because each UpdateHighlight starts the glide's time afresh.
    // Comparing places instead of buttons also makes the frame follow a button that slides.
    if (const Bounds now = PlaceOf(*selected); !(now == place))
        frame.UpdateHighlight(place = now);
}
}
