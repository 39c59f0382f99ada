#pragma once

#include "engine/object/System.h"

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

    void Open(Window& window);
    void Resize(int width, int height, bool fillsScreen); ///< the window

    /// Keeps a copy of each frame from now on: once a window shows it, it can't be read any more.
    void KeepPictures() { keepsPictures = true; }
    /// The last frame that was kept, or null.
    const std::shared_ptr<Texture>& Picture() const { return picture; }
    /// As PNG. False when there is none or the file can't be written.
    bool SavePicture(const std::string& path) const;

    /// A copy of what a camera has drawn into this texture; null without a window.
    std::shared_ptr<Texture> Read(const std::shared_ptr<Texture>& target) const;

    /// Starts drawing Dear ImGui's output in this frame. False without a window.
    bool BeginGui();

    void OnFrameBegin() override;
    void OnDraw() override;
    void OnGuiEnd() override;
    void OnFrameEnd() override;

private:
    struct Impl;
    std::unique_ptr<Impl> impl;
    std::shared_ptr<Texture> picture;
    bool keepsPictures = false;
};
}
