// Elements that let a mission be scored by something else than its time. Each stands beside the component that counts.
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
/// Patients care for how they are driven, not for how fast. A bump frightens them, but the ride goes on.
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
                    controller->TCS = false; // who wants to slide lets the wheels spin
                if (const auto helper = game->Vehicle->Get<Arcader>())
                    helper->SetEnabled(false); // it would end his slides
            });
    }
    void Change(GameConfig& rules) override { rules.ScoringMode = GameConfiguration::ScoringMode::Drift; }
};

const Registered<ComfortRules, DriftRules> registered;
}
}
