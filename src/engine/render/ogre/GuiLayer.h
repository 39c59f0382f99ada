#pragma once

#include "Painter.h"

#include <memory>

namespace Ogre
{
class ImGuiOverlay;
class OverlaySystem;
}

namespace engine
{
/// Draws Dear ImGui's output on top of everything else, in frames in which Begin() was called.
class GuiLayer
{
public:
    explicit GuiLayer(Painter& painter);
    ~GuiLayer();

    void Begin();
    void Draw();

private:
    void SetShaders();

    Painter& painter;
    std::unique_ptr<Ogre::OverlaySystem> system;
    Ogre::ImGuiOverlay* overlay; ///< owned by `system`
    bool begun = false;
    bool hasShaders = false;
};
}
