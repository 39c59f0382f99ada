#pragma once

#include "engine/object/Component.h"
#include "engine/object/World.h"

namespace Trevalo
{
/// Flies the helicopter of a level. So far no level has one.
class HeliController : public engine::Component
{
public:
    static engine::Handle<HeliController> Instance() { return engine::World::Current().Find<HeliController>(); }
};
}
