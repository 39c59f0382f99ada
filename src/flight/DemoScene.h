#pragma once

#include "engine/object/Component.h"

#include <array>

namespace Trevalo
{
class HeliController;

/// A window to tune the helicopter with, in its own scene.
class DemoScene : public engine::Component
{
protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;
    void OnGui() override;

private:
    std::array<float, 9> Values() const;
    void SetValues(const std::array<float, 9>& now);

    engine::Handle<HeliController> _heli;
    std::array<bool, 2> boolbalues{}; ///< initial values of the two toggles
    std::array<float, 9> values{};
    bool _showWindow = false;
};
}
