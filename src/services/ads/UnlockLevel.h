#pragma once

#include "VideoForLevel.h"

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
/// Offers to unlock a level for a rewarded video, and then starts the level if `autoLoadAfterUnlock` is set.
class UnlockLevel : public VideoForLevel
{
public:
    engine::Handle<engine::TextSprite> missionName;
    int levelID = 0; ///< counted from 1
    bool autoLoadAfterUnlock = false;

    UnlockLevel() : VideoForLevel("UnlockLevel") {}
    static void Describe(engine::Fields<UnlockLevel>& fields);
    /// Null in a scene without such a window.
    static engine::Handle<UnlockLevel> Instance();

    void OpenMenu(int levelNumber, bool autoLoad = false);

protected:
    int LevelToUnlock() const override { return levelID - 1; }
    void HandleUnlocked() override;
};
}
