#pragma once

namespace Trevalo
{
/// The next start is a first one: no coins, no stars, no settings. What this run still writes at its end goes too.
void AskForClearedStart();
/// Before anything is read. Deletes in the player's data folder alone; what a link leads to stays.
void ClearIfAsked();
}
