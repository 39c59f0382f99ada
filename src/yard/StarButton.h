#pragma once

#include "engine/object/Component.h"

namespace engine
{
class AudioSource;
class TextSprite;
}

namespace Yard
{
/// A picture on the HUD that counts the clicks on it.
class StarButton : public engine::Component
{
public:
    engine::Handle<engine::TextSprite> label;

    static void Describe(engine::Fields<StarButton>& fields);

protected:
    void OnUpdate() override;

private:
    int clicks = 0;
    float pop = 0; ///< 1 at the click, then falling
};
}
