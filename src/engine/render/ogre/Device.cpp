/*
 * Starts OGRE on a window that already exists. The constructor redirects the log, tries desktop
 * OpenGL and then OpenGL ES, and wraps the window in a render target; if no way works, it throws.
 * Afterwards Resize() must be called when the window's size changes, as OGRE doesn't follow it.
 */
#include "Device.h"

#include "engine/data/Log.h"
#include "engine/render/Window.h"

#include <OgreLogManager.h>
#include <OgreRenderSystem.h>
#include <OgreRenderWindow.h>
#include <OgreRoot.h>
#include <OgreViewport.h>
#include <SDL_video.h>

namespace engine
{
/// Forwards OGRE's warnings and errors to our log, and drops the rest.
class Device::Lines : public Ogre::LogListener
{
    void messageLogged(const Ogre::String& message, Ogre::LogMessageLevel level, bool, const Ogre::String&, bool&) override
    {
        if (level == Ogre::LML_CRITICAL)
            Log().Error(message);
        else if (level == Ogre::LML_WARNING)
            Log().Warning(message);
    }
};

namespace
{
/// OGRE only updates the size of windows that it has created: for ours these members have to be set by hand.
struct Size : Ogre::RenderTarget
{
    // Naming the protected members through a derived class gives pointers to members of
    // RenderTarget. They work on any render target, so no Size is ever created.
    static auto Width() { return &Size::mWidth; }
    static auto Height() { return &Size::mHeight; }
};

bool Load(Ogre::Root& root, const std::string& name)
{
    try
    {
        root.loadPlugin(OGRE_PLUGINS "/" + name);
        // Takes the last renderer in the list, so that a second attempt gets the plugin just
        // loaded and not an earlier one that failed.
        root.setRenderSystem(root.getAvailableRenderers().back());
        // False: OGRE shall not open a window of its own.
        root.initialise(false);
        return true;
    }
    catch (const Ogre::Exception& error)
    {
        Log().Warning(error.getFullDescription());
        return false;
    }
}
}

Device::Device(const Window& window) : lines(std::make_unique<Lines>()), log(std::make_unique<Ogre::LogManager>())
{
    // The log manager has to exist before the root, which would otherwise make its own. The flags
    // make this the default log, without debugger output and without a file. Members are destroyed
    // in reverse order, so the root can still log while it shuts down.
    log->createLog("", true, false, true)->addListener(lines.get());
    root = std::make_unique<Ogre::Root>("", "", "");
    if (!Load(*root, "RenderSystem_GL3Plus"))
    {
        embedded = true;
        if (!Load(*root, "RenderSystem_GLES2"))
            throw std::runtime_error("OGRE finds no way to draw");
    }
    Ogre::NameValuePairList parameters{{"externalWindowHandle", std::to_string(window.Handle())}, {"vsync", "false"}};
    try
    {
        picture = root->createRenderWindow("", unsigned(window.Width()), unsigned(window.Height()), false, &parameters);
    }
    catch (const Ogre::Exception& error)
    {
        const std::string reason = error.getDescription();
        root.release(); // without a window its destructor crashes
        throw std::runtime_error("the graphics driver has no OpenGL 3.3 (" + reason + ")");
    }
    // The window is drawn when our code says so, not by OGRE's own frame loop, and goes on without
    // the focus.
    picture->setAutoUpdated(false);
    picture->setDeactivateOnFocusChange(false);
    const std::string& card = root->getRenderSystem()->getCapabilities()->getDeviceName();
    // These are the names of Mesa's software renderers.
    software = card.find("llvmpipe") != std::string::npos || card.find("softpipe") != std::string::npos;
    flush = reinterpret_cast<void (*)()>(SDL_GL_GetProcAddress("glFlush"));
}

Device::~Device() = default;

void Device::Resize(const Window& window)
{
    const unsigned width = unsigned(window.Width()), height = unsigned(window.Height());
    if (picture->getWidth() == width && picture->getHeight() == height)
        return;
    picture->*Size::Width() = width;
    picture->*Size::Height() = height;
    // Viewports keep their size in pixels, worked out from fractions of the target, so they have
    // to be computed again.
    for (unsigned short i = 0; i < picture->getNumViewports(); ++i)
        picture->getViewport(i)->_updateDimensions();
}
}
