#pragma once

#include "engine/object/World.h"
#include "ui/menus/MenuManager.h"

namespace Trevalo
{
/// Offers a locked level for a rewarded video. So far it only opens its window.
class UnlockLevel : public engine::Component
{
public:
    /// None in a scene without such a window.
    static engine::Handle<UnlockLevel> Instance() { return engine::World::Current().Find<UnlockLevel>(); }

    int levelID = 0; ///< counted from 1
    bool autoLoadAfterUnlock = false;

    void OpenMenu(int levelNumber, bool autoLoad)
    {
        levelID = levelNumber;
        autoLoadAfterUnlock = autoLoad;
        MenuManager::Instance().OpenMenu("UnlockLevel");
    }
};
}
