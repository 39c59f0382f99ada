#include "HintsManager.h"
#include "engine/physics/Collider.h"
#include "engine/physics/SphereCollider.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "mission/level/LevelElement.h"
#include "mission/recording/GameStateRecorder.h"
#include "navigation/WaypointManager.h"
#include "ui/menus/MenuManager.h"
#include "vehicles/PlayersVehicle.h"

using namespace engine;

// Hints and tutorials that a level shows at certain places. Only templates name these classes.
namespace Trevalo
{
namespace
{
/// Base of triggers that show something once, when the player's vehicle enters them.
class SpeakingPlace : public Levels::LevelElement
{
protected:
    void OnTriggerEnter(Collider& collider) override
    {
        const Handle<GameManager> game = GameManager::Instance();
        if (IsPlayersVehicle(collider) && !std::exchange(hasSpoken, true))
            NowOrOnce(game->IsLevelLoaded, game->LevelLoaded, [this] { Speak(); }); // the vehicle may stand in it from the start
    }
    virtual void Speak() = 0;

    bool hasSpoken = false;
};

class HintsTrigger : public SpeakingPlace
{
public:
    int hintNumber = 0;

    void ResetObjectState() override
    {
        LevelElement::ResetObjectState();
        hasSpoken = false;
    }

protected:
    void ExchangeParameters(Levels::ParameterExchange& exchange) override
    {
        SphereCollider& place = *Get<SphereCollider>();
        float radius = place.Radius();
        exchange.Required("hintNumber", hintNumber).Required("triggerRadius", radius);
        place.SetRadius(radius);
        place.SetTrigger(true);
        hasSpoken = false;
    }
    void OnStart() override
    {
        if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
            On(recorder->Resumed, [this] {
                if (GameManager::Instance()->ElapsedTime <= spokeAt) // after a rewind the trigger lies ahead again
                    hasSpoken = false;
            });
    }
    void Speak() override
    {
        spokeAt = GameManager::Instance()->ElapsedTime;
        if (const Handle<Hints::HintsManager> hints = Hints::HintsManager::Instance())
            hints->ShowHint(hintNumber);
    }

private:
    float spokeAt = 0;
};

/// Shows a hint when a waypoint is completed, not as soon as the vehicle gets near it.
class StopHint : public Levels::LevelElement
{
public:
    int index = 0; ///< of the waypoint
    int hintNumber = 0;

protected:
    void ExchangeParameters(Levels::ParameterExchange& exchange) override
    {
        exchange.Required("index", index).Required("hintNumber", hintNumber);
    }
    void OnStart() override
    {
        On(Waypoints::WaypointManager::Instance()->WaypointVisited, [this](const Waypoints::Waypoint& done, bool) {
            if (done.Index == index)
                Hints::HintsManager::Instance()->ShowHint(hintNumber);
        });
    }
};

/// Tutorials already shown. A restart doesn't repeat them, although it recreates their triggers.
struct LessonsGiven
{
    std::vector<std::string> lessons; ///< as "level/index"
};

/// Pauses the game and shows a tutorial window.
class TutorialTrigger : public SpeakingPlace
{
public:
    int tutorialIndex = 0;
    bool repeatAfterRestart = false;

protected:
    void ExchangeParameters(Levels::ParameterExchange& exchange) override
    {
        exchange.Optional("index", tutorialIndex).Optional("repeat", repeatAfterRestart);
    }
    void OnStart() override
    {
        std::vector<std::string>& given = World::Current().Get<LessonsGiven>().lessons;
        const std::string lesson = Settings::Chosen().LevelName() + "/" + std::to_string(tutorialIndex);
        hasSpoken = std::erase(given, lesson) > 0;
        On(GameManager::Instance()->GameRestart, [this, &given, lesson] {
            if (hasSpoken && !repeatAfterRestart)
                given.push_back(lesson);
        });
    }
    void Speak() override
    {
        MenuManager::Instance().OpenMenu("Tutorial_" + std::to_string(tutorialIndex));
        GameManager::Instance()->PauseLevel(true);
    }
};

const Registered<HintsTrigger, StopHint, TutorialTrigger> registered;
}
}
