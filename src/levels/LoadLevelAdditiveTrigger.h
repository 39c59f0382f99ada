#pragma once

#include "engine/object/Component.h"

namespace Trevalo::Levels
{
/// Loads the next segment of a large scenery when the vehicle enters the trigger.
class LoadLevelAdditiveTrigger : public engine::Component
{
public:
    static inline std::string lastLoadedLevel; ///< the segment loaded last; empty: only the scenery itself

    std::string levelToLoad; ///< the segment's scene

    static void Describe(engine::Fields<LoadLevelAdditiveTrigger>& fields);

protected:
    void OnTriggerEnter(engine::Collider& collider) override;

private:
    engine::Routine Load();

    bool isLoading = false;
};

/// Part of every segment. Clears lastLoadedLevel when another scene starts to load.
class ScenerySegmentConnectorElement : public engine::Component
{
protected:
    void OnCreate() override;
};
}
