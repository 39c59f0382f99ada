/*
 * Switches its object when a mission finishes: on if the result being Failed agrees with
 * isForFailure, so any other result counts as not failed.
 */
#include "ShowForResult.h"

#include "mission/GameManager.h"

namespace Trevalo
{
namespace
{
const engine::Registered<ShowForResult> registered;
}

void ShowForResult::Describe(engine::Fields<ShowForResult>& fields) { fields.Add<&ShowForResult::isForFailure>(); }

void ShowForResult::OnCreate()
{
    On(GameManager::Instance()->GameFinished,
       [this] { Object().SetActive((GameManager::Instance()->GameResult == GameResult::Failed) == isForFailure); });
}
}
