#pragma once

#include "engine/object/Component.h"

#include <memory>
#include <vector>

namespace engine
{
class Material;
class MeshRenderer;
}

namespace Trevalo
{
/// Can make the player's vehicle see-through, with its trailers and passengers, until the mission ends.
class ObjectTransparencyController : public engine::Component
{
public:
    void SetTransparency(bool value);

protected:
    void OnCreate() override;
    void OnDestroy() override { SetTransparency(false); }

private:
    struct Part
    {
        engine::Handle<engine::MeshRenderer> renderer;
        std::vector<std::shared_ptr<engine::Material>> materials; ///< the original ones, which other objects may share
    };

    std::vector<Part> parts; ///< empty while the vehicle is opaque
    bool currentTransparencyState = false;
};
}
