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

/// Something that the player drives with in place of the controls on the screen. What a device doesn't have rests at 0, and
/// so does a button that is up.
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
    // The lowest of the four buttons on the right, the right one, the left one, the upper one.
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

/// Knows the pads, and with what the player drives: a pad, the keys, or neither while he uses the mouse or a finger. It begins
/// with what he used last; the first time with the keys, unless there is a touch screen. Pads can come and go at any moment. In
/// menus a pad's buttons act as keys: A as Enter, B as Escape, X as Delete, d-pad and left stick as the arrows; Start is Escape
/// everywhere, and a press of the right stick is the key of the camera.
class InputManager : public engine::System
{
public:
    static inline engine::Event<IInputDevice&> DeviceConnected;
    static inline engine::Event<IInputDevice&> DeviceDisconnected;
    static inline engine::Event<> ActiveDeviceChanged;

    InputManager();
    ~InputManager() override;
    static InputManager& Instance();

    /// The pads that are plugged in.
    static std::vector<IInputDevice*> ConnectedDevices();
    /// Null while the player uses the screen.
    static IInputDevice* ActiveDevice() { return Instance().active; }
    /// Until a key or a pad is used again.
    static void UseScreen() { Instance().Choose(nullptr); }
    static void UseKeys() { Instance().Choose(Instance().keyboard.get()); }
    /// Who explains the controls names those of the pad.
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

    std::vector<std::unique_ptr<PadDevice>> pads; ///< by place, with free ones
    std::unique_ptr<IInputDevice> keyboard;
    IInputDevice* active = nullptr;
    ProfileState profileState = ProfileState::Menu;
    std::bitset<std::size_t(engine::Key::Count)> pressed; ///< keys that stand for a pad's buttons now
    engine::Vector2 touchedAt;                            ///< pixels, where the first finger or the mouse came down
    bool touchedButton = false;
};
}
