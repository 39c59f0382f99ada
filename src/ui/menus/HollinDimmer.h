/*
 * Declares a component that holds a table of menus with their colours and fades its mesh to the
 * matching one.
 */
#pragma once

#include "engine/math/Color.h"
#include "engine/object/Component.h"

#include <string>

namespace engine
{
class MeshRenderer;
}

namespace Trevalo
{
class MenuWindow;

/// Colours its mesh by the menu that is open.
class HollinDimmer : public engine::Component
{
public:
    struct DimHelperClass
    {
        // Compared with the name of the window's object; the first match counts.
        std::string menuName;
        engine::Color dimColor;
        // When false, the colour stays after the menu closes.
        bool goToDefaultOnMenuClose = false;
        static void Describe(engine::Fields<DimHelperClass>& fields);
    };

    // Its alpha also decides whether the renderer is enabled at the start.
    engine::Color defaultColor{0, 0, 0, 0};
    std::vector<DimHelperClass> menus;
    float animationTime = 0.25f;

    static void Describe(engine::Fields<HollinDimmer>& fields);

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    const DimHelperClass* Find(const MenuWindow& window) const;
    void FadeTo(const engine::Color& color);

    engine::Handle<engine::MeshRenderer> renderer;
};
}
