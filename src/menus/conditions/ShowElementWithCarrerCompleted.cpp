/*
 * Chooses between two materials by the progress in one game mode. It uses the moments of
 * Condition, but replaces SetState, so the object itself is never switched on or off here. A
 * change of the performance class repeats the choice.
 */
#include "Condition.h"
#include "engine/render/Renderer.h"
#include "mission/GameSettings.h"
#include "mission/performance/DevicePerformance.h"
#include "scoring/LevelScoreDataManager.h"

#include <algorithm>

using namespace engine;
using Settings::Chosen;

namespace Trevalo
{
namespace
{
/// Draws its object in another material until all missions of a mode are unlocked. Slow machines always keep the normal one.
class ShowElementWithCarrerCompleted : public Condition
{
public:
    GameMode gameMode = GameMode::Marvoss;
    std::shared_ptr<Material> normalMaterial;
    std::shared_ptr<Material> dissabledMaterial;
    Performance::DevicePerformanceClass performanceClass = Performance::DevicePerformanceClass::Slow;

    static void Describe(Fields<ShowElementWithCarrerCompleted>& fields)
    {
        fields.Add<&ShowElementWithCarrerCompleted::gameMode, &ShowElementWithCarrerCompleted::normalMaterial,
                   &ShowElementWithCarrerCompleted::dissabledMaterial, &ShowElementWithCarrerCompleted::performanceClass>();
    }

protected:
    bool Holds() const override
    {
        const Scoring::ScoreList scores =
            Scoring::LevelScoreDataManager::Instance().LoadModeScores(gameMode, GameDifficulty::Normal, Chosen().VehicleType());
        // One locked mission is enough for false, and an empty list gives true. Only the scores at
        // normal difficulty and for the chosen vehicle type are looked at.
        return std::ranges::none_of(scores, [](const auto& score) { return score->LevelState == Scoring::LevelState::Locked; });
    }
    // Has to be defined because it is pure virtual in the base; the SetState below doesn't use it.
    bool ShownWhile() const override { return true; }
    Asks When() const override { return Asks::Always; }
    void Listen() override
    {
        On(Performance::DevicePerformance::Instance().PerformanceClassChanged, [this] { SetState(); });
    }
    void SetState() override
    {
        const bool completed = Holds();
        // The normal material is set on any machine, the other one only above performanceClass. At
        // or below that class an uncompleted mode leaves the material untouched.
        if (const Handle<Renderer> renderer = Get<Renderer>();
            renderer && (completed || Performance::DevicePerformance::Instance().PerformanceClass() > performanceClass))
            renderer->SetSharedMaterial(completed ? normalMaterial : dissabledMaterial);
    }
};
const Registered<ShowElementWithCarrerCompleted> registered;
}
}
