/*
 * Draws an index bounded by the size of the set; at() throws if there is no such text.
 */
#include "ConditionalText.h"

#include "engine/data/Random.h"

namespace Trevalo
{
std::string ConditionalText::GetRandomText(const TextSet& texts) const
{
    return texts.at(std::size_t(engine::Random().Int(0, int(texts.size()))));
}
}
