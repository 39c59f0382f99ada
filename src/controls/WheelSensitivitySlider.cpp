/*
 * Keeps one slider value per steering setup and turns it into the player's steering sensitivity.
 * PrefName() builds the key from the setup, so the slider reads its value again whenever a setup
 * has loaded.
 */
#include "WheelSensitivitySlider.h"

#include "SteeringButtonsControll.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "engine/math/Approach.h"
#include "vehicles/driver/PlayerInput.h"

using namespace engine;
using PluginAgents::RemotePrefsAgent;

namespace Trevalo
{
namespace
{
const Registered<WheelSensitivitySlider> registered;
}

std::string WheelSensitivitySlider::PrefName() const { return SteeringButtonsControll::PrefKeyOfSetup(PrefSlider::PrefName()); }

void WheelSensitivitySlider::OnCreate()
{
    if (const Handle<SteeringOptionsManager> manager = SteeringOptionsManager::Instance())
        On(manager->SteeringSetupLoaded, [this] {
            if (bar)
                ReadPrefValue();
        });
}

void WheelSensitivitySlider::UpdatePrefValue(float value)
{
    // Compared before the base class takes the value. A key with nothing stored falls back to the
    // value itself and so counts as unchanged.
    const bool isNew = value != RemotePrefsAgent::GetFloat(PrefName(), value); // the slider also reports its initial value
    if (isNew && SteeringButtonsControll::CountsForAllSetups())
        for (const std::string& key : SteeringButtonsControll::PrefKeysOfAllSetups(PrefSlider::PrefName()))
            RemotePrefsAgent::SetFloat(key, value);
    PrefSlider::UpdatePrefValue(value);
    if (!SteeringOptionsManager::Instance())
        return;
    PlayerInput& player = PlayerInput::Instance();
    // Runs from maximum to minimum: 0 gives maxSteerSensitivity, 1 gives minSteerSensitivity.
    player.SetSteeringSensitivity(Lerp(player.maxSteerSensitivity, player.minSteerSensitivity, value));
}
}
