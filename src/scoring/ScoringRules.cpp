// Elements that make a mission score something other than time. Each is on the same object as the component that counts the points.
#include "levels/ChangedRules.h"
#include "mission/GameManager.h"
#include "vehicles/Vehicle.h"
#include "vehicles/car/Arcader.h"
#include "vehicles/wheeled/CarController.h"

using namespace engine;
using Trevalo::GameConfiguration::GameConfig;

namespace Trevalo
{
namespace
{
/// Scores how gently patients are driven, not how fast. Collisions frighten them, but don't end the mission.
class ComfortRules : public Levels::ChangedRules
{
protected:
    void Change(GameConfig& rules) override
    {
        rules.ScoringMode = GameConfiguration::ScoringMode::Comfort;
        rules.TimeSettings->TimeFlow = GameConfiguration::TimeFlow::Increase;
        rules.TimeSettings->TimeoutBehaviour = GameConfiguration::TimeoutBehaviour::DoNothing;
        rules.EndGameAtCrash = false;
    }
};

class DriftRules : public Levels::ChangedRules
{
protected:
    void OnCreate() override
    {
        ChangedRules::OnCreate();
        if (const Handle<GameManager> game = GameManager::Instance())
            On(game->VehicleLoaded, [game] {
                if (const auto controller = game->Vehicle->Get<CarController>())
                    controller->TCS = false; // sliding needs spinning wheels
                if (const auto helper = game->Vehicle->Get<Arcader>())
                    helper->SetEnabled(false); // it would end the slides
            });
    }
    void Change(GameConfig& rules) override { rules.ScoringMode = GameConfiguration::ScoringMode::Drift; }
};

const Registered<ComfortRules, DriftRules> registered;
}
}
