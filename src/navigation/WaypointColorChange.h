/*
 * Declares a component that holds a wanted and a default material for two optional renderers;
 * ChangeMaterial applies the first, a restart the second.
 */
#pragma once

#include "engine/object/Component.h"

#include <memory>

namespace engine
{
class Material;
class MeshRenderer;
}

namespace Trevalo
{
/// Gives a waypoint's model another material until the game starts anew.
class WaypointColorChange : public engine::Component
{
public:
    std::shared_ptr<engine::Material> materialWanted;
    engine::Handle<engine::MeshRenderer> meshRen1;
    engine::Handle<engine::MeshRenderer> meshRen2;

    static void Describe(engine::Fields<WaypointColorChange>& fields);

    void ChangeMaterial() { SetMaterial(materialWanted); }

protected:
    void OnStart() override;

private:
    void SetMaterial(const std::shared_ptr<engine::Material>& material);

    // Empty until OnStart finds a renderer; without one, no restart handler is registered either.
    std::shared_ptr<engine::Material> materialDefault;
};
}
