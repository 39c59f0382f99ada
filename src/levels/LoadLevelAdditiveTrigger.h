#pragma once

#include "engine/object/Component.h"

namespace Trevalo::Levels
{
/// Brings in the next segment of a large scenery when the vehicle drives into it.
class LoadLevelAdditiveTrigger : public engine::Component
{
public:
    static inline std::string lastLoadedLevel; ///< the segment that came last; empty: none since the scenery itself

    std::string levelToLoad; ///< a scene

    static void Describe(engine::Fields<LoadLevelAdditiveTrigger>& fields);

protected:
    void OnTriggerEnter(engine::Collider& collider) override;

private:
    engine::Routine Load();

    bool isLoading = false;
};

/// Stands in every segment: a new scene begins without any.
class ScenerySegmentConnectorElement : public engine::Component
{
protected:
    void OnCreate() override;
};
}
