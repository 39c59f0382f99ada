/*
 * Builds a vehicle's outline from scaled copies of one tile, and the triggers that go with it,
 * both from the bounds that GameManager holds. CreateOutline works out centre, width and length of
 * each strip, and CreateOutlineTile fits a copy to them. The bounds hold half sizes, so they are
 * doubled wherever a full length is needed.
 */
#include "VehiclePlacement.h"

#include "base/util/Util.h"
#include "engine/scene/Template.h"
#include "mission/GameManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<VehiclePlacement> registered;
constexpr Vector3 forward = Vector3::Forward();
constexpr Vector3 right = Vector3::Right();
}

void VehiclePlacement::Describe(Fields<VehiclePlacement>& fields)
{
    fields.Base<PlacementOutline>()
        .Add<&VehiclePlacement::outlineTile, &VehiclePlacement::trailerCabSpacing, &VehiclePlacement::axisForward,
             &VehiclePlacement::axisSideways>();
}

void VehiclePlacement::CreateOutline()
{
    const Gameplay::VehicleSize& size = GameManager::Instance()->VehicleSize;
    const Bounds& total = size.totalBounds;
    const Bounds& cab = size.cabBounds;
    const float w = defaultOutlineWidth;
    // The strip lies just outside the bounds: with a half width of 1.25 and w at 0.2, its centre
    // is at 1.35 and its inner edge at 1.25. The total width counts for the cab too, so that its
    // sides line up with the trailer's.
    const float side = total.extents[axisSideways] + w / 2;
    const float cabLength = cab.extents[axisForward] * 2;
    const float cabWidth = cab.extents[axisSideways] * 2 + 2 * w;
    const float totalWidth = total.extents[axisSideways] * 2 + 2 * w;

    CreateOutlineTile("CabinFront", *cabOutline, cab.center + forward * (cab.extents[axisForward] + w / 2), cabWidth, w);
    CreateOutlineTile("CabinLeft", *cabOutline, cab.center - right * side, w, cabLength);
    CreateOutlineTile("CabinRight", *cabOutline, cab.center + right * side, w, cabLength);
    // Without a trailer the cab's back closes the outline; with one, TrailerBack does, and no
    // strip crosses the gap behind the cab.
    if (trailerOutlines.empty())
        return CreateOutlineTile("CabinBack", *cabOutline, cab.center - forward * (cab.extents[axisForward] + w / 2), totalWidth, w);

    SceneObject& trailer = *trailerOutlines.front();
    const float length = total.extents[axisForward] * 2 - cabLength - trailerCabSpacing / 2;
    const Vector3 middle = total.center - forward * (total.extents[axisForward] - length / 2 + trailerCabSpacing);
    CreateOutlineTile("TrailerLeft", trailer, middle - right * side, w, length);
    CreateOutlineTile("TrailerRight", trailer, middle + right * side, w, length);
    CreateOutlineTile("TrailerBack", trailer, total.center - forward * (total.extents[axisForward] + w / 2), totalWidth, w);
}

void VehiclePlacement::CreateOutlineTile(const char* name, SceneObject& parent, const Vector3& center, float width, float length)
{
    const Handle<SceneObject> tile = outlineTile->Copy({.parent = &parent, .name = name});
    const Vector3 size = Util::CalculateObjectBounds(*tile).extents * 2;
    tile->SetPosition(center);
    // A tile that measures 2 m needs a scale of 0.1 for a strip of 0.2, so its size along x and z
    // must not be 0.
    tile->SetLocalScale({width / size.x, 1, length / size.z});
    Vector3 place = tile->LocalPosition();
    // The centre comes from the bounds and may be well above the ground; height 0 puts the tile
    // level with its parent.
    place.y = 0;
    tile->SetLocalPosition(place);
}

void VehiclePlacement::CreateTriggers()
{
    const Gameplay::VehicleSize& size = GameManager::Instance()->VehicleSize;
    const auto create = [this](SceneObject& outline, const Bounds& bounds, const char* tag) {
        Vector3 place = outline.Position();
        place.y = 0; // CreatePlacementTrigger lowers the outline to the ground first
        CreatePlacementTrigger(outline, bounds.extents * 2, bounds.center - place, tag);
    };
    create(*cabOutline, size.cabBounds, "TruckPlacement");
    // Outlines and bounds pair up by index, so there must be bounds for each trailer outline.
    for (std::size_t i = 0; i < trailerOutlines.size(); ++i)
        create(*trailerOutlines[i], size.trailersBounds[i], "TrailerPlacement");
}
}
