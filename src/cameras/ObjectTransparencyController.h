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
/// Can make the player's vehicle see-through, with its trailers and who has come aboard, until the mission ends.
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
        std::vector<std::shared_ptr<engine::Material>> materials; ///< its own; other things may share them
    };

    std::vector<Part> parts; ///< none while it isn't see-through
    bool currentTransparencyState = false;
};
}
