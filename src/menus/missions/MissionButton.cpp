/*
 * Adds task, distance and remaining coins to a level button, and a second look for missions that
 * can't be played yet. That look is made by filling the button with an empty record and then
 * taking back what doesn't apply. A press also makes the mission's vehicle the current one in the
 * garage.
 */
#include "MissionButton.h"

#include "engine/data/Number.h"
#include "menus/shop/CurrencyMenus.h"
#include "mission/MissionParameter.h"
#include "scoring/GarageConfig.h"
#include "scoring/VehicleOrder.h"
#include "services/AddCurrencyRewardAtEndOfGame.h"
#include "ui/widgets/Label.h"

using Trevalo::GameConfiguration::MissionConfigurationParameters;

namespace Trevalo
{
namespace
{
const engine::Registered<MissionButton> registered;
}

void MissionButton::Describe(engine::Fields<MissionButton>& fields)
{
    fields.Base<BaseLevelButton>()
        .Add<&MissionButton::tick, &MissionButton::description, &MissionButton::distance, &MissionButton::reward, &MissionButton::nextMark,
             &MissionButton::comingSoon>();
}

void MissionButton::ShowLevel(const std::string& name, const Scoring::LevelScoreData& record)
{
    // Buttons are reused, and this one may have stood for a coming mission before.
    exists = true;
    BaseLevelButton::ShowLevel(name, record);
    ShowParameters(record.StarCount);
    if (comingSoon)
        comingSoon->SetActive(false);
}

void MissionButton::ShowAsComing(const std::string& name)
{
    // Has to run first: it sets exists to true, hides comingSoon and may show the labels, all of
    // which is reversed below.
    ShowLevel(name, {});
    exists = false;
    buttonAnimationType = ButtonAnimationType::None;
    for (const engine::Handle<Label>& unknown : {distance, reward})
        if (unknown)
            unknown->Object().SetActive(false);
    if (comingSoon)
        comingSoon->SetActive(true);
}

void MissionButton::ShowParameters(int starCount)
{
    const std::string* task = MissionParameter<std::string>(MissionConfigurationParameters::Description, LevelName());
    // A missing task shows "N/A", while one that is present but empty hides the label.
    ShowText(description, task ? *task : "N/A", !task || !task->empty());
    const float* kilometres = MissionParameter<float>(MissionConfigurationParameters::Distance, LevelName());
    ShowText(distance, engine::ToText(kilometres ? *kilometres : 0, 2));
    const int* coins = MissionParameter<int>(MissionConfigurationParameters::Reward, LevelName());
    // A mission without a configured reward counts as 0 coins left: no amount is shown, but the
    // tick is.
    const int left = coins ? RewardLeft(*coins, starCount) : 0;
    ShowText(reward, TextUtils::IntFormater(float(left)), left > 0);
    if (tick)
        tick->SetActive(left <= 0);
}

void MissionButton::OnButtonUp()
{
    if (!exists)
        return;
    // Set before the base handles the press, because OpenLocked reads it back to offer the vehicle
    // of this mission and not the one chosen before.
    GarageConfigDataManager::Instance().Config().SetCurrentVehicleType(GetVehicleTypeByLevelName(LevelName(), VehicleType::None));
    BaseLevelButton::OnButtonUp();
}

void MissionButton::OpenLocked() { CurrencyMenus::OpenCommon(GarageConfigDataManager::Instance().Config().CurrentVehicleType()); }
}
