/*
 * Holds at most one active input device for each world and announces its coming and going.
 */
#include "InputManager.h"

#include "engine/object/World.h"

using namespace engine;

namespace Trevalo
{
namespace
{
struct Active
{
    Handle<IInputDevice> device;
};
Active& Current() { return World::Current().Get<Active>(); }
}

Handle<IInputDevice> InputManager::ActiveDevice() { return Current().device; }

std::vector<Handle<IInputDevice>> InputManager::ConnectedDevices()
{
    if (const Handle<IInputDevice> active = ActiveDevice())
        return {active};
    return {};
}

void InputManager::Connect(Handle<IInputDevice> device)
{
    // Stored before the event, so listeners already find it active. It must not be empty.
    Current().device = device;
    DeviceConnected.Raise(*device);
}

void InputManager::Disconnect()
{
    // Cleared first, so listeners find none active; requires a connected device.
    const Handle<IInputDevice> device = std::exchange(Current().device, {});
    DeviceDisconnected.Raise(*device);
}
}
