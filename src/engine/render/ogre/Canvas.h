#pragma once

#include "Fingerprint.h"
#include "engine/math/Rect.h"

#include <OgrePrerequisites.h>

#include <vector>

namespace engine
{
class Camera;
class Stage;

/// Something to draw on, the window or a texture, with a place for each camera's picture.
class Canvas
{
public:
    Fingerprint shown; ///< of what was drawn last, where it is kept

    Canvas(Stage& stage, Ogre::RenderTarget& target) : stage(stage), target(target) {}

    /// From the first picture of a frame to the last.
    void Begin();
    void End();
    /// For the next picture, cleared as the camera says.
    Ogre::Viewport& Next(const Camera& camera);
    /// For something that covers everything and clears nothing.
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
