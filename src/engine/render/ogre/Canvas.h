#pragma once

#include "Fingerprint.h"
#include "engine/math/Rect.h"

#include <OgrePrerequisites.h>

#include <vector>

namespace engine
{
class Camera;
class Stage;

/// A render target, the window or a texture, with a viewport for each camera.
class Canvas
{
public:
    Fingerprint shown; ///< fingerprint of what was drawn last, for a target that keeps its picture

    Canvas(Stage& stage, Ogre::RenderTarget& target) : stage(stage), target(target) {}

    /// Called before the first and after the last picture of a frame.
    void Begin();
    void End();
    /// The viewport for the next camera, cleared as it says.
    Ogre::Viewport& Next(const Camera& camera);
    /// A viewport that covers the whole target and clears nothing.
    Ogre::Viewport& Next();
    Ogre::RenderTarget& Target() const { return target; }

private:
    Ogre::Viewport& Place(const Rect& part);

    Stage& stage;
    Ogre::RenderTarget& target;
    std::vector<Ogre::Viewport*> places;
    std::size_t used = 0;
};
}
