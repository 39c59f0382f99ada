/*
 * Component that takes a level from a public field and redraws its bar from it once per frame.
 */
#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Sprite;
}

namespace Trevalo
{
/// A bar whose length shows `currentValue`.
class BrakingMeter : public engine::Component
{
public:
    engine::Handle<engine::Sprite> brakingBar;
    float currentValue = 0; ///< 0 to 1

    static void Describe(engine::Fields<BrakingMeter>& fields);

protected:
    void OnUpdate() override;
};
}
