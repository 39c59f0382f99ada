#pragma once

#include "engine/object/Component.h"

#include <memory>
#include <vector>

namespace engine
{
class Material;
class MeshRenderer;
class SceneObject;
}

namespace Trevalo
{
/// Can make a vehicle see-through, until its mission ends.
class ObjectTransparencyController : public engine::Component
{
public:
    /// With all that is below them, and who has come aboard.
    void Init(std::vector<engine::Handle<engine::SceneObject>> objects);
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
    void Forget();

    std::vector<engine::Handle<engine::SceneObject>> vehicle;
    std::vector<Part> parts; ///< none while it isn't see-through
};
}
