#pragma once

#include <cstdint>
#include <memory>

#include <OgrePrerequisites.h>

namespace engine
{
class Window;

/// OGRE itself: its root, the render system, and the picture in the window.
class Device
{
public:
    explicit Device(const Window& window);
    ~Device();

    Ogre::RenderWindow& Picture() const { return *picture; }
    /// To the window's present size.
    void Resize(const Window& window);
    /// The shaders are GLSL ES.
    bool IsEmbedded() const { return embedded; }
    /// There is no graphics card.
    bool IsSoftware() const { return software; }
    /// The driver begins with what it was given so far, instead of waiting for the rest.
    void Flush() const { flush(); }

private:
    class Lines;

    std::unique_ptr<Lines> lines;
    std::unique_ptr<Ogre::LogManager> log;
    std::unique_ptr<Ogre::Root> root;
    Ogre::RenderWindow* picture = nullptr;
    bool embedded = false;
    bool software = false;
    void (*flush)() = nullptr;
};
}
