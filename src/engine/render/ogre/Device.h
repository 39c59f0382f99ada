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
    /// Takes on the window's present size.
    void Resize(const Window& window);
    /// Whether it is OpenGL ES, whose shaders are GLSL ES.
    bool IsEmbedded() const { return embedded; }
    /// Whether it draws in software, without a graphics card.
    bool IsSoftware() const { return software; }
    /// Makes the driver begin with the commands so far, instead of waiting for more.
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
