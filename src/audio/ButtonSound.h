#pragma once

#include "ObjectSound.h"

namespace Trevalo
{
/// Plays a sound at every press of the button on its object.
class ButtonSound : public ObjectSound
{
public:
    ButtonSound() { sound = Sound::Button; }

protected:
    void OnCreate() override;
};
}
