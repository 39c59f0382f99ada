#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Assigns the alpha texture to sprites whose atlas keeps alpha in a separate file.
class ExClippingShaderHandler : public engine::Component
{
protected:
    void OnCreate() override;

private:
    static engine::Routine FindAlphaTextures();
};
}
