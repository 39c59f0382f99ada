#pragma once

#include "engine/object/Handle.h"
#include "engine/object/System.h"

#include <vector>

namespace engine
{
class Camera;
class Renderer;

/// Finds out each frame which renderers each camera sees, with or without a window, and tells the components of an
/// object when the first camera begins to see it and when the last one stops.
class Visibility : public System
{
public:
    struct Picture
    {
        Handle<Camera> camera;
        std::vector<Renderer*> renderers; ///< valid until the frame's drawing ends
    };

    void OnDraw() override;

    /// In the order of drawing.
    const std::vector<Picture>& Pictures() const { return pictures; }
    /// All that could be seen or cast a shadow.
    const std::vector<Renderer*>& Renderers() const { return renderers; }

    /// The next picture draws each material once, as a point that nobody sees: the driver makes a program ready when it first draws with
    /// it, and takes up to a tenth of a second for that. That belongs behind a loading screen. Nothing happens where nothing is drawn.
    static void MeetMaterials();
    bool MeetsMaterials() const { return isMeeting; }

private:
    void Notify(const std::vector<Handle<Renderer>>& before);

    std::vector<Picture> pictures;
    std::vector<Renderer*> renderers;
    std::vector<Handle<Renderer>> seen;
    bool isMeeting = false;
};
}
