#pragma once

#include "ScriptedDriver.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/sprite/Frame.h"
#include "mission/GameManager.h"
#include "ui/layout/PlacementManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

#include <string>

namespace Trevalo
{
/// What lies over the road 10 to 60 metres ahead of who drives on, if anything.
inline std::string PlateOverTheRoad(const ScriptedDriver& driver)
{
    using namespace engine;
    const GameManager& game = *GameManager::Instance();
    const Handle<Camera> eyes = Camera::Main(), gui = PlacementManager::Instance().Cam();
    const bool reads = std::ranges::any_of(MenuManager::Instance().MenuWindows(),
                                           [](const auto& menu) { return menu.second->CurrentMenuState() != MenuState::Closed; });
    if (!game.Vehicle || !eyes || eyes->Object().Name() == "Roadside Camera" || reads ||
        game.Vehicle->Velocity() < 1 || driver.backwards || driver.hasArrived || game.GameState() > GameState::Playing)
        return "";
    const Vector3 nose = game.Vehicle->Object().Forward(), ahead = Normalized(Vector3{nose.x, 0, nose.z});
    for (const Handle<Frame>& plate : World::Current().FindAll<Frame>())
    {
        const Bounds box = plate->WorldBounds();
        const Vector3 low = gui->WorldToViewport(box.center - box.extents), high = gui->WorldToViewport(box.center + box.extents);
        if (!plate->IsEnabled() || !(gui->layers >> plate->Object().Layer() & 1))
            continue;
        for (float metres = 10; metres <= 60; metres += 10)
        {
            const Vector3 road = eyes->WorldToViewport(game.Vehicle->Position() + ahead * metres);
            if (road.x > low.x && road.x < high.x && road.y > low.y && road.y < high.y && high.y - low.y > 0.01f)
                return plate->Object().Parent()->Name() + "/" + plate->Object().Name() + " at " + ToText(metres) + " m, " + ToText(game.ElapsedTime, 1) + " s";
        }
    }
    return "";
}
}
