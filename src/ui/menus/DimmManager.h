#pragma once

#include "engine/object/Component.h"

#include <string>

namespace Trevalo
{
class Dimmer;
class MenuWindow;

enum class DimmLayer
{
    Background = 0,
    Popup = 1,
    Everything = 2,
    TotalBlack = 3,
    PopupCurrency = 4,
};
void Describe(engine::Names<DimmLayer>& names);

/// Darkens the screen behind menus, and around anything else that asks for it.
class DimmManager : public engine::Component
{
public:
    struct DimmedMenu
    {
        std::string menuName;
        DimmLayer dimmerLayer = DimmLayer::Background;
        static void Describe(engine::Fields<DimmedMenu>& fields);
    };
    struct DimmerSetup
    {
        DimmLayer dimmLayer = DimmLayer::Background;
        engine::Handle<Dimmer> dimmer;
        static void Describe(engine::Fields<DimmerSetup>& fields);
    };

    std::vector<DimmedMenu> dimmMenus;
    std::vector<DimmerSetup> dimmers;

    engine::Event<> DimmerEnabled, DimmerDisabled;

    static void Describe(engine::Fields<DimmManager>& fields);

    /// The scene's, if it has one.
    static engine::Handle<DimmManager> Instance();

    /// Touches stay blocked until every caller that blocked them has released them. Dimming isn't counted.
    void EnableDimm(bool blockTouches, DimmLayer dimmLayer);
    void DisableDimm(bool blockTouches, DimmLayer dimmLayer);
    void EnableDimm(DimmLayer dimmLayer);
    void DisableDimm(DimmLayer dimmLayer);

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    const DimmedMenu* FindMenu(const MenuWindow& window) const;
    engine::Handle<Dimmer> FindDimmer(DimmLayer layer) const;
    void HandleMenuOpen(MenuWindow& window);
    void HandleMenuClose(MenuWindow& window);

    int blockedTouches = 0;
};
}
