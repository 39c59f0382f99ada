#pragma once

#include "Chauffeur.h"
#include "engine/data/Json.h"
#include "engine/data/ResourceStore.h"
#include "engine/math/Approach.h"
#include "mission/GameManager.h"
#include "mission/level/LevelData.h"
#include "navigation/WaypointManager.h"

#include <deque>
#include <random>

namespace Trevalo
{
/// Drives all steps of a mission along the routes in Missions/ways.
class CampaignDriver : public Chauffeur
{
public:
    float aside = 0;       ///< largest random offset from the route, in metres; doubled for boats, which look twice as far ahead
    float feel = 0.4f;     ///< for boats, whose rudder reacts late: seconds of turning to anticipate
    bool usesKeys = false; ///< steers and accelerates fully or not at all
    std::mt19937 chance;
    engine::Vector3 lastSeen;

    using Chauffeur::Chauffeur;

    static engine::Json WaysOf(const std::string& step)
    {
        return engine::Json::Parse(*engine::Resources().Load<std::string>("Missions/ways"))[step];
    }

    void Drive(Vehicle& vehicle) override
    {
        lastSeen = vehicle.Position();
        const std::string& current = GameManager::Instance()->CurrentLevelSettings->LevelName;
        if (step != current)
            TakeStep(current);
        if (leg + 1 < legs.size() && Waypoints::WaypointManager::Instance()->ActiveWaypointIndex >= legs[leg]["until"].Int() &&
            (!legs[leg + 1]["backwards"].Bool() || (hasArrived && vehicle.Velocity() < 0.2f)))
            TakeLeg(leg + 1); // the task of this leg is done
        if (way.empty())
            return LetGo();
        Chauffeur::Drive(vehicle);
        ActLate();
    }
    /// "level05a, leg 1 of 2"
    std::string Where() const { return step + ", leg " + std::to_string(leg + 1) + " of " + std::to_string(legs.size()); }

protected:
    void TakeLeg(std::size_t number)
    {
        leg = number;
        std::vector<engine::Vector3> points;
        for (const engine::Json& point : legs[leg]["way"].AllItems())
            points.push_back({point[0].Float() + Off(), 0, point[1].Float() + Off()});
        Take(points);
        stopsAtEnd = legs[leg]["stops"].Bool();
        backwards = legs[leg]["backwards"].Bool();
    }

    std::size_t leg = 0;

private:
    void ActLate()
    {
        engine::Pad& pad = input.NextPads()[0];
        if (usesKeys)
            for (float* axis : {&pad.leftX, &pad.leftTrigger, &pad.rightTrigger})
                *axis = std::abs(*axis) < 0.3f ? 0 : engine::Sign(*axis);
        decided.push_back(pad);
        if (int(decided.size()) > framesLate)
        {
            pad = decided.front();
            decided.pop_front();
        }
        else
            pad = {.name = "Pad"};
    }
    void TakeStep(const std::string& name)
    {
        step = name;
        const engine::Json ways = WaysOf(step);
        cruise = ways["cruise"].Float();
        const bool afloat = ways["afloat"].Bool();
        sight = (afloat ? 1 : 0.4f) + float(framesLate) / 60;
        off = afloat ? 2 * aside : aside;
        foresight = (afloat ? feel : 0) + float(framesLate) / 60;
        bendSpeed = ways["isLong"].Bool() ? 2 : 3.5f;
        heedsLights = ways["isCareful"].Bool();
        legs = ways["legs"].AllItems();
        if (!legs.empty()) // some steps are only a search
            TakeLeg(0);
    }
    float Off() { return off > 0 ? std::uniform_real_distribution<float>(-off, off)(chance) : 0; }

    std::deque<engine::Pad> decided;
    std::string step;
    std::vector<engine::Json> legs;
    float off = 0;
};
}
