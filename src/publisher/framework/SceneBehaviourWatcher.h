#pragma once

#include "engine/object/Component.h"

namespace Velmora
{
/// Raises events when its object is enabled, disabled or destroyed.
class SceneBehaviourWatcher : public engine::Component
{
public:
    engine::Event<> Destroyed;
    engine::Event<> Enabled;
    engine::Event<> Disabled;

protected:
    void OnEnable() override { Enabled.Raise(); }
    void OnDisable() override { Disabled.Raise(); }
    void OnDestroy() override { Destroyed.Raise(); }
};
}
