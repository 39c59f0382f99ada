/*
 * Shows at most one advertising card at a time, and none for a game that is already installed.
 * OnCreate prepares the cards and hides them, ShowElement activates the one that Choose picks, and
 * DisableAll hides them again, also whenever a level has loaded. Choose asks anew on each call
 * which games are missing.
 */
#include "ShowInMode.h"

#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "publisher/common/support/ServiceRandom.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "ui/input/ObserverCollider.h"

#include <algorithm>

using Trevalo::GameManager;

namespace
{
const engine::Registered<ShowInMode> registered;
}

/// Must match content/promotion/games.py.
const std::vector<std::string>& InstalledAppsBase::IdsToCheck()
{
    // Built on the first call and kept until the program ends, so the returned reference stays
    // valid.
    static const std::vector<std::string> ids{"810200101", "810200102", "810200103", "810200104", "810200105", "810200106", "810200107"};
    return ids;
}

std::vector<std::string> InstalledAppsBase::NotInstalledIDs()
{
    // A copy, since the installed games are removed from it.
    std::vector<std::string> ids = IdsToCheck();
    std::erase_if(ids, Hubrex::AppIsInstalled);
    return ids;
}

void ShowInMode::ModeObject::Describe(engine::Fields<ModeObject>& fields)
{
    fields.Add<&ModeObject::mode, &ModeObject::collider, &ModeObject::appID>();
}

void ShowInMode::Describe(engine::Fields<ShowInMode>& fields) { fields.Add<&ShowInMode::objects>(); }

void ShowInMode::OnCreate()
{
    // Has to come first: the code below, DisableAll and ShowElement use each card's collider
    // without a check.
    std::erase_if(objects, [](const ModeObject& card) { return !card.collider; }); // there is nothing to show
    for (const ModeObject& card : objects)
        On(card.collider->TouchUp, [app = std::string(engine::Trim(card.appID))] { Hubrex::DisplayAppInStore(app); });
    DisableAll();
    if (const engine::Handle<GameManager> game = GameManager::Instance())
        On(game->LevelLoaded, &ShowInMode::DisableAll);
}

// The result points into objects and is valid only while that list isn't changed. It is null if no
// game is missing, or if the drawn one has no card.
const ShowInMode::ModeObject* ShowInMode::Choose() const
{
    const std::vector<std::string> missing = InstalledAppsBase::NotInstalledIDs();
    const auto find = [this](auto test) {
        const auto found = std::ranges::find_if(objects, test);
        return found == objects.end() ? nullptr : &*found;
    };
    const auto isMissing = [&](const ModeObject& card) { return std::ranges::find(missing, card.appID) != missing.end(); };
    const GameMode mode = Settings::Chosen().GameMode();
    // The first card of the mode wins if its game is missing. Otherwise one missing game is drawn:
    // with five of seven installed, it is one of the remaining two.
    if (const ModeObject* own = find([=](const ModeObject& card) { return card.mode == mode; }))
    {
        engine::Log().Info(isMissing(*own) ? "SHOW CALLED False" : "SHOW CALLED True"); // True: already installed
        if (isMissing(*own))
            return own;
    }
    if (missing.empty())
        return nullptr;
    const std::string& drawn = missing[ServiceRandom().Int(0, int(missing.size()))];
    return find([&](const ModeObject& card) { return card.appID == drawn; });
}

void ShowInMode::ShowElement()
{
    IsShowing = true;
    if (const ModeObject* chosen = Choose())
        chosen->collider->Object().SetActive(true);
    else
        engine::Log().Warning("MODE NOT FOUND");
}

void ShowInMode::DisableAll()
{
    IsShowing = false;
    for (const ModeObject& card : objects)
        card.collider->Object().SetActive(false);
}
