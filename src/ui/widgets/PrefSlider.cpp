/*
 * Keeps a slider bar and a stored preference in step: the stored value goes into the bar at start,
 * and later changes of the bar are written back under the key from PrefName.
 */
#include "PrefSlider.h"

#include "ElementsBar.h"
#include "base/preferences/RemotePrefsAgent.h"

using PluginAgents::RemotePrefsAgent;

namespace Trevalo
{
namespace
{
const engine::Registered<PrefSlider> registered;
}

void PrefSlider::Describe(engine::Fields<PrefSlider>& fields) { fields.Add<&PrefSlider::pref>(); }

void PrefSlider::OnStart()
{
    bar = Get<ElementsBar>();
    // Calls through the virtual, so a subclass that overrides UpdatePrefValue gets the changes.
    On(bar->ValueChange, [this](float value) { UpdatePrefValue(value); });
    ReadPrefValue();
}

void PrefSlider::ReadPrefValue() { bar->SetValue(RemotePrefsAgent::GetFloat(PrefName(), 0.5f)); }

void PrefSlider::UpdatePrefValue(float value)
{
    if (const std::string name = PrefName(); !name.empty())
        RemotePrefsAgent::SetFloat(name, value);
}
}
