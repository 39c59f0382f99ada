#pragma once

#include "engine/object/System.h"

#include <functional>
#include <memory>
#include <string>

namespace engine
{
class Texture;
class Window;

/// Shows the world in a window: each frame every camera's picture, then the immediate-mode GUI above it.
/// A world without a window has none.
class View : public System
{
public:
    View();
    ~View() override;

    /// The shaders' folder is content/shaders.
    void Open(Window& window, const std::string& shaderFolder);

    /// What the window showed last.
    std::shared_ptr<Texture> Picture() const;
    /// As PNG. False when the file can't be written.
    bool SavePicture(const std::string& path) const;

    void OnDraw() override;
    void OnFrameEnd() override;

private:
    class Impl;
    std::unique_ptr<Impl> impl;
};
}
