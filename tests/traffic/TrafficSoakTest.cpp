/*
 * Drives a player through a busy town for a long simulated time and watches the traffic around
 * him. A random driver picks a chain of lanes, follows it and rests now and then, while the test
 * steps the world frame by frame. After each step it looks for a collision, a player who can't go
 * on and cars that have stood too long. A drive ends at the first of these, near the end of its
 * way or after ten minutes, and a new town with the next seed follows until the time is used up.
 */
#include "BusyTown.h"
#include "engine/render/Visibility.h"
#include "levels/CarefulDriver.h"
#include "navigation/guidance/RouteLine.h"
#include "traffic/town/RouteWrapper.h"
#include "traffic/town/TrafficCarBehaviour.h"

#include <gtest/gtest.h>

#include <random>

using namespace engine;
using namespace Trevalo;
using namespace Trevalo::Traffic_v2;

namespace
{
// The world and all timers here advance by this same step, so the durations are simulated seconds
// and not those of the clock on the wall.
constexpr float frame = 1 / 60.0f;

/// Drives through the town at random, and sometimes stops anywhere.
class Stroller : public CarefulDriver
{
public:
    Stroller(InputSource& input, unsigned seed) : CarefulDriver(input), chance(seed)
    {
        heedsLights = true;
        cruise = 8;
        stopsAtEnd = false;
    }

    // Plans a way of at least 60 lanes and returns the place to start from. It needs a list that
    // isn't empty, lanes with a successor and at least two points in the first lane.
    TrafficPointData SetOut(const std::vector<Handle<TrafficLineGroup>>& all)
    {
        Lanes lanes{all[Draw(all.size())]};
        while (lanes.size() < 60)
            lanes.push_back(lanes.back()->nextGroups[Draw(lanes.back()->nextGroups.size())].group);
        const RouteLine line(lanes, int(lanes.back()->points.size()) - 2, lanes.back()->points.back().cachedGlobalPosition);
        std::vector<Vector3> points;
        // One point every 3 metres, beginning 6 metres into the first lane. IsThere relies on this
        // spacing.
        for (float along = 6; along < line.Length(); along += 3)
            points.push_back(line.At(along).position);
        Take(points);
        timeToRest = 20;
        rest = 0;
        // A copy, so the lane keeps its own point. It lends its rotation, while the position
        // becomes the first point of the way.
        TrafficPointData start = lanes.front()->points[1];
        start.cachedGlobalPosition = points.front();
        return start;
    }
    void Drive(Vehicle& vehicle) override
    {
        // Expects one call per frame. The pause until the next rest includes the rest itself: with
        // a rest of 30 s and a draw of 20, the next begins after 60 s, 30 of them spent driving. A
        // draw of 0 skips the rest.
        if ((timeToRest -= frame) < 0)
        {
            rest = float(Draw(45));
            timeToRest = rest + 10 + float(Draw(60));
        }
        rest -= frame;
        CarefulDriver::Drive(vehicle);
    }
    bool Rests() const { return rest > 0; }
    // True once fewer than 30 points, or about 90 metres, are left, so the drive ends before the
    // way does. Adding on the left avoids an unsigned subtraction that could wrap round.
    bool IsThere() const { return next + 30 > way.size(); }

protected:
    float FastestNow(const Vehicle& vehicle) const override { return Rests() ? 0 : CarefulDriver::FastestNow(vehicle); }

private:
    // An index below count. The distribution includes its upper bound, hence the - 1, and count
    // must be at least 1.
    std::size_t Draw(std::size_t count) { return std::uniform_int_distribution<std::size_t>(0, count - 1)(chance); }

    std::mt19937 chance;
    float timeToRest = 0, rest = 0;
};

/// The people on the crossings ahead of this lane.
std::string WalkersOn(const Handle<TrafficLineGroup>& lane)
{
    // Stays empty without a lane or a pedestrian manager. Each entry starts with a comma because
    // Describe appends the text to its own.
    std::string all;
    if (lane && PedestrianManager::Instance())
        for (const PedestrianManager::Pedestrian& each : PedestrianManager::Instance()->ActivePedestrians())
            if (each->CurrentGroup->IsWalk() && each->CurrentGroup->crossing == lane->crossing)
                all += ", " + each->Object().Name() + " walks at " + ToText(each->Position()) + (each->Velocity > 0 ? "" : ", or stands");
    return all;
}

// Puts all that may explain why a car stands into one line for the failure message. A part appears
// only if its flag or pointer is set, and an obstacle without a rigidbody is called "something".
std::string Describe(const TrafficCarBehaviour& car)
{
    const Handle<TrafficLineGroup> lane = car.OwnLane();
    return car.Object().Name() + " at " + ToText(car.CarPosition) + " on " + (lane ? lane->GUID : "nothing") +
           (car.OnCrossroad ? ", on the crossing" : "") + (car.WaitingOnCrossroad ? ", waits for its turn" : "") +
           (car.Crashed ? ", crashed" : "") + (car.Braking ? ", brakes for the end of its lane" : "") +
           (car.ObstacleDetected ? ", before " + (car.ObstacleRigidbody ? car.ObstacleRigidbody->Object().Name() : "something") + " at " +
                                       ToText(car.ObstaclePosition)
                                 : "") +
           (car.WaitingFor ? ", lets " + car.WaitingFor->Object().Name() + " go first" : "") + WalkersOn(lane);
}
}

