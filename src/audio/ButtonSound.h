#pragma once

#include "ObjectSound.h"

namespace Trevalo
{
/// Sounds at every press of the button on its object.
class ButtonSound : public ObjectSound
{
public:
    ButtonSound() { sound = Sound::Button; }

protected:
    void OnCreate() override;
};
}
