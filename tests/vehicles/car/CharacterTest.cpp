#include "TestCar.h"

using namespace engine;
using namespace Trevalo;

namespace
{
struct Range
{
    float least, most;
    bool Has(float value) const { return value >= least && value <= most; }
};

/// How a vehicle of its kind drives: seconds to 50 km/h, metres to a stop from there, metres across its turning circle, and degrees
/// of lean in a curve.
struct Character
{
    const char* vehicle;
    Range start, stop, circle, lean;
};

float Lean(const TestCar& car) { return std::abs(std::asin(car.car->Right().y)) * 57.3f; }
}

class Characters : public testing::TestWithParam<Character>
{
};
INSTANTIATE_TEST_SUITE_P(All, Characters,
                         testing::Values(Character{"classic", {3, 6}, {10, 18}, {9, 14}, {2, 8}}, Character{"patrol", {2, 4.5f}, {10, 17}, {8, 13}, {3, 9}},
                                         Character{"ambulance", {4.5f, 9}, {11, 20}, {10, 16}, {3, 10}}, Character{"quad", {2, 5}, {9, 18}, {4, 9}, {1, 10}},
                                         Character{"quad_stretcher", {2.5f, 6}, {9, 18}, {4, 9}, {1, 10}}, Character{"quad_loaded", {3, 7}, {10, 20}, {4, 10}, {1, 12}},
                                         Character{"fire_engine", {7, 14}, {13, 26}, {13, 21}, {1, 8}}, Character{"ladder_truck", {9, 19}, {14, 28}, {17, 28}, {1, 8}},
                                         Character{"truck", {7, 16}, {14, 28}, {13, 22}, {1, 8}}),
                         [](const auto& each) { return each.param.vehicle; });

TEST_P(Characters, FeelLikeTheirKind)
{
    const Character& wanted = GetParam();
    TestCar car(0, std::string("vehicles/") + wanted.vehicle);
    car.Hold(Key::Up);
    const float start = car.Until(30, [&] { return car.Speed() >= 50; });

    car.Hold(Key::Right);
    float lean = 0;
    car.Until(1.5f, [&] { return lean = std::max(lean, Lean(car)), false; });
    car.Release(Key::Right);
    EXPECT_GT(car.car->Up().y, 0.9f) << "it rolls over";
    car.Until(20, [&] { return car.Speed() >= 50; });
    car.Release(Key::Up);

    Vector3 from = car.body->Position();
    car.Hold(Key::Down);
    car.Until(15, [&] { return car.Speed() < 1; });
    car.Release(Key::Down);
    const float stop = Distance(from, car.body->Position());

    // Round at walking pace: the middle of the rear axle tells the circle.
    car.world.Run(1);
    car.Hold(Key::Right);
    float widest = 0;
    std::vector<Vector3> places;
    car.Until(60, [&] {
        car.Speed() < 9 ? car.Hold(Key::Up) : car.Release(Key::Up);
        places.push_back(car.body->Position());
        return places.size() > 1000 && Distance(places.back(), places[100]) < 1.5f;
    });
    for (std::size_t i = 100; i < places.size(); i += 10)
        widest = std::max(widest, Distance(places[100], places[i]));

    std::printf("%-15s 0-50 %4.1f s, stop %4.1f m, circle %4.1f m, lean %3.1f degrees\n", wanted.vehicle, start, stop, widest, lean);
    EXPECT_TRUE(wanted.start.Has(start)) << start << " s to 50 km/h";
    EXPECT_TRUE(wanted.stop.Has(stop)) << stop << " m to a stop";
    EXPECT_TRUE(wanted.circle.Has(widest)) << widest << " m across";
    EXPECT_TRUE(wanted.lean.Has(lean)) << lean << " degrees";
}
