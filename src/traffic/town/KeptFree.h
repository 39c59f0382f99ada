#pragma once

#include "engine/object/Component.h"

namespace Trevalo::Traffic_v2
{
/// A place in a street where the player has to stop. Cars behind the player don't wait there, so that a player who has driven too far can
/// back up.
class KeptFree : public engine::Component
{
public:
    float length = 8; ///< metres

    static void Describe(engine::Fields<KeptFree>& fields) { fields.Add<&KeptFree::length>(); }
};
}
