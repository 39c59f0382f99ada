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
/// The immediate-mode GUI, drawn above everything else. Between Begin and Draw its own calls are allowed.
class GuiLayer
{
public:
    explicit GuiLayer(Painter& painter);
    ~GuiLayer();

    void Begin();
    void Draw();
    bool HasBegun() const { return begun; }

private:
    void SetShaders();

    Painter& painter;
    std::unique_ptr<Ogre::OverlaySystem> system;
    Ogre::ImGuiOverlay* overlay; ///< belongs to the system
    bool begun = false;
    bool hasShaders = false;
};
}
