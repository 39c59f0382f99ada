/*
 * Fades a screen layer in when a listed menu starts to open, and out when the last menu that needs
 * the layer starts to close. One table leads from the menu's name to a layer, the other from the
 * layer to its Dimmer. Other code can call EnableDimm and DisableDimm directly and may block
 * touches along with the dimming. The number of such blocks is kept here, while the dimming itself
 * is simply on or off for each layer.
 */
#include "DimmManager.h"

#include "Dimmer.h"
#include "MenuManager.h"
#include "MenuWindow.h"
#include "base/startup/KeltoSceneManager.h"
#include "engine/object/World.h"
#include "ui/input/DragObserver.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const engine::Registered<DimmManager> registered;

/// The pages of the main menu leave the dimming as it is.
bool KeepsDimming(const MenuWindow& window)
{
    const std::string& name = window.Object().Name();
    // The names count in the menu scene alone; elsewhere a window called "Shop" dims as its entry
    // says.
    return KeltoSceneManager::CurrentSceneEquals(KeltoSceneManager::MenuSceneName) &&
           (name == "Levels" || name == "GameMode" || name == "Shop");
}
}

void Describe(engine::Names<DimmLayer>& names)
{
    names.Add<DimmLayer::Background, DimmLayer::Popup, DimmLayer::Everything, DimmLayer::TotalBlack, DimmLayer::PopupCurrency>();
}

void DimmManager::DimmedMenu::Describe(engine::Fields<DimmedMenu>& fields)
{
    fields.Add<&DimmedMenu::menuName, &DimmedMenu::dimmerLayer>();
}

void DimmManager::DimmerSetup::Describe(engine::Fields<DimmerSetup>& fields)
{
    fields.Add<&DimmerSetup::dimmLayer, &DimmerSetup::dimmer>();
}

void DimmManager::Describe(engine::Fields<DimmManager>& fields) { fields.Add<&DimmManager::dimmMenus, &DimmManager::dimmers>(); }

engine::Handle<DimmManager> DimmManager::Instance() { return engine::World::Current().Find<DimmManager>(); }

void DimmManager::OnCreate()
{
    On(MenuManager::Instance().MenuOpen, &DimmManager::HandleMenuOpen);
    On(MenuManager::Instance().MenuClose, &DimmManager::HandleMenuClose);
    for (const DimmerSetup& setup : dimmers)
        if (setup.dimmer)
        {
            // Passes the event on without its argument, so listeners here learn that a layer has
            // finished fading but not which one.
            On(setup.dimmer->DimmerEnabled, [this] { DimmerEnabled.Raise(); });
            On(setup.dimmer->DimmerDisabled, [this] { DimmerDisabled.Raise(); });
        }
}

void DimmManager::OnDestroy()
{
    // DragObserver is reached through a static call, so a block left on would outlast this object.
    if (blockedTouches > 0)
        DragObserver::SetBlockTouches(false);
}

const DimmManager::DimmedMenu* DimmManager::FindMenu(const MenuWindow& window) const
{
    // The first entry with the name wins. The result points into dimmMenus, so it holds until that
    // vector changes.
    const auto found = std::ranges::find(dimmMenus, window.Object().Name(), &DimmedMenu::menuName);
    return found == dimmMenus.end() ? nullptr : &*found;
}

engine::Handle<Dimmer> DimmManager::FindDimmer(DimmLayer layer) const
{
    const auto found = std::ranges::find(dimmers, layer, &DimmerSetup::dimmLayer);
    // A layer without a setup gives a null handle, which the callers test, so requests for it do
    // nothing.
    return found == dimmers.end() ? nullptr : found->dimmer;
}

void DimmManager::HandleMenuOpen(MenuWindow& window)
{
    const DimmedMenu* entry = FindMenu(window);
    if (entry && !KeepsDimming(window))
        EnableDimm(entry->dimmerLayer);
}

void DimmManager::HandleMenuClose(MenuWindow& window)
{
    const DimmedMenu* entry = FindMenu(window);
    if (!entry || KeepsDimming(window))
        return;
    // Another listed menu on the same layer keeps it dark. If two popups share Popup and one
    // closes, the layer stays; when the second closes, nothing needs it and it fades out. The
    // closing window itself never counts.
    const auto needsIt = [&](const DimmedMenu& other) {
        const engine::Handle<MenuWindow> open = MenuManager::Instance().GetMenu(other.menuName);
        return open && open != &window && open->IsOpenOrOpening() && other.dimmerLayer == entry->dimmerLayer;
    };
    if (std::ranges::none_of(dimmMenus, needsIt))
        DisableDimm(entry->dimmerLayer);
}

void DimmManager::EnableDimm(bool blockTouches, DimmLayer dimmLayer)
{
    // The first block and the last release reach DragObserver. With two callers the count goes 0,
    // 1, 2 and touches are blocked at the first step; on the way back they are freed at the step
    // from 1 to 0.
    if (blockTouches && blockedTouches++ == 0)
        DragObserver::SetBlockTouches(true);
    EnableDimm(dimmLayer);
}

void DimmManager::DisableDimm(bool blockTouches, DimmLayer dimmLayer)
{
    // A release without a matching block leaves the count at 0, so it can't cancel a block made
    // later.
    if (blockTouches && blockedTouches > 0 && --blockedTouches == 0)
        DragObserver::SetBlockTouches(false);
    DisableDimm(dimmLayer);
}

void DimmManager::EnableDimm(DimmLayer dimmLayer)
{
    const engine::Handle<Dimmer> dimmer = FindDimmer(dimmLayer);
    // A layer that is dark or fading in is left alone, so a second request doesn't restart its
    // fade.
    if (dimmer && !dimmer->IsDimming())
        dimmer->EnableDimm();
}

void DimmManager::DisableDimm(DimmLayer dimmLayer)
{
    const engine::Handle<Dimmer> dimmer = FindDimmer(dimmLayer);
    if (dimmer && dimmer->IsDimming())
        dimmer->DisableDimm();
}
}
