#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// The camera that follows the player's vehicle, as far as vehicles need to know.
class ViewFromOutside : public engine::Component
{
public:
    virtual float Nearness() const = 0; ///< 1 at the camera's shortest distance, less further away
};
}
