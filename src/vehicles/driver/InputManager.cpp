/*
 * Decides in each frame which device drives: a gamepad, the keyboard or, with active at null, the
 * screen. OnFrameBegin reads the pads, tells them whether the player is in a menu or in gameplay,
 * chooses the device by what was just used, and turns pad buttons into key presses. The keys held
 * that way are kept in pressed, which ChooseActive reads in the next frame so as not to take them
 * for the keyboard's.
 */
#include "InputManager.h"

#include "PadDevice.h"
#include "PlayerInput.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "engine/input/InputSource.h"
#include "engine/object/World.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "ui/input/Button.h"
#include "ui/input/DragObserver.h"
#include "ui/input/ObserverCollider.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "vehicles/VehicleSettingsManager.h"

#include <algorithm>

using namespace engine;
using PluginAgents::RemotePrefsAgent;

namespace Trevalo
{
namespace
{
const PrefKey drivesOnScreen{"DrivesOnScreen", PrefKey::Store::Device}; ///< what the player used last

struct Keyboard : IInputDevice
{
    std::string Name() const override { return "Keyboard"; }
};

bool IsMenuOpen()
{
    return std::ranges::any_of(MenuManager::Instance().MenuWindows(),
                               [](const auto& menu) { return menu.second && menu.second->IsOpenOrOpening(); });
}

/// States up to EndGameAnimation count as gameplay, since a player who has left the area drives on for a second.
ProfileState Situation()
{
    const Handle<GameManager> game = GameManager::Instance();
    // Depends on the order of the GameState values.
    const bool plays = game && game->GameState() >= GameState::WaitingForPlayer && game->GameState() <= GameState::EndGameAnimation;
    return plays && !IsMenuOpen() ? ProfileState::Gameplay : ProfileState::Menu;
}

/// Nobody drives then: taps mark the people whom the player has found.
bool SearchesWithBinoculars()
{
    const std::shared_ptr<VehicleSettingsData> settings = VehicleSettingsManager::Instance().CurrentVehicleSettings;
    return settings && settings->SteeringSettings.SteeringSetup == SteeringSetupName::Binoculars;
}

bool IsOnButton(const Vector2& pixel)
{
    const Handle<DragObserver> screen = DragObserver::Current();
    const Handle<ObserverCollider> target = screen && screen->Cam ? screen->HitTest({pixel.x, pixel.y, 0}) : Handle<ObserverCollider>();
    return target && target->FindAbove<Button>();
}
}

InputManager::InputManager() : keyboard(std::make_unique<Keyboard>())
{
    // With nothing stored, a device with a touch screen starts with the screen, as active stays
    // null, and another starts with the keyboard.
    if (!RemotePrefsAgent::GetInt(drivesOnScreen, Input().HasTouchScreen()))
        active = keyboard.get();
}
InputManager::~InputManager() = default;

InputManager& InputManager::Instance() { return World::Current().Get<InputManager>(); }

std::vector<IInputDevice*> InputManager::ConnectedDevices()
{
    std::vector<IInputDevice*> all;
    for (const std::unique_ptr<PadDevice>& pad : Instance().pads)
        if (pad)
            all.push_back(pad.get());
    return all;
}

bool InputManager::ShowsPad()
{
    const InputManager& input = Instance();
    // While the screen is active, a connected pad is enough; with the keyboard active it isn't.
    return input.active ? input.active != input.keyboard.get() : !ConnectedDevices().empty();
}

void InputManager::OnFrameBegin()
{
    // The order matters: ChooseActive asks the pads about what was read here, and PressKeys goes
    // by the profile just set.
    ReadPads();
    SetProfileState(Situation());
    ChooseActive();
    PressKeys();
}

void InputManager::ReadPads()
{
    const std::vector<Pad>& now = Input().Pads();
    // Grows but doesn't shrink, so the loop also reaches the slots of pads that have left the
    // list.
    pads.resize(std::max(pads.size(), now.size()));
    for (std::size_t i = 0; i < pads.size(); ++i)
    {
        const bool isThere = i < now.size() && !now[i].name.empty();
        if (pads[i] && (!isThere || pads[i]->Name() != now[i].name))
        {
            // Empties the slot first, so handlers no longer find the pad among the connected ones,
            // while gone keeps it alive until the event has been raised.
            const std::unique_ptr<PadDevice> gone = std::exchange(pads[i], nullptr);
            // Goes through SetActive, not Choose: an unplugged pad is no choice of the player and
            // leaves the stored preference alone.
            if (active == gone.get())
                SetActive(Input().HasTouchScreen() ? nullptr : keyboard.get());
            DeviceDisconnected.Raise(*gone);
        }
        if (!isThere)
            continue;
        const bool isNew = !pads[i];
        if (isNew)
        {
            // SetProfileState tells the pads just about changes, so a new one gets the present
            // state here.
            pads[i] = std::make_unique<PadDevice>();
            pads[i]->SetProfileState(profileState);
        }
        pads[i]->Read(now[i]);
        if (isNew)
            DeviceConnected.Raise(*pads[i]);
    }
}

void InputManager::SetProfileState(ProfileState state)
{
    if (state == profileState)
        return;
    profileState = state;
    for (IInputDevice* device : ConnectedDevices())
        device->SetProfileState(state);
}

/// Dragging a finger or the mouse only looks around, and players who drive with keys also click buttons such as "Next mission". So only a
/// tap beside all buttons switches driving back to the screen.
bool InputManager::WasTapped()
{
    constexpr float drag = 12; // pixels
    bool tapped = false;
    for (const Touch& touch : Input().Touches())
        if (touch.phase == TouchPhase::Began)
        {
            touchedAt = touch.position;
            touchedButton = IsOnButton(touch.position);
        }
        else if (touch.phase == TouchPhase::Ended)
            tapped = tapped || (!touchedButton && Distance(touch.position, touchedAt) < drag);
    return tapped;
}

void InputManager::ChooseActive()
{
    IInputDevice* next = active;
    const auto isUsed = [](const std::unique_ptr<PadDevice>& pad) { return pad && pad->IsUsed(); };
    const auto used = std::ranges::find_if(pads, isUsed);
    // Runs in each frame, even when a pad decides, or the start of a touch could be missed.
    const bool tapped = WasTapped();
    // The active pad keeps its place while it is among those in use; otherwise the first used one
    // takes over. Keys count for the keyboard just while no pad holds one through PressKeys.
    if (used != pads.end())
        next = std::ranges::any_of(pads, [&](const auto& pad) { return isUsed(pad) && pad.get() == active; }) ? active : used->get();
    else if (pressed.none() && PlayerInput::Instance().UsesKeys() && !GameStateRecorder::IsTurningBack()) // arrow keys rewind then
        next = keyboard.get();
    else if (tapped && !IsMenuOpen() && !SearchesWithBinoculars())
        next = nullptr;
    Choose(next);
}

void InputManager::Choose(IInputDevice* device)
{
    if (device != active)
        RemotePrefsAgent::SetInt(drivesOnScreen, !device);
    SetActive(device);
}

void InputManager::SetActive(IInputDevice* device)
{
    if (device == active)
        return;
    active = device;
    ActiveDeviceChanged.Raise();
}

void InputManager::PressKeys()
{
    std::bitset<std::size_t(Key::Count)> now;
    // One pad is enough to hold a key; another at rest doesn't undo it.
    const auto set = [&](Key key, bool value) { now[std::size_t(key)] = now[std::size_t(key)] || value; };
    bool escapesNow = false;
    for (const std::unique_ptr<PadDevice>& pad : pads)
    {
        if (!pad)
            continue;
        escapesNow = escapesNow || pad->CommandWasPressed();
        set(Key::V, pad->IsHeld(PadButton::RightStick));
        // In gameplay the keys below stay unset, so those still held from a menu are released by
        // the loop at the end.
        if (profileState != ProfileState::Menu)
            continue;
        escapesNow = escapesNow || pad->WasPressed(PadButton::B);
        const Vector2 direction = pad->Direction();
        set(Key::Return, pad->IsHeld(PadButton::A));
        set(Key::Delete, pad->IsHeld(PadButton::X));
        set(Key::Right, direction.x > 0);
        set(Key::Left, direction.x < 0);
        set(Key::Up, direction.y > 0);
        set(Key::Down, direction.y < 0);
    }
    for (std::size_t key = 0; key < now.size(); ++key)
        if (now[key] != pressed[key])
            now[key] ? Input().Hold(Key(key)) : Input().Release(Key(key));
    pressed = now;
    // Escape is a single press, held and released at once, so it isn't part of pressed.
    if (escapesNow)
        Input().Hold(Key::Escape).Release(Key::Escape);
}
}
