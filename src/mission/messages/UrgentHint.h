#pragma once

#include "engine/object/Event.h"

namespace Trevalo
{
/// Raised when the hint on the screen changes, for the light bars of vehicles.
struct UrgentHint
{
    static inline engine::Event<bool> Shown; ///< whether the hint calls for blue lights and siren
};
}
