#pragma once

#include "engine/math/Color.h"
#include "engine/object/Component.h"

#include <memory>
#include <vector>

namespace engine
{
class Material;
class SceneObject;
struct Shader;
}

namespace Trevalo
{
/// Can make a vehicle see-through, until its mission ends.
class ObjectTransparencyController : public engine::Component
{
public:
    /// Takes the materials of all that is at and below the objects.
    void Init(const std::vector<engine::Handle<engine::SceneObject>>& objects);
    void SetTransparency(bool value);

protected:
    void OnCreate() override;
    void OnDestroy() override { SetTransparency(false); }

private:
    struct Look
    {
        std::shared_ptr<engine::Material> material;
        const engine::Shader* shader; ///< its own
        engine::Color color;
    };
    void Forget();

    std::vector<Look> looks;
    bool currentTransparencyState = false;
};
}
