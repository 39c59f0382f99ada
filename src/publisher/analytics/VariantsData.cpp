/*
 * Keeps a player's variant of an experiment in the preferences and reports it as plain event names
 * through HubrexAnalytics. Variant and ExperimentName form the storage key, so both have to be set
 * before saving or loading.
 */
#include "VariantsData.h"

#include "HubrexAnalytics.h"
#include "engine/data/Number.h"
#include "engine/data/PreferenceStore.h"
#include "publisher/common/support/ServiceRandom.h"

using engine::Preferences;
using engine::ToText;

namespace Trevalo::Statistics::Variants
{
void Describe(engine::Names<SceneType>& names) { names.Add<SceneType::menu, SceneType::game, SceneType::common>(); }

void VariantsData::SetVariantData(int i, const std::string& VarName, const std::string& ExpName)
{
    Variant = i;
    VariantName = VarName;
    ExperimentName = ExpName;
}

// The default range of 0 to 1 can only give 0; a choice among three variants needs 0 and 3.
void VariantsData::RandomVariant(int min, int max) { Variant = ServiceRandom().Int(min, max); }

void VariantsData::SendVariantsData() const { HubrexAnalytics::LogEvent("Button Clicked: " + ExperimentName + " " + ToText(Variant)); }

void VariantsData::SendVariantsData(SceneType type, const std::string& expName, int varInt)
{
    HubrexAnalytics::LogEvent("Button Name: " + expName + " On Scene: " + engine::NameOf(type) + " Variant number: " + ToText(varInt));
}

void VariantsData::LogEvent(const std::string& info) { HubrexAnalytics::LogEvent(info); }

void VariantsData::LogEvent(const std::string& varname, const std::string& expname, int varint)
{
    // The variant's name is the first parameter here but the second in the overload with two
    // texts; both put the experiment first in the event.
    HubrexAnalytics::LogEvent(expname + " " + varname + " " + ToText(varint));
}

void VariantsData::LogEvent(const std::string& ExpName, const std::string& Var) { HubrexAnalytics::LogEvent(ExpName + " " + Var); }

// Variant 2 of "Shop" is stored as 2 under "Shop2".
void VariantsData::SaveVariant() const { Preferences().SetInt(ExperimentName + ToText(Variant), Variant); }
void VariantsData::SaveVariant(SceneType type) const
{
    Preferences().SetInt(ExperimentName + engine::NameOf(type) + ToText(Variant), Variant);
}
// Looks up the key of the current variant: if only 2 was saved, loading with 1 set reads "Shop1"
// and gives 0.
void VariantsData::LoadVariant() { Variant = Preferences().Int(ExperimentName + ToText(Variant)); }
void VariantsData::LoadVariant(SceneType type) { Variant = Preferences().Int(ExperimentName + engine::NameOf(type) + ToText(Variant)); }
}
