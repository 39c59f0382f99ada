/*
 * Keeps the screen dimmed for as long as the rating prompt is open: its opening switches the
 * dimming on, and either outcome, failure or success, switches it off again.
 */
#include "engine/object/Component.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "ui/menus/DimmManager.h"

namespace Trevalo
{
namespace
{
/// Dims the whole screen while the player is asked for a rating.
class DimmRateMe : public engine::Component
{
protected:
    void OnCreate() override
    {
        On(Hubrex::RateThisAppWasOpenEvent, [] { Dim(true); });
        On(Hubrex::RateThisAppFailEvent, [] { Dim(false); });
        On(Hubrex::RateThisAppSuccessEvent, [] { Dim(false); });
    }

private:
    static void Dim(bool isDark)
    {
        // Without a DimmManager there is nothing to dim, and the event is ignored.
        if (const engine::Handle<DimmManager> dimming = DimmManager::Instance())
            isDark ? dimming->EnableDimm(DimmLayer::Everything) : dimming->DisableDimm(DimmLayer::Everything);
    }
};

const engine::Registered<DimmRateMe> registered;
}
}
