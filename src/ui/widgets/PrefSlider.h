#pragma once

#include "base/preferences/PrefNames.h"
#include "engine/object/Component.h"

namespace Trevalo
{
class ElementsBar;

/// Keeps the value of the bar on its object as a preference.
class PrefSlider : public engine::Component
{
public:
    PrefNames pref = PrefNames::Default;
    engine::Handle<ElementsBar> bar;

    static void Describe(engine::Fields<PrefSlider>& fields);

    /// Key under which the value is stored; empty: it isn't stored.
    virtual std::string PrefName() const { return engine::NameOf(pref); }

protected:
    void OnStart() override;
    /// The bar has changed.
    virtual void UpdatePrefValue(float value);
    /// Shows the stored value; half the bar when there is none.
    void ReadPrefValue();
};
}
