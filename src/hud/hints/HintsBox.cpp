/*
 * Loads sets of tips and shows one when the loading window opens, except in the loading scene
 * itself, where the box is hidden. ShowHint takes the vehicle's own set if there is one, otherwise
 * that of the game mode. The index of a new tip is kept in the game settings, from where a later
 * box can pick the same tip again.
 */
#include "HintsBox.h"

#include "base/startup/KeltoSceneManager.h"
#include "engine/data/Random.h"
#include "engine/sprite/Frame.h"
#include "engine/sprite/TextSprite.h"
#include "mission/MissionParameter.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "vehicles/driver/ControlWords.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<HintsBox> registered;
}

const Hint HintsDataManager::ErrorHint{-1, "HINT DATA ERROR"};

void HintsDataManager::LoadAllHints()
{
    if (const std::shared_ptr<Texts> found = LoadHintSet(defaultHintsFileName))
        defaultHintsData = *found;
    for (const EnumNames::Entry& mode : NamesOf<GameMode>().Entries())
        if (const std::shared_ptr<Texts> own = LoadHintSet(std::string(mode.name)))
        {
            // The mode's own tips come first and the default ones follow, so the default set has
            // to be loaded before this loop. A mode without a set of its own gets no entry, and
            // TextsOf then returns the default set.
            Texts& texts = hintsModeData[GameMode(mode.value)] = *own;
            texts.insert(texts.end(), defaultHintsData.begin(), defaultHintsData.end());
        }
}

const HintsDataManager::Texts& HintsDataManager::TextsOf(GameMode mode) const
{
    const auto found = hintsModeData.find(mode);
    return found == hintsModeData.end() ? defaultHintsData : found->second;
}

Hint HintsDataManager::GetHint(const Texts& texts, int index)
{
    return index >= 0 && index < int(texts.size()) ? Hint{index, texts[std::size_t(index)]} : ErrorHint;
}

// An empty set passes 0, which GetHint finds out of range and answers with ErrorHint.
Hint HintsDataManager::GetRandomHint(const Texts& texts) { return GetHint(texts, texts.empty() ? 0 : Random().Int(0, int(texts.size()))); }

void HintsBox::Describe(Fields<HintsBox>& fields)
{
    fields.Add<&HintsBox::displayMode, &HintsBox::border, &HintsBox::hintFont, &HintsBox::bubblePaddingSize>();
}

void HintsBox::OnCreate()
{
    On(MenuManager::Instance().MenuOpened, [this](MenuWindow& window) {
        if (window.Object().Name() != "Loading")
            return;
        const bool isSeen = !KeltoSceneManager::CurrentSceneEquals(KeltoSceneManager::LoadingSceneName);
        Object().SetActive(isSeen);
        if (isSeen)
            ShowHint();
    });
}

void HintsBox::ShowHint()
{
    Settings::GameSettings& settings = Settings::GameSettings::Instance();
    // Outside the menu scene, the first call of a box compares 0 > 0 and repeats the saved tip;
    // its second call compares 1 > 0 and draws a new one.
    const bool isNew = loadingScreenCounter++ > 0 || KeltoSceneManager::CurrentSceneEquals(KeltoSceneManager::MenuSceneName);
    const auto choose = [&](const auto& tips) {
        return isNew ? hintDataManager.GetRandomHint(tips) : hintDataManager.GetHint(tips, settings.CurrentHint);
    };
    const std::string* aircraft = OwnVehicleSettings(settings.levelSettings.LevelName());
    const std::shared_ptr<HintsDataManager::Texts> own =
        hintDataManager.LoadHintSet(aircraft ? *aircraft : NameOf(settings.levelSettings.VehicleType()));
    const Hint hint = own ? choose(*own) : choose(settings.levelSettings.GameMode());
    if (isNew)
        settings.CurrentHint = hint.index;
    hintFont->SetText(TextUtils::ApplyDisplayMode(InWordsForControls(hint.text), displayMode));
    UpdateVisuals();
}

void HintsBox::UpdateVisuals()
{
    const Rect text = hintFont->LocalRect();
    // The border is measured in tenths of a unit: a text 40 wide gets 40 * 10 + 300 = 700 with the
    // default padding.
    border->SetWidth(text.width * 10 + bubblePaddingSize.x);
    border->SetHeight(text.height * 10 + bubblePaddingSize.y);
}
}
