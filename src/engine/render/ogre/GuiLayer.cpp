/*
 * Shows what ImGui has built for the frame through OGRE's overlay system. The constructor
 * registers that system with the painter's scene and adds the overlay, and the destructor
 * unregisters it. Begin() marks the frame and makes sure the shaders are set. Draw() uses up the
 * mark, so a frame without Begin() draws nothing here.
 */
#include "GuiLayer.h"

#include "engine/gui/GuiContext.h"

#include <OgreImGuiOverlay.h>
#include <OgreMaterialManager.h>
#include <OgreOverlayManager.h>
#include <OgreOverlaySystem.h>
#include <OgreRenderTarget.h>
#include <OgreTechnique.h>
#include <OgreTextureUnitState.h>
#include <OgreViewport.h>

namespace engine
{
GuiLayer::GuiLayer(Painter& painter) : painter(painter), system(std::make_unique<Ogre::OverlaySystem>()), overlay(new Ogre::ImGuiOverlay)
{
    // The scene calls the system while it draws, so the destructor has to take it out before the
    // system is destroyed.
    painter.Scene().addRenderQueueListener(system.get());
    ImGuiIO& io = ImGui::GetIO();
    // Without a file name ImGui neither loads nor saves window positions.
    io.IniFilename = nullptr;
    LoadGuiFont(*io.Fonts);
    Ogre::OverlayManager::getSingleton().addOverlay(overlay);
    overlay->show();
}

GuiLayer::~GuiLayer() { painter.Scene().removeRenderQueueListener(system.get()); }

void GuiLayer::Begin()
{
    // Tried again in each marked frame until the material exists.
    if (!hasShaders)
        SetShaders();
    begun = true;
}

/// Gives ImGui's material our own shaders, in place of those that OGRE would generate.
void GuiLayer::SetShaders()
{
    const Ogre::MaterialPtr material = Ogre::MaterialManager::getSingleton().getByName("ImGui/material", Ogre::RGN_INTERNAL);
    if (!material)
        return;
    Ogre::Pass& pass = *material->getTechnique(0)->getPass(0);
    pass.setVertexProgram(painter.Shaders().Get("gui.vert", "")->getName());
    pass.setFragmentProgram(painter.Shaders().Get("gui.frag", "")->getName());
    pass.getVertexProgramParameters()->setNamedAutoConstant("worldViewProjection", Ogre::GpuProgramParameters::ACT_WORLDVIEWPROJ_MATRIX);
    pass.getFragmentProgramParameters()->setNamedConstant("mainTexture", 0);
    pass.getTextureUnitState(0)->setTextureFiltering(Ogre::TFO_BILINEAR); // letters are drawn in other sizes than the font's
    hasShaders = true;
}

void GuiLayer::Draw()
{
    if (!begun)
        return;
    begun = false;
    Ogre::Viewport& place = painter.Window().Next();
    place.setOverlaysEnabled(true);
    // The lists are empty, so this pass is there for the overlays alone.
    painter.Scene().Draw(painter.Window().Target(), place, {}, {}, {});
    place.setOverlaysEnabled(false);
}
}
