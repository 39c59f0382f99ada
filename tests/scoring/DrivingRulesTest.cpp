/*
 * Checks the rules that reward or punish driving, without a world: plain values go in and verdicts
 * come out. Lights and blinkers are judged by one table of exits, tried from each side of a
 * crossing. Speed and braking are judged over time, with a short drive replayed in ticks and its
 * verdicts written as a string. The last test lets time jump back, as a rewind does.
 */
#include "scoring/comfort/DrivingRules.h"

#include <gtest/gtest.h>

using namespace Trevalo::Traffic_v2;

namespace
{
TEST(DrivingRules, JudgeEveryPassageThroughACrossing)
{
    constexpr Lamps none{}, left{.left = true}, right{.right = true}, both{true, true};
    using enum Verdict;
    struct Exit
    {
        const char* way;
        int sides; ///< counted on from the entry
        Verdict green, red, unknown;
        Verdict dark, leftOn, rightOn, bothOn;
    };
    for (const CrossroadSide entered : sides)
        for (const Exit& exit : {Exit{"right", 1, Bonus, Bonus, Bonus, Penalty, Penalty, Bonus, Penalty},
                                 Exit{"straight on", 2, Bonus, Penalty, None, None, Penalty, Penalty, Penalty},
                                 Exit{"left", 3, Bonus, Penalty, None, Penalty, Bonus, Penalty, Penalty},
                                 Exit{"back", 0, Bonus, Penalty, None, Penalty, Penalty, Penalty, Penalty}})
        {
            // Sides wrap around: entering at side 2 and turning left, three sides on, leads out at
            // (2 + 3) % 4 = 1.
            const auto out = CrossroadSide((int(entered) + exit.sides) % 4);
            EXPECT_EQ(JudgeLights(entered, out, false), exit.green) << exit.way;
            EXPECT_EQ(JudgeLights(entered, out, true), exit.red) << exit.way;
            EXPECT_EQ(JudgeLights(entered, out, std::nullopt), exit.unknown) << exit.way;
            EXPECT_EQ(JudgeBlinkers(entered, out, none), exit.dark) << exit.way;
            EXPECT_EQ(JudgeBlinkers(entered, out, left), exit.leftOn) << exit.way;
            EXPECT_EQ(JudgeBlinkers(entered, out, right), exit.rightOn) << exit.way;
            EXPECT_EQ(JudgeBlinkers(entered, out, both), exit.bothOn) << exit.way;
        }
}

struct Stretch
{
    // The end of the stretch counted from the start of the drive, not its length: {2, 0}, {13, 40}
    // drives at 40 from 2.0 to 12.9 s.
    float until, speed;
};

/// Verdicts of a drive in steps of 0.1 s: "+5.0 -9.1" for a bonus at 5 s and a penalty at 9.1 s.
template <class Judge>
std::string Moments(std::initializer_list<Stretch> drive, Judge judge)
{
    std::string told;
    // Counted in whole ticks across the stretches, so times do not drift and tick 69 prints
    // exactly as 6.9.
    int tick = 0;
    for (const Stretch& stretch : drive)
        for (; float(tick) / 10 < stretch.until; ++tick)
            if (const Verdict verdict = judge(float(tick) / 10, stretch.speed); verdict != Verdict::None)
                told += (told.empty() ? "" : " ") + std::string(verdict == Verdict::Bonus ? "+" : "-") + std::to_string(tick / 10) + "." +
                        std::to_string(tick % 10);
    return told;
}

TEST(DrivingRules, JudgeTheSpeedOverTime)
{
    struct Case
    {
        std::initializer_list<Stretch> drive;
        const char* moments;
    };
    // In the last case the excess ends before a full second, so there is no penalty, but the wait
    // for a bonus starts over: last too fast at 1.4, bonus at 1.4 + 5 = 6.4.
    for (const Case& c : {Case{{{2, 0}, {13, 40}}, "+6.9 +11.9"},            // five seconds after standing still
                          Case{{{1, 50}, {14, 70}}, "+0.0 -1.9 -7.9 -13.9"}, // after a second, then every six seconds
                          Case{{{1, 50}, {11, 54}, {12, 56}}, "+0.0 -11.0"}, // a little too fast for long, then much too fast
                          Case{{{1, 50}, {1.5f, 70}, {9, 50}}, "+0.0 +6.4"}})
    {
        SpeedJudge judge;
        EXPECT_EQ(Moments(c.drive, [&](float time, float speed) { return judge.Judge(time, speed, 50, {}); }), c.moments);
    }
}

TEST(DrivingRules, JudgeHowLongOneBrakes)
{
    struct Case
    {
        float allowed;
        std::initializer_list<Stretch> drive; ///< the brake is only pressed at speeds up to 100
        const char* moments;
    };
    // With 1.5 s allowed and the brake last free at 0.9, the penalty comes at 2.4. Two separate
    // seconds of braking do not add up, crawling at 2 is not judged, and an allowance of 0
    // punishes the first braked tick.
    for (const Case& c : {Case{1.5f, {{1, 150}, {7, 50}}, "-2.4 -5.9"}, Case{1.5f, {{1, 150}, {2, 50}, {3, 150}, {4, 50}}, ""},
                          Case{1.5f, {{9, 2}}, ""}, Case{0, {{1, 150}, {1.5f, 50}}, "-1.0"}})
    {
        BrakeJudge judge;
        const auto verdict = [&](float time, float speed) {
            return judge.Judge(time, speed, speed <= 100, {}, [&](float) { return c.allowed; });
        };
        EXPECT_EQ(Moments(c.drive, verdict), c.moments) << c.allowed;
    }
}

TEST(DrivingRules, WaitNoLongerAfterARewind)
{
    Interval belt;
    belt.Begin(100, 5);
    // Being asked at an earlier time than the start restarts the wait from there, so it ends at 80
    // + 5 = 85 instead of 105.
    EXPECT_FALSE(belt.IsOver(80, 5));
    EXPECT_TRUE(belt.IsOver(85, 5));
    SpeedJudge speed;
    speed.Judge(100, 70, 50, {});
    // The reading at 80 likewise drops the speeding noted at 100, which lies in the undone future.
    speed.Judge(80, 50, 50, {});
    EXPECT_EQ(speed.Judge(85, 50, 50, {}), Verdict::Bonus);
}
}