/// `MINUTES=90 ./test --gtest_filter='*TrafficSoak*'` drives that long with each seed.
class TrafficSoak : public testing::TestWithParam<unsigned>
{
};
// The end of the range is excluded, so the seeds are 1 and 2.
INSTANTIATE_TEST_SUITE_P(Seeds, TrafficSoak, testing::Range(1u, 3u));

TEST_P(TrafficSoak, NobodyTouchesAPlayerWhoStandsAndNothingStandsForEver)
{
    const char* minutes = std::getenv("MINUTES");
    // Without MINUTES each seed drives for 120 s; MINUTES=90 makes it 5400.
    const float seconds = minutes ? std::stof(minutes) * 60 : 120;
    float driven = 0, metres = 0;
    int ownFaults = 0, most = 0;
    for (unsigned drive = 0; driven < seconds; ++drive)
    {
        // Town and driver get the same number, such as 1003 for the fourth drive of seed 1, so a
        // drive named in a failure can be repeated.
        BusyTown town(GetParam() * 1000 + drive);
        town.world.Get<Visibility>(); // visible cars don't despawn
        // The loop below takes any state other than Playing for a collision, so the finish must
        // not end the game.
        town.Game().FinishMonitor->Object().SetActive(false);
        Stroller driver(*town.world.input, GetParam() * 1000 + drive);
        const TrafficPointData start = driver.SetOut(town.traffic->trafficGroups);
        town.Put(start.cachedGlobalPosition + Vector3::Up() * 0.1f, start.cachedGlobalRotation.y);
        town.Respawn();
        std::map<const TrafficCarBehaviour*, float> stood;
        float playerStood = 0, still = 0;
        const Vehicle& player = *town.Game().Vehicle;
        for (float time = 0; time < 600 && driven < seconds && !driver.IsThere(); time += frame, driven += frame)
        {
            // Measured before the world moves on, so that a collision in this frame can't change
            // how long the player had been standing.
            const float speed = std::abs(player.Velocity());
            metres += speed * frame;
            still = speed < 0.1f ? still + frame : 0;
            driver.Drive(*town.Game().Vehicle);
            town.world.Frame(frame);
            if (town.Game().GameState() != GameState::Playing)
            {
                // Being hit is a failure only if the player had stood for half a second or more.
                // The check doesn't leave the test; either way the collision is counted and the
                // drive ends.
                EXPECT_LT(still, 0.5f) << "drive " << drive << ": \"" << town.hit << "\" ran into the player at "
                                       << ToText(player.Position());
                ++ownFaults;
                break;
            }
            // Time counts only while he wants to drive; a rest or any movement sets it back to 0.
            playerStood = speed < 0.2f && !driver.Rests() ? playerStood + frame : 0;
            if (playerStood > 60)
            {
                ADD_FAILURE() << "drive " << drive << ": the player can't go on at " << ToText(player.Position());
                break;
            }
            most = std::max(most, int(town.traffic->activeTrafficCars.size()));
            bool isStuck = false;
            for (const TrafficManager::Car& car : town.traffic->activeTrafficCars)
            {
                float& waited = stood[car.Get()];
                // A red light stops the count without clearing it: 40 s of standing, a red light
                // and 21 s more make 61 and are reported.
                waited = car->CurrentVelocity > 0.2f ? 0 : waited + (car->HasRedLight() ? 0 : frame);
                if (waited < 60)
                    continue;
                // The loop goes on, so that all the cars stuck in this frame are described before
                // the drive ends.
                isStuck = true;
                ADD_FAILURE() << "drive " << drive << ", " << int(time) << " s: " << Describe(*car) << "; the player is at "
                              << ToText(player.Position());
            }
            if (isStuck)
                break;
        }
    }
    std::printf("%.0f m in %.0f s, %d times his own fault, among %d cars\n", metres, driven, ownFaults, most);
    // An average of 1.5 m/s, or 180 metres in 120 s, shows that the player really got about;
    // otherwise the other checks would prove little.
    EXPECT_GT(metres, driven * 1.5f);
    // Allows one collision, plus one for every ten minutes: 1 in 120 s, 10 in 90 minutes.
    EXPECT_LE(float(ownFaults), 1 + driven / 600);
}
