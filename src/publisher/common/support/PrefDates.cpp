#include "HXUtils.h"
#include "engine/data/PreferenceStore.h"

// In a file of its own, since the rest of HXUtils needs a screen.
namespace TXSDK::Utils
{
void HXUtils::PrefStoreSetDate(const std::string& key, const engine::DateTime& date) { engine::Preferences().SetText(key, date.Text()); }

engine::DateTime HXUtils::PrefStoreGetDate(const std::string& key, const engine::DateTime& defaultDate)
{
    return engine::DateTime::Parse(engine::Preferences().Text(key)).value_or(defaultDate);
}
}
