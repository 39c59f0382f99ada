/*
 * Starts a chosen level from a test scene and hangs copies of two templates on the game once its
 * vehicle is loaded. The handlers are set up first, then the level name, and the scene load comes
 * last.
 */
#include "base/startup/KeltoSceneManager.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/DebugLines.h"
#include "engine/scene/Template.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "vehicles/Vehicle.h"

using namespace engine;

namespace Testing::Small
{
namespace
{
/// Starts a mission, and keeps the tools of its own scene on top.
class MissionUnderTools : public Component
{
public:
    std::string level = "level04";
    std::shared_ptr<Template> cameraTools;  ///< attached to the game's camera
    std::shared_ptr<Template> vehicleTools; ///< attached to the player's vehicle

    static void Describe(Fields<MissionUnderTools>& fields)
    {
        fields.Add<&MissionUnderTools::level, &MissionUnderTools::cameraTools, &MissionUnderTools::vehicleTools>();
    }

protected:
    void OnStart() override
    {
        // The load replaces this scene; the component has to outlive it to receive the events
        // below.
        Object().SurviveSceneLoads();
        DebugLines::enabled = true;
        On(Trevalo::GameManager::InstanceInit, [this] {
            const Handle<Trevalo::GameManager> game = Trevalo::GameManager::Instance();
            // This event belongs to the game manager instance, so it can be subscribed to only
            // once that exists. The handle is captured by value because the handler runs after the
            // outer one has returned.
            On(game->VehicleLoaded, [=, this] {
                if (const Handle<Camera> camera = Camera::Main(); camera && cameraTools)
                    cameraTools->Copy({.parent = &camera->Object()});
                if (vehicleTools)
                    vehicleTools->Copy({.parent = &game->Vehicle->Object()});
            });
        });
        Settings::Chosen().SetLevelName(level);
        Trevalo::KeltoSceneManager::LoadKeltoScene(Trevalo::KeltoSceneManager::GameSceneName);
    }
};

const Registered<MissionUnderTools> registered;
}
}
