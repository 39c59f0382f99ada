#pragma once

#include "engine/object/Event.h"

namespace Trevalo
{
/// Told by every hint that is shown. The light bars of vehicles hear it.
struct UrgentHint
{
    static inline engine::Event<bool> Shown; ///< whether one drives there with blue light and siren
};
}
