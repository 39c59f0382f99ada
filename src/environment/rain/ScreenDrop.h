#pragma once

#include "engine/math/Vector3.h"
#include "engine/object/Component.h"

namespace engine
{
class Renderer;
}

namespace Trevalo::Weather
{
class RainSystem;

/// A drop on the lens. It runs outwards as the vehicle drives, and fades.
class ScreenDrop : public engine::Component
{
public:
    void Initialize(RainSystem& rainSystem);
    bool IsFree() const;
    virtual void Spawn(const engine::Vector3& place);
    virtual void SlipDrop();
    void DisableDrop();

protected:
    void OnUpdate() override;
    void Begin(const engine::Vector3& place, float smallest, float largest);
    void Slip(float slip);

    engine::Handle<RainSystem> system;
    engine::Vector3 direction;

private:
    engine::Handle<engine::Renderer> renderer;
    float currentTime = 0; ///< of its life, 0 to 1
    float randomSpeed = 1;
    float randomTime = 0;
};

/// A drop on the windscreen. The wipers remove it.
class GlassDrop : public ScreenDrop
{
public:
    void Spawn(const engine::Vector3& place) override;
    void SlipDrop() override;
};
}
