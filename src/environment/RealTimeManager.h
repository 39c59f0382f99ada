#pragma once

#include "engine/object/Component.h"

#include <memory>

namespace engine
{
class Light;
class Material;
}

namespace Trevalo
{
class TimeProperties;

/// Lights a scenery by the hour on the player's clock.
class RealTimeManager : public engine::Component
{
public:
    engine::Handle<TimeProperties> Day, Afternoon, Night;

    static void Describe(engine::Fields<RealTimeManager>& fields);
    /// Null in a scenery without one.
    static engine::Handle<RealTimeManager> Instance();

    /// 7 to 14: day; 19 to 2: night; afternoon in between.
    const TimeProperties& PropertiesAt(int hour) const;
    bool IsDark() const { return isDark; }

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    void HandleLevelLoaded();
    void SetProperties(const TimeProperties& time);
    void GiveBack();
    void LightWindows(const TimeProperties& time);
    void WetRoads(float wet);

    std::vector<std::pair<std::shared_ptr<engine::Material>, std::shared_ptr<engine::Material>>> before; ///< changed, and original
    bool isDark = false;
};
}
