/*
 * Checks the pieces that rewinding is built on: a tracker of values that change in steps, frames
 * of poses between which a time can be chosen, and the recorder of a car. Something is recorded
 * along a rising time, then an earlier time is asked for, and the result is compared with what was
 * in force then.
 */
#include "controls/KeltoCarStateRecorder.h"
#include "mission/recording/RecordedValue.h"
#include "mission/recording/ValueChangeTracker.h"
#include "vehicles/car/TestCar.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

TEST(ValueChangeTracker, KnowsWhatWasInForce)
{
    ValueChangeTracker<int> gear(1);
    // Before the first value there is nothing in force, and the type's default, 0, is given.
    EXPECT_EQ(gear.GetValue(-1), 0);
    gear.AddChange(5, 2);
    gear.AddChange(9, 3);
    gear.AddChange(9, 4);
    struct Case
    {
        float time;
        int value;
    };
    for (const Case& c : {Case{0, 1}, Case{4.99f, 1}, Case{5, 2}, Case{8, 2}, Case{9, 4}, Case{100, 4}})
        EXPECT_EQ(gear.GetValue(c.time), c.value) << c.time;
    // Keeps the change at 5 itself and drops the later ones.
    gear.RemoveToTime(5);
    EXPECT_EQ(gear.GetValue(100), 2);
    EXPECT_EQ(gear.ToString(), "[IntStateChanges, Count = 2]:\n0. atTime 0 toValue 1\n1. atTime 5 toValue 2\n");

    int most = 0;
    for (int second = 10; second < 5000; ++second)
    {
        gear.AddChange(float(second), second);
        gear.ForgetBefore(float(second) - 30);
        most = std::max(most, gear.Count());
        // For second 34 the time asked for is 4, where 1 still holds; for 39 it is 9, where 2
        // holds since the changes at 9 were removed; from 40 on the value equals the time.
        // ForgetBefore must therefore keep the change in force at its limit.
        ASSERT_EQ(gear.GetValue(float(second) - 30), second < 30 ? 0 : second < 35 ? 1 : second < 40 ? 2 : second - 30);
    }
    EXPECT_EQ(gear.GetValue(0), 1);
    EXPECT_LT(most, 100);
}

TEST(RecordedFrames, WhatAppearsElsewhereDoesntGlideThere)
{
    const TestWorld world;
    const Handle<SceneObject> car = World::Current().NewObject("car");
    LiveState pose;
    pose.AddPose(*car);
    bool isThere = true;
    RecordedFrames frames(pose, 10, 0.1f, [&] { return isThere; });
    frames.Record(0, false);
    isThere = false;
    frames.Record(1, false);
    isThere = true;
    car->SetPosition({100, 0, 0});
    frames.Record(2, false);
    // A blend between the frames at 1 and 2 would put the car at 90.
    frames.Restore(1.9f);
    EXPECT_EQ(car->Position().x, 0);
    frames.Restore(2);
    EXPECT_EQ(car->Position().x, 100);
}

TEST(RecordedFrames, AChangeAfterARestIsThereAgain)
{
    const TestWorld world;
    const Handle<SceneObject> gate = World::Current().NewObject("gate");
    LiveState pose;
    pose.AddPose(*gate);
    RecordedFrames frames(pose, 10, 0.1f, [] { return true; });
    frames.Record(0, false);
    // Without the hold, time 4 would blend the frames at 0 and 5.02 and show the gate at about 8
    // instead of 0.
    frames.Hold(5);
    gate->SetPosition({0, 10, 0});
    frames.Record(5.02f, false);
    frames.Hold(8);
    frames.Restore(4);
    EXPECT_EQ(gate->Position().y, 0);
    frames.Restore(7);
    EXPECT_EQ(gate->Position().y, 10);
}

TEST(KeltoCarStateRecorder, ACarThatIsPutBackGoesOnAsItDid)
{
    TestCar car(0, "vehicles/classic");
    KeltoCarStateRecorder& recorder = *car.car->Get<KeltoCarStateRecorder>();
    recorder.recordIntervalHighPerformance = recorder.recordIntervalLowPerformance = 0.01f; // records a frame at every step
    recorder.InitObject(30);
    std::vector<Vector3> way;
    std::vector<bool> shifts;
    const auto drive = [&](std::size_t from, std::size_t to, auto each) {
        for (std::size_t i = from; i < to; ++i)
        {
            const std::size_t second = i / 50;
            second < 9 || second > 12 ? car.Hold(Key::Up) : car.Release(Key::Up);
            second % 4 == 2 ? car.Hold(Key::Left) : car.Release(Key::Left);
            each(i);
            car.world.Frame();
        }
    };
    drive(0, 800, [&](std::size_t i) {
        recorder.RecordFrame(float(i) * 0.02f);
        way.push_back(car.body->Position());
        // Starts that fall within a gear change are skipped below; more than 8 of the 19 have to
        // remain.
        shifts.push_back(car.drivetrain->changingGear || car.drivetrain->engaging);
    });
    recorder.StartRewind(16);
    int tried = 0;
    // The last start is step 630, so 150 more steps stay within the 800 recorded.
    for (std::size_t from = 0; from < 650; from += 35)
        if (!shifts[from])
        {
            ++tried;
            recorder.SetFrame(3);
            recorder.SetFrame(float(from) * 0.02f);
            float off = 0;
            drive(from, from + 150, [&](std::size_t i) { off = std::max(off, Distance(car.body->Position(), way[i])); });
            EXPECT_LT(off, 0.001f) << "from " << float(from) * 0.02f << " s";
        }
    EXPECT_GT(tried, 8);
}
