/*
 * Sets how far a camera sees, by level and quality. GetCurrentLevelDrawDistance looks in the
 * remote table first, then in the component's own list, and answers -1 if neither has the level.
 * It also updates defaultMinDistance and forceDistance, which SetDrawDistance reads, so it has to
 * run first. A new vehicle, a change of class or rules, and enabling the component each lead to a
 * new calculation.
 */
#include "SetDrawDistanceToFPS.h"

#include "ChangeCameraParamsOnTargetPerformance.h"
#include "DevicePerformance.h"
#include "base/util/Util.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/data/Text.h"
#include "engine/render/Camera.h"
#include "engine/render/Quality.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "publisher/sdk/facade/HubrexUtil.h"

#include <algorithm>

using namespace engine;
using Performance::ChangeCameraParamsOnTargetPerformance;
using Performance::DevicePerformance;
using Settings::Chosen;

namespace Trevalo
{
namespace
{
const Registered<SetDrawDistanceToFPS> registered;

/// "level07" or "Marvoss,level05"
bool IsChosen(std::string_view level)
{
    const std::vector<std::string_view> parts = Split(level, ',');
    // Two parts must match both mode and level; a level name alone holds for every mode.
    return parts.size() == 2 ? parts[0] == NameOf(Chosen().GameMode()) && parts[1] == Chosen().LevelName()
                             : parts[0] == Chosen().LevelName();
}
}

void LevelModeData::Describe(Fields<LevelModeData>& fields) { fields.Add<&LevelModeData::levelName, &LevelModeData::modeName>(); }

void SetDrawDistanceToFPS::LevelDrawDistanceData::Describe(Fields<LevelDrawDistanceData>& fields)
{
    fields.Add<&LevelDrawDistanceData::levelModeData, &LevelDrawDistanceData::drawDistance,
               &LevelDrawDistanceData::forceDistanceOnAllQuality>();
}

void SetDrawDistanceToFPS::Describe(Fields<SetDrawDistanceToFPS>& fields) { fields.Add<&SetDrawDistanceToFPS::levelDrawDistances>(); }

void SetDrawDistanceToFPS::OnCreate()
{
    myCamera = Get<Camera>();
    if (!myCamera)
        return Log().Error("SetDrawDistanceToFPS has to be attached to a camera to work");
    // The manager may not exist yet when the camera is created; then the subscription waits for
    // it.
    NowOrOnce(bool(GameManager::Instance()), GameManager::InstanceInit,
              [this] { On(GameManager::Instance()->VehicleLoaded, [this] { SetDrawDistanceOnQualityChange(); }); });
    if (const Handle<ChangeCameraParamsOnTargetPerformance> machine = Get<ChangeCameraParamsOnTargetPerformance>())
        On(machine->DistanceSet, [this] { ofMachine = myCamera->farClip; }); // even if it equals the level's
    DevicePerformance& device = DevicePerformance::Instance();
    On(device.PerformanceInitialized, &SetDrawDistanceToFPS::OnEnable);
    On(device.PerformanceClassChanged, &SetDrawDistanceToFPS::OnEnable);
}

/// Does nothing while another camera replaces this one, as in an aircraft.
void SetDrawDistanceToFPS::OnEnable()
{
    // Nothing is lost by returning before the initialisation, since PerformanceInitialized calls
    // this again.
    if (myCamera && Object().IsActive() && DevicePerformance::Instance().IsInitialized())
        StartRoutine(ChangeParameters());
}

/// Waits, since the same event also changes the quality level, which the distance depends on.
Routine SetDrawDistanceToFPS::ChangeParameters()
{
    co_await Util::WaitForFrames(2);
    SetDrawDistanceOnQualityChange();
}

float SetDrawDistanceToFPS::GetCurrentLevelDrawDistance()
{
    defaultMinDistance = HubrexUtil::GetRemoteParameterInt("MIN_DRAW_DISTANCE", defaultMinDistance, 50);
    // Cleared each time, or a forced distance of an earlier level would stop the scaling of this
    // one. Distances from the remote table are never forced.
    forceDistance = false;
    if (!GameManager::Instance() || Chosen().LevelName().empty())
        return -1;
    // The pieces below are views into this string, so it has to outlive the loop.
    const std::string table = HubrexUtil::GetRemoteParameter("GAME_LEVEL_DRAW_DISTANCE");
    // With "level07:400|Marvoss,level05:250", level05 in mode Marvoss gets 250. The first matching
    // entry with a readable number wins; one with an unreadable number is passed over.
    for (const std::string_view entry : Split(table, '|'))
        if (const std::vector<std::string_view> sides = Split(entry, ':'); sides.size() == 2 && IsChosen(sides[0]))
            if (const std::optional<float> distance = ParseFloat(sides[1]))
                return *distance;
    for (const LevelDrawDistanceData& level : levelDrawDistances)
        if (level.levelModeData.levelName == Chosen().LevelName() && level.levelModeData.modeName == Chosen().GameMode())
        {
            forceDistance = level.forceDistanceOnAllQuality;
            return level.drawDistance;
        }
    return -1;
}

void SetDrawDistanceToFPS::SetDrawDistance(float distance)
{
    // A value other than the one last applied was set from elsewhere, so it becomes the distance
    // to return to.
    if (myCamera->farClip != applied)
        ofMachine = myCamera->farClip;
    const float wanted = (forceDistance ? 1 : GetQualityLevelMod()) * distance;
    // The minimum applies to a level's distance only, not to the one restored for -1. Remembering
    // the result lets the next call tell its own value from a foreign one.
    myCamera->farClip = applied = distance == -1 ? ofMachine : std::max(wanted, float(defaultMinDistance));
}

float SetDrawDistanceToFPS::GetQualityLevelMod() const
{
    const int level = Quality::Current().Index();
    // Only the first two quality levels shorten the view: 400 becomes 300 at level 0 and 340 at
    // level 1.
    return level == 0 ? 0.75f : level == 1 ? 0.85f : 1;
}

// Needs the camera that OnCreate has looked up.
float SetDrawDistanceToFPS::GetDrawDistance() const { return myCamera->farClip; }
}
