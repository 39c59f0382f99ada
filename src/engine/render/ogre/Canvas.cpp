#include "Canvas.h"

#include "Stage.h"
#include "engine/render/Camera.h"

#include <OgreRenderTarget.h>
#include <OgreViewport.h>

namespace engine
{
namespace
{
/// Cleared together, since they share a buffer: in software it takes longer to clear only one of them.
constexpr unsigned depth = Ogre::FBT_DEPTH | Ogre::FBT_STENCIL;
}

void Canvas::Begin()
{
    target._beginUpdate();
    used = 0;
}

void Canvas::End()
{
    target._endUpdate();
    if (!target.isPrimary())
        target.swapBuffers(); // resolves multisampling; the window's picture is shown at the end of the frame
}

Ogre::Viewport& Canvas::Place(const Rect& part)
{
    if (used == places.size())
    {
        places.push_back(target.addViewport(&stage.Eye(), int(used)));
        places.back()->setOverlaysEnabled(false);
    }
    Ogre::Viewport& place = *places[used++];
    const float top = 1 - part.Top(); // OGRE counts from the upper left
    if (place.getLeft() != part.x || place.getTop() != top || place.getWidth() != part.width || place.getHeight() != part.height)
        place.setDimensions(part.x, top, part.width, part.height);
    return place;
}

Ogre::Viewport& Canvas::Next(const Camera& camera)
{
    Ogre::Viewport& place = Place(camera.viewport);
    const Color& c = camera.background;
    place.setBackgroundColour(Ogre::ColourValue(c.r, c.g, c.b, c.a));
    switch (camera.clear)
    {
    case Camera::Clear::Sky: // the sky covers everything
        place.setClearEveryFrame(true, camera.orthographic ? Ogre::FBT_COLOUR | depth : depth);
        break;
    case Camera::Clear::SolidColor: place.setClearEveryFrame(true, Ogre::FBT_COLOUR | depth); break;
    case Camera::Clear::Depth: place.setClearEveryFrame(true, depth); break;
    case Camera::Clear::Nothing: place.setClearEveryFrame(false); break;
    }
    return place;
}

Ogre::Viewport& Canvas::Next()
{
    Ogre::Viewport& place = Place({0, 0, 1, 1});
    place.setClearEveryFrame(false);
    return place;
}
}
