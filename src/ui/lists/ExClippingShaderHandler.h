#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Gives sprites the texture with their alpha, where an atlas has that in a file of its own.
class ExClippingShaderHandler : public engine::Component
{
protected:
    void OnCreate() override;

private:
    static engine::Routine FindAlphaTextures();
};
}
