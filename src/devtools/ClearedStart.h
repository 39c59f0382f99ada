#pragma once

namespace Trevalo
{
/// Makes the next start a first one: no coins, no stars, no settings. What this run still writes when it ends is deleted as well.
void AskForClearedStart();
/// Must be called before any data are read. Deletes only inside the player's data folder, and doesn't follow links.
void ClearIfAsked();
}
