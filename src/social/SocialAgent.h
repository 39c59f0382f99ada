#pragma once

#include "engine/object/Event.h"
#include "sdk/facade/HubrexUtil.h"
#include "sdk/storage/PrefNames.h"
#include "sdk/storage/RemotePrefsAgent.h"

namespace Trevalo
{
/// Rewards for those who follow the publisher. Nobody pays them yet.
class SocialAgent
{
public:
    static inline engine::Event<> TwitterFollowed;
    static inline engine::Event<> FacebookLiked;

    static bool IsTwitterFollowed() { return PluginAgents::RemotePrefsAgent::GetInt(PrefNamesInt::IsTwitterFollowed) != 0; }
    static bool IsFacebookLiked() { return PluginAgents::RemotePrefsAgent::GetInt(PrefNamesInt::IsFacebookLiked) != 0; }
    /// There is a reward for it.
    static bool IsTwitterBribeEnabled() { return HubrexUtil::GetRemoteParameterInt(RemoteParamName::REWARD_TWITTER, 0) > 0; }
    static bool IsFacebookBribeEnabled() { return HubrexUtil::GetRemoteParameterInt(RemoteParamName::REWARD_FACEBOOK, 0) > 0; }
};
}
