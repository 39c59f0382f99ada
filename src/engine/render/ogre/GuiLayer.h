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
/// Draws above everything else what Dear ImGui has painted in the frames in which it began.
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
    Ogre::ImGuiOverlay* overlay; ///< belongs to the system
    bool begun = false;
    bool hasShaders = false;
};
}
