#pragma once

#include "engine/object/Component.h"

namespace engine
{
/// Hears the scene from its object's position. Only the oldest active listener counts.
class AudioListener : public Component
{
public:
    bool isMirrored = false; ///< swaps left and right, to match a mirrored picture
};
}
