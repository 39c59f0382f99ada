/*
 * Measures how each vehicle accelerates, brakes, turns and leans on one course, then checks the
 * figures twice: against the ranges for its kind and against the vehicles already driven.
 * DriveCourse takes the four figures in one run, so each stage has to bring the vehicle into the
 * state the next one starts from. A separate test taps the steering and watches how quickly the
 * yaw dies down.
 */
#include "TestCar.h"

using namespace engine;
using namespace Trevalo;

namespace
{
/// Seconds to 50 km/h, metres to stop from there, diameter of the turning circle in metres, and lean in a curve in degrees.
using Figures = std::array<float, 4>;

struct Range
{
    float least, most;
};

struct Character
{
    const char* vehicle;
    std::array<Range, 4> wanted; ///< expected for its type
};

// The height of the right-pointing axis is the sine of the roll: 0.1 gives about 5.7 degrees. A
// lean to either side counts as positive.
float Lean(const TestCar& car) { return std::abs(std::asin(car.car->Right().y)) * 57.3f; }

Figures DriveCourse(const std::string& vehicle)
{
    TestCar car(0, "vehicles/" + vehicle);
    car.Hold(Key::Up);
    const float start = car.Until(30, [&] { return car.Speed() >= 50; });

    car.Hold(Key::Right);
    float lean = 0;
    car.Until(1.5f, [&] { return lean = std::max(lean, Lean(car)), false; });
    car.Release(Key::Right);
    EXPECT_GT(car.car->Up().y, 0.9f) << vehicle << " rolls over";
    // Braking has to begin at the same speed for all, so the vehicle first regains 50 if the curve
    // slowed it, then coasts down to 50 if it is faster.
    car.Until(20, [&] { return car.Speed() >= 50; });
    car.Release(Key::Up);
    car.Until(20, [&] { return car.Speed() <= 50; }); // some vehicles leave the curve faster

    const Vector3 from = car.body->Position();
    car.Hold(Key::Down);
    car.Until(15, [&] { return car.Speed() < 1; });
    car.Release(Key::Down);
    const float stop = Distance(from, car.body->Position());

    // Measures the turning circle at walking pace.
    car.world.Run(1);
    car.Hold(Key::Right);
    float widest = 0;
    std::vector<Vector3> places;
    car.Until(60, [&] {
        car.Speed() < 9 ? car.Hold(Key::Up) : car.Release(Key::Up);
        places.push_back(car.body->Position());
        // The first 100 places belong to the way into the curve. More than 1000 are collected
        // before the ends are compared, since at the start place 100 is close to its successors
        // and the circle would seem closed.
        return places.size() > 1000 && Distance(places.back(), places[100]) < 1.5f;
    });
    // On a closed circle the place farthest from a given one lies opposite, so the widest distance
    // is the diameter.
    for (std::size_t i = 100; i < places.size(); i += 10)
        widest = std::max(widest, Distance(places[100], places[i]));
    return {start, stop, widest, lean};
}

/// The largest relative difference between two vehicles in any measurement.
float Difference(const Figures& a, const Figures& b)
{
    float most = 0;
    // One figure that differs is enough. With 4 s against 5 s the result is 0.2, which the test
    // below doesn't accept as different.
    for (std::size_t i = 0; i < a.size(); ++i)
        most = std::max(most, std::abs(a[i] - b[i]) / std::max(a[i], b[i]));
    return most;
}
}

TEST(Characters, FeelLikeTheirKindAndLikeNoOther)
{
    std::vector<std::pair<std::string, Figures>> driven;
    for (const Character& each : {Character{"classic", {{{3, 6}, {10, 18}, {9, 14}, {2, 8}}}},
                                  {"patrol", {{{2, 4.5f}, {10, 17}, {8, 13}, {3, 9}}}},
                                  {"ambulance", {{{4.5f, 9}, {11, 20}, {10, 16}, {3, 10}}}},
                                  {"quad", {{{2, 5}, {9, 18}, {4, 9}, {1, 10}}}},
                                  {"quad_stretcher", {{{2.5f, 6}, {9, 18}, {4, 9}, {1, 10}}}},
                                  {"quad_loaded", {{{3, 7}, {10, 20}, {4, 10}, {1, 12}}}},
                                  {"fire_engine", {{{7, 14}, {13, 26}, {13, 21}, {1, 8}}}},
                                  {"ladder_truck", {{{9, 19}, {14, 28}, {17, 28}, {1, 8}}}},
                                  {"truck", {{{7, 16}, {14, 28}, {13, 22}, {1, 8}}}}})
    {
        const Figures has = DriveCourse(each.vehicle);
        std::printf("%-15s 0-50 %4.1f s, stop %4.1f m, circle %4.1f m, lean %3.1f degrees\n", each.vehicle, has[0], has[1], has[2], has[3]);
        for (std::size_t i = 0; i < has.size(); ++i)
            EXPECT_TRUE(has[i] >= each.wanted[i].least && has[i] <= each.wanted[i].most)
                << each.vehicle << ", figure " << i << ": " << has[i];
        for (const auto& [other, figures] : driven)
            EXPECT_GT(Difference(has, figures), 0.2f) << each.vehicle << " drives as the " << other << " does";
        driven.emplace_back(each.vehicle, has);
    }
}

/// A vehicle on soft tyres would react late, and sway.
TEST(Characters, GoStraightSoonAfterATapOnTheSteering)
{
    for (const char* vehicle : {"classic", "ambulance", "quad", "quad_stretcher", "quad_loaded", "fire_engine", "ladder_truck", "truck"})
    {
        TestCar car(0, std::string("vehicles/") + vehicle);
        const auto drive = [&](float seconds) {
            float turning = 0;
            car.Until(seconds, [&] {
                car.Speed() < 25 ? car.Hold(Key::Up) : car.Release(Key::Up);
                turning = std::max(turning, std::abs(car.body->AngularVelocity().y) * 57.3f);
                return false;
            });
            return turning;
        };
        drive(10);
        car.Hold(Key::Left);
        drive(0.2f);
        car.Release(Key::Left);
        // The tap must still have an effect in the first 0.7 s, at more than 4 degrees per second,
        // and be nearly gone in the second after that.
        EXPECT_GT(drive(0.7f), 4) << vehicle;
        EXPECT_LT(drive(1), 2) << vehicle;
    }
}
