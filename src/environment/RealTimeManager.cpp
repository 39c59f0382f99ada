/*
 * Chooses one of three sets of light values by the local hour and applies it to the global
 * environment, the sun, the window and lamp materials, the ground and the player's vehicle. The
 * choice is made at start and again whenever a vehicle is loaded or the game restarts, not
 * continuously. Changed lamp and window materials are kept in a list with copies of their
 * originals, which is emptied before each new setting and on destruction. Objects that show only
 * by night or by day read the resulting darkness.
 */
#include "RealTimeManager.h"

#include "TimeProperties.h"
#include "engine/data/DateTime.h"
#include "engine/render/Environment.h"
#include "engine/render/Light.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "mission/GameManager.h"
#include "mission/performance/DevicePerformance.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/wheeled/WheeledVehicle.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
/// Activates its object only in the dark, for the light of lamps.
class NightOnly : public Component
{
public:
    bool byDay = false; ///< active in daylight instead

    static void Describe(Fields<NightOnly>& fields) { fields.Add<&NightOnly::byDay>(); }

protected:
    void OnStart() override
    {
        // Darkness may not be settled yet when this object starts, so the state is worked out
        // again once the level has loaded.
        if (const Handle<GameManager> game = GameManager::Instance())
            On(game->LevelLoaded, [this] { Refresh(); });
        Refresh();
    }

private:
    void Refresh()
    {
        const Handle<RealTimeManager> time = RealTimeManager::Instance();
        // Without a RealTimeManager it counts as day: night objects are hidden and those with
        // byDay set are shown.
        Object().SetActive((time && time->IsDark()) != byDay);
    }
};

const Registered<RealTimeManager, NightOnly> registered;
}

void RealTimeManager::Describe(Fields<RealTimeManager>& fields)
{
    fields.Add<&RealTimeManager::Day, &RealTimeManager::Afternoon, &RealTimeManager::Night>();
}

Handle<RealTimeManager> RealTimeManager::Instance() { return World::Current().Find<RealTimeManager>(); }

void RealTimeManager::OnStart()
{
    const Handle<GameManager> game = GameManager::Instance();
    if (!game)
        return;
    HandleLevelLoaded(); // at once, so that the player doesn't see the light change
    // A vehicle that arrives later needs its headlights set too, so the whole setting is applied
    // again.
    On(game->VehicleLoaded, &RealTimeManager::HandleLevelLoaded);
    On(game->GameRestart, &RealTimeManager::HandleLevelLoaded);
}

void RealTimeManager::OnDestroy()
{
    Environment::Current() = {};
    GiveBack();
}

void RealTimeManager::GiveBack()
{
    // Assigning through the pointer restores the material in place, for every renderer that shares
    // it. With an empty list this does nothing, so the first call is harmless.
    for (const auto& [changed, original] : before)
        *changed = *original;
    before.clear();
}

const TimeProperties& RealTimeManager::PropertiesAt(int hour) const
{
    // The order of the tests matters: 16 fails the first and passes the second, and so does 5, so
    // the early morning also gets Afternoon. 22 and 1 fail both and get Night.
    return hour >= 7 && hour < 15 ? *Day : hour >= 3 && hour < 19 ? *Afternoon : *Night;
}

void RealTimeManager::HandleLevelLoaded() { SetProperties(PropertiesAt(DateTime::Now().Hour())); }

void RealTimeManager::SetProperties(const TimeProperties& time)
{
    using Performance::DevicePerformance;
    using Performance::DevicePerformanceClass;
    Environment& around = Environment::Current();
    around.ambientSky = time.grad1;
    around.ambientEquator = time.grad2;
    around.ambientGround = time.grad3;
    around.ambientIntensity = DevicePerformance::Instance().ClassSlowerEqual(DevicePerformanceClass::Medium_Slow) ? 1.3f : 1;
    around.fogColor = time.fogCol;
    around.fogEnd = time.hazeEnd;
    around.fogMost = time.hazeMost;
    // Exposure and tint are set on a copy, so that the material held by the time properties keeps
    // its own values.
    around.sky = time.skybox ? time.skybox->Copy() : nullptr;
    if (around.sky)
    {
        around.sky->SetFloat("_Exposure", time.skyboxExposure);
        around.sky->SetColor("_Tint", time.fogCol);
    }
    if (const Handle<Light> sun = World::Current().Find<Light>())
        sun->color = time.lightColor;
    // Must come before LightWindows, which skips materials already in the list: they would keep
    // the previous window colour, or stay lit by day.
    GiveBack();
    if (time.isDark || time.wet > 0)
    {
        LightWindows(time);
        WetRoads(time.wet);
    }
    isDark = time.isDark;
    if (const Handle<WheeledVehicle> vehicle = isDark || time.wet > 0 ? OfPlayersVehicle<WheeledVehicle>() : nullptr)
        vehicle->FrontLights = 2;
}

/// Models share their materials, so each one is changed once, and restored by GiveBack.
void RealTimeManager::LightWindows(const TimeProperties& time)
{
    for (const Handle<Renderer>& renderer : World::Current().FindAll<Renderer>(Including::Inactive))
        for (const std::shared_ptr<Material>& material : renderer->SharedMaterials())
            if (material && (material->name == "lamp_warm" || material->name == "pane_warm") &&
                std::ranges::find(before, material, [](const auto& each) { return each.first; }) == before.end())
            {
                // The copy has to be taken before the colour changes, or GiveBack would restore
                // the lit state.
                before.push_back({material, material->Copy()});
                material->SetColor("_EmissionColor", time.windows);
            }
}

void RealTimeManager::WetRoads(float wet)
{
    if (wet <= 0)
        return;
    for (const Handle<Renderer>& renderer : World::Current().FindAll<Renderer>(Including::Inactive))
    {
        const std::string& name = renderer->Object().Name();
        const bool isSand = name == "drift" || name == "bed";
        if ((!name.starts_with("ground_") && !isSand) || name.starts_with("ground_grass"))
            continue;
        const bool isRoad = name.starts_with("ground_asphalt");
        renderer->Material().SetColor(isRoad ? Color{0.58f, 0.62f, 0.69f} : Color{0.74f, 0.75f, 0.78f});
        // With wet at 0.8, asphalt gets 0.8 and other ground or sand 0.44. Grass was left out
        // above.
        renderer->Material().SetFloat("_Glossiness", isRoad ? wet : wet * 0.55f);
        renderer->Material().SetFloat("_Wet", 1);
    }
}
}
