/*
 * Pins a panel to its screen edge again whenever something may have moved that edge or the panel:
 * a level load or restart, a change of steering, or a new screen size. Each time, the entry for
 * the current device is applied first and the position is then worked out from the resulting hit
 * box. Repeating this is harmless, because scale and margin are set outright and not accumulated.
 */
#include "PanelScaler.h"

#include "controls/SteeringButtonsControll.h"
#include "engine/data/Log.h"
#include "engine/sprite/HitBox.h"
#include "mission/GameManager.h"
#include "mission/performance/DevicePerformance.h"
#include "ui/layout/PlacementManager.h"
#include "ui/layout/ScreenChangeHandler.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<PanelScaler> registered;
}

void PanelScaler::QualityDeviceChange::Describe(Fields<QualityDeviceChange>& fields)
{
    fields.Add<&QualityDeviceChange::deviceType, &QualityDeviceChange::Scale, &QualityDeviceChange::Margin>();
}

void PanelScaler::Describe(Fields<PanelScaler>& fields)
{
    fields.Add<&PanelScaler::functionality, &PanelScaler::HookPanelTo, &PanelScaler::Margin, &PanelScaler::SetLocalPosition,
               &PanelScaler::DevicesClass, &PanelScaler::deviceIndentifier, &PanelScaler::qualityParamName>();
}

void PanelScaler::OnStart()
{
    if (const Handle<GameManager> game = GameManager::Instance())
    {
        On(game->LevelLoaded, &PanelScaler::PinPanel);
        On(game->GameRestart, &PanelScaler::PinPanel);
    }
    if (const Handle<SteeringButtonsControll> steering = SteeringButtonsControll::Instance())
    {
        On(steering->SteeringTypeChanged, &PanelScaler::PinPanel);
        On(steering->SteeringTypeSet, &PanelScaler::PinPanel);
        On(steering->SteeringHandChanged, &PanelScaler::PinPanel);
    }
    On(ScreenChangeHandler::ScreenSizeChanged, &PanelScaler::PinPanel);
    PinPanel(); // the panel may have been inactive until now
}

void PanelScaler::PinPanel()
{
    // Must come first: it may change the scale, which the hit box's world bounds depend on, and
    // the margin used below.
    ApplyDevice();
    PlacementManager::Of(Object()).SetScreenEdgePosition(HookPanelTo, &Object(), Get<HitBox>()->WorldBounds(), Margin, SetLocalPosition);
}

void PanelScaler::ApplyDevice()
{
    const std::string device = Performance::DevicePerformance::Instance().GetCurrentStringIdentifier();
    // The device is matched by the name of its enum value. The first match wins; without one,
    // scale and margin stay as they are.
    const auto found = std::ranges::find(DevicesClass, device, [](const QualityDeviceChange& change) { return NameOf(change.deviceType); });
    if (found == DevicesClass.end())
        return;
    // A scale of 0.8 gives (0.8, 0.8, 1). With 1, 0 or a negative value the object keeps its
    // present scale, but the entry's margin still applies.
    if (found->Scale != 1 && found->Scale > 0)
        Object().SetLocalScale({found->Scale, found->Scale, 1});
    Margin = found->Margin;
    Log().Info("panel setted with specific scale for " + deviceIndentifier);
}
}
