#pragma once

#include "engine/object/Component.h"

#include <string>

namespace Trevalo
{
/// Where the alpha textures are, if a component beside the handler says so.
class AlphaTexturePaths
{
public:
    virtual ~AlphaTexturePaths() = default;
    /// Empty for unknown textures.
    virtual std::string AlphaPath(const std::string& texture) const = 0;
};

/// Assigns the alpha texture to sprites whose atlas keeps alpha in a separate file.
class ExClippingShaderHandler : public engine::Component
{
protected:
    void OnCreate() override;

private:
    engine::Routine FindAlphaTextures();
};
}
