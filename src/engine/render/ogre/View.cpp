/*
 * Connects the engine's frame to a window: the size is taken over at the beginning, then the world
 * is painted, the GUI goes on top, and the finished picture is shown at the end. Everything that
 * needs the window lives in Impl, which Open creates; until then the steps of a frame do nothing.
 * Pictures can also be read back, as textures.
 */
#include "engine/render/View.h"

#include "Device.h"
#include "GuiLayer.h"
#include "Painter.h"
#include "engine/data/File.h"
#include "engine/object/World.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/render/Visibility.h"
#include "engine/render/Window.h"

#include <OgreRenderWindow.h>

namespace engine
{
struct View::Impl
{
    explicit Impl(Window& window) : window(window), device(window), painter(device) {}

    static std::shared_ptr<Texture> Read(Ogre::RenderTarget& target, Ogre::RenderTarget::FrameBuffer buffer)
    {
        const unsigned width = target.getWidth(), height = target.getHeight();
        std::vector<std::uint8_t> rows(std::size_t(width) * height * 4), turned;
        target.copyContentsToMemory(Ogre::Box(0, 0, width, height), Ogre::PixelBox(width, height, 1, Ogre::PF_BYTE_RGBA, rows.data()),
                                    buffer);
        // Rows that come with the upper one first are appended from the last to the first: of
        // three rows, 2, 1 and then 0.
        if (target.requiresTextureFlipping()) // a texture has the lowest row first, as ours have
            turned = std::move(rows);
        else
            for (std::size_t y = height; y-- > 0;)
                turned.insert(turned.end(), &rows[y * width * 4], &rows[y * width * 4] + width * 4);
        // Every fourth byte is alpha, beginning with byte 3. What drawing left there would make
        // the picture partly transparent.
        for (std::size_t i = 3; i < turned.size(); i += 4)
            turned[i] = 255;
        auto made = std::make_shared<Texture>(int(width), int(height));
        made->SetBytes(std::move(turned));
        return made;
    }

    // The order counts: the painter is built on the device and the GUI on the painter, and they
    // are destroyed in reverse.
    Window& window;
    Device device;
    Painter painter;
    std::unique_ptr<GuiLayer> gui; ///< created on first use
};

View::View() { World::Current().Get<Visibility>(); } // Visibility has to run before the view
View::~View() = default;

// Only a reference to the window is kept, so it has to outlive the use of this view.
void View::Open(Window& window)
{
    impl = std::make_unique<Impl>(window);
    Screen::Current() = {window.Width(), window.Height(), window.TouchDensity()};
}

void View::Resize(int width, int height, bool fillsScreen)
{
    if (impl)
        impl->window.Resize(width, height, fillsScreen);
}

void View::OnFrameBegin()
{
    if (!impl)
        return;
    // The density is read only in Open and carried over here.
    Screen::Current() = {impl->window.Width(), impl->window.Height(), Screen::Current().density};
    impl->device.Resize(impl->window);
}

void View::OnDraw()
{
    if (impl)
        impl->painter.Draw(World::Current().Get<Visibility>());
}

// Returns false without a window, in which case no GUI has been begun.
bool View::BeginGui()
{
    if (!impl)
        return false;
    if (!impl->gui)
        impl->gui = std::make_unique<GuiLayer>(impl->painter);
    impl->gui->Begin();
    return true;
}

void View::OnGuiEnd()
{
    if (!impl)
        return;
    if (impl->gui)
        impl->gui->Draw();
    impl->painter.Window().End();
}

void View::OnFrameEnd()
{
    if (!impl)
        return;
    // Has to happen before the buffers are swapped, since the back buffer's content is undefined
    // afterwards. Without a camera the previous picture is kept.
    if (keepsPictures && impl->device.Picture().getNumViewports() > 0) // no camera, nothing to read
        picture = Impl::Read(impl->device.Picture(), Ogre::RenderTarget::FB_BACK);
    impl->device.Picture().swapBuffers();
}

std::shared_ptr<Texture> View::Read(const std::shared_ptr<Texture>& target) const
{
    return impl ? Impl::Read(impl->painter.Target(target), Ogre::RenderTarget::FB_AUTO) : nullptr;
}

// Fails as long as no frame has been read, which takes `keepsPictures`.
bool View::SavePicture(const std::string& path) const { return picture && WriteFile(path, picture->EncodePng()); }
}
