/*
 * Swaps its fog values with the environment's on creation and again on destruction; in between,
 * its own fields hold the values to put back.
 */
#include "Haze.h"

#include "engine/render/Environment.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<Haze> registered;
}

void Haze::Describe(Fields<Haze>& fields) { fields.Add<&Haze::start, &Haze::end, &Haze::most>(); }

void Haze::OnCreate() { Exchange(); }
void Haze::OnDestroy() { Exchange(); } // restores the previous values

void Haze::Exchange()
{
    Environment& around = Environment::Current();
    std::swap(start, around.fogStart);
    std::swap(end, around.fogEnd);
    std::swap(most, around.fogMost);
}
}
