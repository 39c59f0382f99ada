#pragma once

#include "engine/math/Color.h"
#include "engine/object/Component.h"

namespace engine
{
/// The sun: shines along its object's forward axis. The scene's first active one counts.
class Light : public Component
{
public:
    Color color = Color::Hex(0xFFE4BE);
    float intensity = 1.34f;
    bool castsShadows = true;

    static void Describe(Fields<Light>& fields);
};
}
