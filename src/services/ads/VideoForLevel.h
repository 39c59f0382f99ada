#pragma once

#include "VideoAdRequest.h"
#include "engine/object/Component.h"

namespace Trevalo
{
class Button;

/// Base of windows in which a rewarded video unlocks a level.
class VideoForLevel : public engine::Component
{
public:
    engine::Handle<Button> videoButton; ///< may be null
    std::string menuName;

    static void Describe(engine::Fields<VideoForLevel>& fields);

protected:
    explicit VideoForLevel(const char* menuName) : menuName(menuName) {}

    void OnStart() override;

    virtual int LevelToUnlock() const = 0;
    /// "COMPLETED", "CANCELED" or "FAILED".
    virtual void HandleAnswer(const char*) {}
    /// Called after the level was unlocked, while the window closes.
    virtual void HandleUnlocked() {}

private:
    void AskForVideo();
    void Answer(const char* answer, const char* explanation);
    engine::Routine Unlock();

    std::array<engine::Subscription, 3> answers;
};
}
