#pragma once

#include "engine/math/Vector3.h"
#include "engine/object/Event.h"
#include "engine/object/Routine.h"

namespace Trevalo
{
/// Opens the publisher's pages, and rewards the player once for following them. Since the game can't check that, being away for more
/// than five seconds is enough.
class SocialAgent : public engine::Living
{
public:
    static inline engine::Event<> OpeningSharePanel;
    static inline engine::Event<> OpeningRateThisApp;
    static inline engine::Event<> TwitterFollowed; ///< the reward was paid
    static inline engine::Event<> FacebookLiked;

    SocialAgent();
    static void Init();

    static void OpenSharePanel(const engine::Vector3& buttonPosition);
    static void RateThisApp();
    static void LikeFacebook();
    static void FollowTwitter();

    /// Whether the reward was already paid.
    static bool IsTwitterFollowed();
    static bool IsFacebookLiked();
    /// Whether there is a reward.
    static bool IsTwitterBribeEnabled();
    static bool IsFacebookBribeEnabled();

private:
    engine::Routine OpenPage(std::string applicationUrl, std::string pageUrl);
    void HandlePause(bool paused);

    bool waitForLike = false;
    bool waitForFollow = false;
    bool leftApp = false;
    float waitForLikeFollowTime = 0; ///< real time of the last page that was opened
    engine::RunningRoutine openPage;
};
}
