#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class Label;

/// The player's coins. So far they change at once, without counting up.
class DisplayCurrencyCount : public engine::Component
{
public:
    engine::Handle<Label> countDisplay; ///< else the one on its object

    static void Describe(engine::Fields<DisplayCurrencyCount>& fields);

protected:
    void OnStart() override;
};
}
