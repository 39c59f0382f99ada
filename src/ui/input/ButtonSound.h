#pragma once

#include "audio/ObjectSound.h"

namespace Trevalo
{
/// Sounds at every press of the button on its object.
class ButtonSound : public ObjectSound
{
protected:
    void OnCreate() override;
};
}
