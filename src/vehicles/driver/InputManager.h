#pragma once

#include "engine/input/Key.h"
#include "engine/math/Vector2.h"
#include "engine/object/Event.h"
#include "engine/object/System.h"

#include <bitset>
#include <memory>
#include <string>
#include <vector>

namespace Trevalo
{
enum class ProfileState
{
    Menu = 0,
    Gameplay = 1,
};

/// A device that the player drives with instead of the on-screen controls. Parts that a device lacks return 0, as do released buttons.
class IInputDevice
{
public:
    virtual ~IInputDevice() = default;
    virtual std::string Name() const = 0;
    // Up and right are positive. The right stick's axes are exactly 0 only while the whole stick rests.
    virtual float LeftStickX() const { return 0; }
    virtual float LeftStickY() const { return 0; }
    virtual float LeftStickButton() const { return 0; }
    virtual float RightStickX() const { return 0; }
    virtual float RightStickY() const { return 0; }
    virtual float RightStickButton() const { return 0; }
    virtual float DPadX() const { return 0; }
    virtual float DPadY() const { return 0; }
    // Action1 to Action4: the bottom, right, left and top one of the four buttons on the right.
    virtual float Action1() const { return 0; }
    virtual float Action2() const { return 0; }
    virtual float Action3() const { return 0; }
    virtual float Action4() const { return 0; }
    virtual bool Action1WasPressed() const { return false; } ///< in this frame
    virtual bool Action2WasPressed() const { return false; }
    virtual bool Action3WasPressed() const { return false; }
    virtual bool Action4WasPressed() const { return false; }
    virtual float LeftTrigger() const { return 0; }
    virtual float RightTrigger() const { return 0; }
    virtual float LeftBumper() const { return 0; }
    virtual float RightBumper() const { return 0; }
    virtual float Command() const { return 0; }
    virtual bool CommandWasPressed() const { return false; }
    virtual void SetProfileState(ProfileState) {}
};

class PadDevice;

/// Manages the gamepads, and knows what the player drives with: a gamepad, the keys, or neither while they use the mouse or a finger.
/// Starts with what was used last; the first time with the keys, unless there is a touch screen. Gamepads can come and go at any moment. In
/// menus their buttons act as keys: A as Enter, B as Escape, X as Delete, d-pad and left stick as the arrows. Everywhere, Start is Escape,
/// and pressing the right stick is the camera key.
class InputManager : public engine::System
{
public:
    static inline engine::Event<IInputDevice&> DeviceConnected;
    static inline engine::Event<IInputDevice&> DeviceDisconnected;
    static inline engine::Event<> ActiveDeviceChanged;

    InputManager();
    ~InputManager() override;
    static InputManager& Instance();

    /// The connected gamepads.
    static std::vector<IInputDevice*> ConnectedDevices();
    /// Null while the player uses the screen.
    static IInputDevice* ActiveDevice() { return Instance().active; }
    /// Lasts until a key or a gamepad is used again.
    static void UseScreen() { Instance().Choose(nullptr); }
    static void UseKeys() { Instance().Choose(Instance().keyboard.get()); }
    /// Whether explanations of the controls should name the gamepad's.
    static bool ShowsPad();

    static ProfileState Profile() { return Instance().profileState; }

    void OnFrameBegin() override;

private:
    void ReadPads();
    void SetProfileState(ProfileState state);
    void ChooseActive();
    void Choose(IInputDevice* device);
    void SetActive(IInputDevice* device);
    void PressKeys();
    bool WasTapped();

    std::vector<std::unique_ptr<PadDevice>> pads; ///< by slot; free slots are null
    std::unique_ptr<IInputDevice> keyboard;
    IInputDevice* active = nullptr;
    ProfileState profileState = ProfileState::Menu;
    std::bitset<std::size_t(engine::Key::Count)> pressed; ///< keys that a gamepad's buttons press at the moment
    engine::Vector2 touchedAt;                            ///< pixels, where the first finger or the mouse came down
    bool touchedButton = false;
};
}
