#pragma once

#include "engine/math/Vector3.h"
#include "engine/object/Component.h"

#include <span>

namespace engine
{
class Mesh;
}

namespace Trevalo::Traffic_v2
{
/// The guidance's route as a ribbon: above the town for the mini-map's camera, or flat on the map.
class GPSPath : public engine::Component
{
public:
    int chunkCount = 100; ///< route points that it can show
    bool isMap = false;
    float modifier = 0.5f; ///< map units per metre
    float halfWidth = 3;   ///< metres

    static void Describe(engine::Fields<GPSPath>& fields);

    /// Two vertices for each point, on both sides of the line. Corners are cut where they would be too long.
    static std::vector<engine::Vector3> Ribbon(std::span<const engine::Vector3> points, float halfWidth);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void UpdatePath();

    std::shared_ptr<engine::Mesh> mesh;
    float shownProgress = 0; ///< progress along the route when the ribbon was built, in metres
};
}
