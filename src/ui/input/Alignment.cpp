/*
 * Lists the enumerators of both enums for the engine's table of names.
 */
#include "Alignment.h"

namespace Trevalo
{
void Describe(engine::Names<Alignment>& names) { names.Add<Alignment::Horizontal, Alignment::Vertical>(); }

void Describe(engine::Names<Direction>& names) { names.Add<Direction::Increasing, Direction::Decreasing>(); }
}
