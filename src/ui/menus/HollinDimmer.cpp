/*
 * Fades the mesh to the colour listed for a menu when that menu starts to open, and back to the
 * default when it starts to close, if its entry asks for that. OnCreate sets the renderer and the
 * first colour before the handlers added in OnStart can start a fade.
 */
#include "HollinDimmer.h"

#include "MenuManager.h"
#include "MenuWindow.h"
#include "VertexFade.h"
#include "base/util/Util.h"
#include "engine/render/MeshRenderer.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const engine::Registered<HollinDimmer> registered;
}

void HollinDimmer::DimHelperClass::Describe(engine::Fields<DimHelperClass>& fields)
{
    fields.Add<&DimHelperClass::menuName, &DimHelperClass::dimColor, &DimHelperClass::goToDefaultOnMenuClose>();
}

void HollinDimmer::Describe(engine::Fields<HollinDimmer>& fields)
{
    fields.Add<&HollinDimmer::defaultColor, &HollinDimmer::menus, &HollinDimmer::animationTime>();
}

void HollinDimmer::OnCreate()
{
    renderer = Get<engine::MeshRenderer>();
    Util::SetMeshColors(*renderer->SharedMesh(), defaultColor);
    // A default with alpha 0 would draw nothing, so the renderer starts disabled.
    renderer->SetEnabled(defaultColor.a != 0);
}

void HollinDimmer::OnStart()
{
    On(MenuManager::Instance().MenuOpen, [this](MenuWindow& window) {
        // A window without an entry leaves the colour as it is.
        if (const DimHelperClass* entry = Find(window))
            FadeTo(entry->dimColor);
    });
    On(MenuManager::Instance().MenuClose, [this](MenuWindow& window) {
        const DimHelperClass* entry = Find(window);
        // Without the flag the menu's colour stays after it closes, until another listed menu
        // changes it.
        if (entry && entry->goToDefaultOnMenuClose)
            FadeTo(defaultColor);
    });
}

const HollinDimmer::DimHelperClass* HollinDimmer::Find(const MenuWindow& window) const
{
    const auto found = std::ranges::find(menus, window.Object().Name(), &DimHelperClass::menuName);
    return found == menus.end() ? nullptr : &*found;
}

void HollinDimmer::FadeTo(const engine::Color& color) { StartRoutine(FadeVertexColors(renderer, {color}, animationTime, false), "fade"); }
}
