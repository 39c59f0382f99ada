/*
 * Shows the coins of a run by counting a label from the number it holds to the calculated reward.
 * The label goes back to 0 when a game starts, and the counting is a routine run by the end
 * screen.
 */
#include "ShowCurrencyRewardAtEndScreen.h"

#include "EndScreen.h"
#include "engine/data/Number.h"
#include "engine/sprite/TextSprite.h"
#include "mission/GameManager.h"
#include "services/AddCurrencyRewardAtEndOfGame.h"
#include "ui/widgets/Label.h"

namespace Trevalo
{
namespace
{
const engine::Registered<ShowCurrencyRewardAtEndScreen> registered;
}

void ShowCurrencyRewardAtEndScreen::Describe(engine::Fields<ShowCurrencyRewardAtEndScreen>& fields)
{
    fields.Add<&ShowCurrencyRewardAtEndScreen::currencyLabel>();
}

void ShowCurrencyRewardAtEndScreen::OnCreate()
{
    if (const auto reward = AddCurrencyRewardAtEndOfGame::Instance())
        On(reward->CurrencyRewardCalculated, &ShowCurrencyRewardAtEndScreen::HandLeCurrencyRewardCalculated);
    if (const auto game = GameManager::Instance())
        On(game->GameStarted, &ShowCurrencyRewardAtEndScreen::ResetCurrencyFont);
}

void ShowCurrencyRewardAtEndScreen::ResetCurrencyFont() { currencyLabel->SetText("0"); }

void ShowCurrencyRewardAtEndScreen::HandLeCurrencyRewardCalculated(int value, bool alreadyMax)
{
    if (alreadyMax)
        return currencyLabel->SetText("ALREADY MAX");
    // An earlier count must stop first, or two routines would write to the same label.
    counting.Stop();
    // Goes on from the number on the label; a text that isn't a number, such as the one set above,
    // counts from 0.
    const int from = engine::ParseInt(currencyLabel->Text(), engine::Groups::Allow).value_or(0);
    EndScreen& screen = *EndScreen::Instance();
    counting = screen.StartRoutine(
        EndScreen::AnimateText(float(from), float(value), &currencyLabel->SpriteFont(), TextUtils::IntFormater, screen.textAnimationTime));
}
}
