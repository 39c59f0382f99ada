#pragma once

#include "engine/object/Component.h"

namespace Trevalo::Traffic_v2
{
/// A place in a street where the player wants to stop. Cars behind him don't wait there: he may have driven too far, and back up.
class KeptFree : public engine::Component
{
public:
    float length = 8; ///< metres

    static void Describe(engine::Fields<KeptFree>& fields) { fields.Add<&KeptFree::length>(); }
};
}
