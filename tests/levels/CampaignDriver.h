#pragma once

#include "CarefulDriver.h"
#include "Mission.h"
#include "engine/data/Json.h"
#include "engine/data/ResourceStore.h"
#include "navigation/WaypointManager.h"

#include <deque>
#include <random>

namespace Trevalo
{
/// Drives a mission on the way that its text tells, through all its steps.
class CampaignDriver : public CarefulDriver
{
public:
    int framesLate = 0; ///< until what it decides is done
    float aside = 0;    ///< metres that it drives beside the way, at most
    std::mt19937 chance;
    bool wavers = false; ///< takes back three seconds of every seven

    explicit CampaignDriver(Mission& mission) : CarefulDriver(*mission.world.input), mission(mission) {}

    static engine::Json WaysOf(const std::string& step)
    {
        return engine::Json::Parse(*engine::Resources().Load<std::string>("Missions/ways"))[step];
    }

    /// To the end screen. Who crashes gives up.
    bool DriveToTheEnd(float seconds)
    {
        return mission.RunUntil(
            [&] {
                GameManager& game = mission.Game();
                if (game.CurrentLevelSettings && step != game.CurrentLevelSettings->LevelName && game.GameState() <= GameState::Playing)
                    TakeStep(game.CurrentLevelSettings->LevelName);
                if (leg + 1 < legs.size() && Waypoints::WaypointManager::Instance()->ActiveWaypointIndex >= legs[leg]["until"].Int())
                    TakeLeg(leg + 1); // what was to do here is done
                if (mission.searcher.Search())
                    LetGo();
                else if (game.Vehicle && game.GameState() <= GameState::Playing)
                {
                    ScriptedDriver::Drive(*game.Vehicle);
                    ActLate();
                    if (wavers)
                        Waver();
                }
                else
                    LetGo();
                if (GameStateRecorder::IsTurningBack())
                    CrashHandling::Instance()->EndGame();
                return game.GameState() == GameState::EndGameScreen;
            },
            seconds);
    }
    /// "level05a, leg 1 of 2"
    std::string Where() const { return step + ", leg " + std::to_string(leg + 1) + " of " + std::to_string(legs.size()); }

private:
    void ActLate()
    {
        engine::Pad& pad = mission.world.input->NextPads()[0];
        decided.push_back(pad);
        if (int(decided.size()) > framesLate)
        {
            pad = decided.front();
            decided.pop_front();
        }
        else
            pad = {.name = "Pad"};
    }
    void Waver()
    {
        GameStateRecorder& recorder = *GameStateRecorder::Instance();
        if (!mission.Game().IsGameStarted || recorder.State() != RecorderState::Recording)
            return;
        const float now = mission.Game().ElapsedTime;
        driven.push_back({now, leg, next});
        if (now < driven.front().time + 7)
            return;
        recorder.StartRewind();
        for (const float back : {4.0f, 3.0f})
        {
            recorder.SetTime(now - back);
            mission.world.Frame(1 / 60.0f);
        }
        recorder.StopRewind(StopRewindMethod::Regular);
        std::erase_if(driven, [now](const Moment& moment) { return moment.time > now - 3; });
        const Moment then = driven.back();
        driven.clear();
        if (then.leg != leg)
            TakeLeg(then.leg);
        next = then.next;
    }
    void TakeStep(const std::string& name)
    {
        driven.clear();
        step = name;
        const engine::Json ways = WaysOf(step);
        cruise = ways["cruise"].Float();
        sight = ways["afloat"].Bool() ? 1 : 0.4f;
        bendSpeed = ways["isLong"].Bool() ? 2 : 3.5f;
        heedsLights = ways["isCareful"].Bool();
        legs = ways["legs"].AllItems();
        if (!legs.empty()) // he only searches
            TakeLeg(0);
    }
    void TakeLeg(std::size_t number)
    {
        leg = number;
        std::vector<engine::Vector3> points;
        for (const engine::Json& point : legs[leg]["way"].AllItems())
            points.push_back({point[0].Float() + Off(), 0, point[1].Float() + Off()});
        Take(points);
        stopsAtEnd = legs[leg]["stops"].Bool();
    }

    float Off() { return aside > 0 ? std::uniform_real_distribution<float>(-aside, aside)(chance) : 0; }

    struct Moment
    {
        float time;
        std::size_t leg, next;
    };

    Mission& mission;
    std::vector<Moment> driven; ///< since time was turned back last
    std::deque<engine::Pad> decided;
    std::string step;
    std::vector<engine::Json> legs;
    std::size_t leg = 0;
};
}
