#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Events about the person or fire that is being attended to. Rescues raise them, and the outside camera turns there.
struct WorthSeeing
{
    static inline engine::Event<engine::SceneObject&, bool> Begins; ///< the bool is true for a person
    static inline engine::Event<> Ends;
};
}
