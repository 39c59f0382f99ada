#pragma once

#include "engine/object/Component.h"

namespace engine
{
/// Hears the scene from where its object stands. The oldest active one counts.
class AudioListener : public Component
{
public:
    bool isMirrored = false; ///< hears on the left what stands on its right, as who sees a mirrored picture
};
}
