/*
 * Keeps WasAppRated on this device and every other whole-number preference with the player.
 */
#include "PrefKey.h"

PrefKey::PrefKey(PrefNamesInt value)
    : name(engine::NameOf(value)), store(value == PrefNamesInt::WasAppRated ? Store::Device : Store::Player)
{
}
