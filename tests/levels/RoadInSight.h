/*
 * Finds HUD panels that cover the road while a ScriptedDriver drives. PlateOverTheRoad first
 * leaves out moments when the view ahead doesn't count, then projects points on the road through
 * the main camera and passes each to PlateOver. That one projects the panels through the HUD's own
 * camera, and viewport coordinates make the results of the two cameras comparable.
 */
#pragma once

#include "ScriptedDriver.h"
#include "cameras/CarCameras.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/sprite/Frame.h"
#include "mission/GameManager.h"
#include "ui/layout/PlacementManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

#include <algorithm>
#include <string>

namespace Trevalo
{
/// The HUD panel that covers a place in the viewport, if any.
inline engine::Handle<engine::Frame> PlateOver(const engine::Vector3& place)
{
    const engine::Handle<engine::Camera> gui = PlacementManager::Instance().Cam();
    for (const engine::Handle<engine::Frame>& plate : engine::World::Current().FindAll<engine::Frame>())
    {
        const engine::Bounds box = plate->WorldBounds();
        const engine::Vector3 low = gui->WorldToViewport(box.Min()), high = gui->WorldToViewport(box.Max());
        // The shift comes before the &, so this tests the bit of the panel's layer in the camera's
        // mask. Panels no higher than a hundredth of the viewport don't count.
        if (plate->IsEnabled() && gui->layers >> plate->Object().Layer() & 1 && place.x > low.x && place.x < high.x && place.y > low.y &&
            place.y < high.y && high.y - low.y > 0.01f)
            return plate;
    }
    return {};
}

/// Names the HUD panel that hides the road 10 to 60 metres ahead of a moving vehicle; empty if there is none.
inline std::string PlateOverTheRoad(const ScriptedDriver& driver)
{
    using namespace engine;
    const GameManager& game = *GameManager::Instance();
    const Handle<Camera> eyes = Camera::Main();
    const bool reads = std::ranges::any_of(MenuManager::Instance().MenuWindows(),
                                           [](const auto& menu) { return menu.second->CurrentMenuState() != MenuState::Closed; });
    const Handle<CarCameras> rig = World::Current().Find<CarCameras>();
    if (!game.Vehicle || !eyes || eyes->Object().Name() == "Roadside Camera" || (rig && rig->IsTurning()) || reads ||
        game.Vehicle->Velocity() < 1 || driver.backwards || driver.hasArrived || game.GameState() > GameState::Playing)
        return "";
    // Without the height, a nose that dips or rises doesn't move the points off the vehicle's own
    // level.
    const Vector3 nose = game.Vehicle->Object().Forward(), ahead = Normalized(Vector3{nose.x, 0, nose.z});
    // With 25 metres left, far is 35, so the points at 10, 20 and 30 metres are tested.
    const float far = driver.stopsAtEnd ? std::min(60.0f, driver.left + 10) : 60; // the road beyond the stopping point doesn't matter
    for (float metres = 10; metres <= far; metres += 10)
        if (const Handle<Frame> plate = PlateOver(eyes->WorldToViewport(game.Vehicle->Position() + ahead * metres)))
            return plate->Object().Parent()->Name() + "/" + plate->Object().Name() + " at " + ToText(metres) + " m, " +
                   ToText(game.ElapsedTime, 1) + " s";
    return "";
}
}
