#include "ScriptedPilot.h"
#include "Tries.h"
#include "engine/physics/Collider.h"
#include "flight/FlightManager.h"

#include <gtest/gtest.h>

#include <random>

using namespace engine;
using namespace Trevalo;

namespace
{
class AnyFlight : public testing::TestWithParam<const char*>
{
};

/// Leaves the route and crashes. Flies on after each crash, often from too short a time before it.
class DivingPilot : public ScriptedPilot
{
public:
    DivingPilot(Mission& mission, unsigned seed) : ScriptedPilot(mission), chance(seed) {}

    float Random(float from, float to) { return std::uniform_real_distribution<float>(from, to)(chance); }
    bool OneIn(unsigned many) { return chance() % many == 0; }

    /// Chooses how to dive: with the stick in a random position or towards a random object, and sometimes from a random attitude.
    void Leave()
    {
        const Vector3 angles{Random(-80, 80), Random(0, 360), Random(-180, 180)};
        if (OneIn(3) && mission.Game().Vehicle->Position().y > high)
            mission.Game().Vehicle->Rigidbody()->SetRotation(Quaternion::Euler(angles));
        holdsBack = std::max(0.1f, Random(-1, 1));
        stick = {.name = "Pad",
                 .leftX = Random(-1, 1),
                 .leftY = Random(-0.3f, 1),
                 .rightX = Random(-1, 1),
                 .rightY = OneIn(3) ? 0.0f : -1.0f, // a helicopter hovers or descends
                 .rightTrigger = Random(0, 1)};
        if (OneIn(2))
            return;
        std::vector<Handle<Collider>> things = mission.world.FindAll<Collider>();
        std::erase_if(things, [](const Handle<Collider>& each) { return !each->Object().Name().starts_with("collider_"); });
        const Bounds thing = things[chance() % things.size()]->WorldBounds();
        aim = thing.Min() + Scale(thing.Size(), {Random(0, 1), Random(0, 1), Random(0, 1)});
    }
    void Dive()
    {
        GoOn();
        aim ? Fly() : void(mission.world.input->NextPads()[0] = stick);
    }
    void FlyOn()
    {
        GoOn();
        aim.reset();
        Fly();
    }
    bool IsStranded() const { return !canGoOn; }
    bool IsInAir() const { return !IsCrashed() && mission.Game().Vehicle->Position().y > high; }
    static bool IsCrashed()
    {
        const Handle<FlightManager> flight = FlightManager::Instance();
        return GameStateRecorder::IsTurningBack() || (flight->aircraft && flight->aircraft->IsCrashed());
    }

private:
    static constexpr float high = 10; ///< metres

    void GoOn()
    {
        if (GameStateRecorder::Instance()->State() != RecorderState::Rewinding)
            return;
        mission.world.input->NextPads()[0] = {.name = "Pad"};
        canGoOn = canGoOn && mission.GoOn(holdsBack);
    }

    std::mt19937 chance;
    Pad stick;
    float holdsBack = 0.1f; ///< seconds for which the rewind key is held
    bool canGoOn = true;
};

/// Whether the aircraft stays in the air for some seconds within half a minute after a dive.
bool FliesAgain(Mission& mission, unsigned seed)
{
    constexpr float frame = 1 / 60.0f, enough = 5;
    const GameManager& game = mission.Game();
    DivingPilot pilot(mission, seed);
    const auto hasEnded = [&] { return pilot.IsStranded() || game.GameState() > GameState::CheckingContinue; };
    const float leaves = pilot.Random(0.5f, game.BestTime);
    mission.RunUntil([&] { return pilot.Fly(), game.ElapsedTime > leaves || hasEnded(); }, 150);
    if (hasEnded())
        return true; // already landed
    mission.Game().IncreaseTimeLimit(1000);
    pilot.Leave();
    mission.RunUntil([&] { return pilot.Dive(), pilot.IsCrashed() || hasEnded(); }, 30);
    mission.RunUntil([&] { return pilot.Dive(), hasEnded(); }, std::max(0.0f, pilot.Random(-10, 10))); // sometimes dives on
    float flies = 0;
    mission.RunUntil([&] { return pilot.FlyOn(), flies = pilot.IsInAir() ? flies + frame : 0, flies > enough || hasEnded(); }, 30 + enough);
    return flies > enough || (!pilot.IsStranded() && hasEnded() && game.GameResult == GameResult::Finished);
}
}

/// Run by "tools/missions --held", TRIES times, 100 by default.
TEST_P(AnyFlight, DISABLED_HoldsNobodyForGood) { NameWhoIsHeld(GetParam(), Tries(100), FliesAgain); }

INSTANTIATE_TEST_SUITE_P(All, AnyFlight, testing::Values("flight01", "flight02", "flight03", "flight04", "flight05"),
                         [](const auto& flight) { return std::string(flight.param); });
