#pragma once

#include "PlacementOutline.h"

namespace Trevalo
{
/// The outline laid out of tiles, one for each side.
class VehiclePlacement : public PlacementOutline
{
public:
    std::shared_ptr<engine::Template> outlineTile;
    float trailerCabSpacing = 0.5f; ///< metres
    // Axes of the vehicle's bounds for its length and width: 0 x, 1 y, 2 z.
    int axisForward = 2;
    int axisSideways = 0;

    static void Describe(engine::Fields<VehiclePlacement>& fields);

protected:
    void CreateOutline() override;
    void CreateTriggers() override;

private:
    void CreateOutlineTile(const char* name, engine::SceneObject& parent, const engine::Vector3& center, float width, float length);
};
}
