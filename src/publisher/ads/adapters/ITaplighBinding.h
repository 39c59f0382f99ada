#pragma once

#include "engine/object/Component.h"

#include <string>

namespace Tarvex::SDK::Ads::Tapligh
{
/// Interface to the Tapligh network's library.
class ITaplighBinding
{
public:
    using Text = const std::string&;

    // Virtual, so that an implementation can be deleted through the interface.
    virtual ~ITaplighBinding() = default;
    virtual void Initialize(Text token, Text interstitialId, Text rewardedVideoId) = 0;
    virtual void LoadInterstitial() = 0;
    virtual void ShowInterstitial() = 0;
    virtual void LoadRewardedVideo() = 0;
    virtual void ShowRewardedVideo() = 0;
    virtual void SetTestMode(bool test) = 0;

    engine::Event<> InterstitialLoadSucceeded, InterstitialLoadFailed, InterstitialShown, InterstitialClicked, InterstitialClosed,
        InterstitialFailed;
    engine::Event<> VideoLoadSucceeded, VideoLoadFailed, VideoShown, VideoClicked, VideoFinished, VideoCancelled, VideoFailed;
};

/// Stand-in that does nothing.
class TaplighEditorBinding : public engine::Component, public ITaplighBinding
{
public:
    void Initialize(Text, Text, Text) override {}
    void LoadInterstitial() override {}
    void ShowInterstitial() override {}
    void LoadRewardedVideo() override {}
    void ShowRewardedVideo() override {}
    void SetTestMode(bool) override {}
};
}
