/*
 * Fills a button from the record of a level and starts that level when the button is released.
 * ShowLevel passes the record on to the name, the stars, the state and the texts, while derived
 * classes decide how stars are lit and what a locked level offers. The state stored on the way
 * later chooses between OpenLocked and LoadLevel; it begins as Locked, so a button must be filled
 * before it can start anything.
 */
#include "LevelButton.h"

#include "base/startup/KeltoSceneManager.h"
#include "levels/LevelLoader.h"
#include "levels/LevelName.h"
#include "mission/GameConfigDataManager.h"
#include "mission/GameSettings.h"
#include "services/ads/UnlockLevel.h"
#include "ui/widgets/Label.h"

using Settings::Chosen;
using Trevalo::Scoring::LevelState;

namespace Trevalo
{
namespace
{
const engine::Registered<LevelButton> registered;
}

void ShowText(engine::Handle<Label> label, const std::string& text, bool isShown)
{
    if (!label)
        return;
    label->SetText(text);
    label->Object().SetActive(isShown);
}

void BaseLevelButton::Describe(engine::Fields<BaseLevelButton>& fields)
{
    fields.Base<Button>()
        .Add<&BaseLevelButton::stars, &BaseLevelButton::stateParent, &BaseLevelButton::levelNumber, &BaseLevelButton::levelScore,
             &BaseLevelButton::levelTime>();
}

void BaseLevelButton::ShowLevel(const std::string& name, const Scoring::LevelScoreData& record)
{
    // Stored before ShowName, because LevelButton::SetCarIcon reads it back through LevelName().
    levelName = name;
    Object().SetName(name);
    ShowName(name);
    ShowStars(record.StarCount);
    // Comes after ShowStars, since a locked level puts the stars out again, whatever its record
    // says.
    ShowState(record.LevelState);
    // A best score or time of 0 means that there is no result yet, so its label is hidden.
    ShowText(levelScore, TextUtils::IntFormater(float(record.ScoreBest)), record.ScoreBest != 0);
    ShowText(levelTime, TextUtils::TimeFormater(record.TimeBest), record.TimeBest != 0);
}

void BaseLevelButton::ShowName(const std::string& name)
{
    const std::optional<int> number = LevelNumber(name);
    ShowText(levelNumber, number ? std::to_string(*number) : name);
}

void BaseLevelButton::ShowState(LevelState value)
{
    state = value;
    // All looks go off before one goes on. In a single pass, an object listed for states 1 and 2
    // would be switched on for 1 and off again for 2.
    for (const engine::Handle<engine::SceneObject>& look : stateParent)
        if (look)
            look->SetActive(false);
    // The numeric value of the state is the index. A state beyond the end of the list leaves all
    // looks off.
    if (const std::size_t index = std::size_t(value); index < stateParent.size() && stateParent[index])
        stateParent[index]->SetActive(true); // several states may share one
    if (value == LevelState::Locked)
        ShowStars(0);
}

void BaseLevelButton::ShowStars(int count)
{
    // For a count of 2, LevelButton lights indices 0 and 1, but MissionButton only index 1.
    for (std::size_t i = 0; i < stars.size(); ++i)
        if (stars[i])
            stars[i]->SetActive(IsStarShown(int(i), count));
}

void BaseLevelButton::OnButtonUp()
{
    if (state == LevelState::Locked)
        return OpenLocked();
    LoadLevel();
    Button::OnButtonUp();
}

void BaseLevelButton::LoadLevel()
{
    Chosen().SetLevelName(levelName);
    LevelLoader::LoadLevel(KeltoSceneManager::GameSceneName, false);
}

void LevelButton::CarIcon::Describe(engine::Fields<CarIcon>& fields) { fields.Add<&CarIcon::vehicle, &CarIcon::icon>(); }

void LevelButton::Describe(engine::Fields<LevelButton>& fields)
{
    fields.Base<BaseLevelButton>().Add<&LevelButton::icons, &LevelButton::levelNumberSmall>();
}

void LevelButton::ShowName(const std::string& name)
{
    BaseLevelButton::ShowName(name);
    // Copies the text that the base has just written, so both labels agree, also where the name
    // stands in for a number.
    if (levelNumber)
        ShowText(levelNumberSmall, levelNumber->Text());
    SetCarIcon();
}

void LevelButton::SetCarIcon()
{
    const auto mode = GameConfiguration::GameConfigDataManager::Instance().Config().FindMode(Chosen().GameMode());
    const std::optional<VehicleType> own = mode ? mode->TryGetVehicleType(LevelName()) : std::nullopt;
    // A level without a vehicle of its own, or a mode that isn't found, shows the icon of the
    // chosen vehicle.
    for (const CarIcon& icon : icons)
        if (icon.icon)
            icon.icon->SetActive(icon.vehicle == own.value_or(Chosen().VehicleType()));
}

void LevelButton::OpenLocked()
{
    // A name without a number is passed on as −1.
    if (const engine::Handle<UnlockLevel> window = UnlockLevel::Instance())
        window->OpenMenu(LevelNumber(LevelName()).value_or(-1), false);
}
}
