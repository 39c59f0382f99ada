#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Who is being helped just now. Rescues tell it, and the outside camera turns there.
struct WorthSeeing
{
    static inline engine::Event<engine::SceneObject&, bool> Begins; ///< whether it is a person
    static inline engine::Event<> Ends;
};
}
