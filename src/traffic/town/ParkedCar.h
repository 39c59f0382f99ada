#pragma once

#include "engine/object/Component.h"

namespace Trevalo::Traffic_v2
{
/// Stands at the kerb, along its street. The guidance leads past it.
class ParkedCar : public engine::Component
{
};
}
