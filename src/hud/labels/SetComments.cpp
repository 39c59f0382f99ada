/*
 * Writes a remark to the label when the game finishes; penalties count towards the time that is
 * judged.
 */
#include "SetComments.h"

#include "Comments.h"
#include "mission/GameManager.h"
#include "scoring/Score.h"
#include "ui/widgets/Label.h"

namespace Trevalo
{
namespace
{
const engine::Registered<SetTimeComment> timeComment;
const engine::Registered<SetTotalComment> totalComment;
}

void SetTimeComment::OnStart()
{
    const engine::Handle<GameManager> game = GameManager::Instance();
    On(game->GameFinished, [this, game] { Get<Label>()->SetText(Get<ConditionalText>()->GetText(game->ElapsedTime + game->PenaltyTime)); });
}

void SetTotalComment::OnStart()
{
    const engine::Handle<GameManager> game = GameManager::Instance();
    // Asks for TotalComments rather than ConditionalText, because the GetText that takes points
    // and stars is declared there.
    On(game->GameFinished,
       [this, game] { Get<Label>()->SetText(Get<TotalComments>()->GetText(float(game->Score->finalScore), game->Score->StarCount())); });
}
}
