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
    /// All enabled renderers, which could be seen or cast a shadow.
    const std::vector<Renderer*>& Renderers() const { return renderers; }

    /// Warms up the shaders: the next frame draws each material once, too small to be seen. A driver may take a tenth of a second when it
    /// first draws with a program, so call this behind a loading screen. Does nothing where nothing is drawn.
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
