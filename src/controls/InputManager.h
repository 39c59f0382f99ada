#pragma once

#include "engine/object/Event.h"
#include "engine/object/Handle.h"

#include <vector>

namespace Trevalo
{
/// Something that the player drives with in place of the controls on the screen.
class IInputDevice
{
public:
    virtual ~IInputDevice() = default;
    virtual std::string Name() const = 0;
};

/// Knows with what the player drives. Whoever arranges the screen for it listens here.
class InputManager
{
public:
    static inline engine::Event<IInputDevice&> DeviceConnected;
    static inline engine::Event<IInputDevice&> DeviceDisconnected;

    /// What can be driven with, the one in use first.
    static std::vector<engine::Handle<IInputDevice>> ConnectedDevices();
    /// None while the player uses the screen.
    static engine::Handle<IInputDevice> ActiveDevice();

    static void Connect(engine::Handle<IInputDevice> device);
    static void Disconnect();
};
}
