#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Plays the sound of its object.
class ObjectSound : public engine::Component
{
public:
    virtual void Play();
};
}
