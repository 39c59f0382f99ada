#include "Alignment.h"

namespace Trevalo
{
void Describe(engine::Names<Alignment>& names)
{
    names.Add("Horizontal", Alignment::Horizontal).Add("Vertical", Alignment::Vertical);
}

void Describe(engine::Names<Direction>& names)
{
    names.Add("Increasing", Direction::Increasing).Add("Decreasing", Direction::Decreasing);
}
}
