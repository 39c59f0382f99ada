#pragma once

#include "engine/object/Component.h"

namespace Trevalo::Waypoints
{
/// A place on a level's route. So far no level has one.
class Waypoint : public engine::Component
{
};
}
