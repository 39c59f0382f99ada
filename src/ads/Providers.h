#pragma once

#include "engine/object/Event.h"

#include <string>
#include <vector>

namespace engine
{
class SceneObject;
}

/// An ad network or another service: a component that also has the interfaces of what it offers.
class IProvider
{
public:
    virtual ~IProvider() = default;
    /// The ids are the values of the parameters that its record names.
    virtual void Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids) = 0;

    bool IsProviderEnable = true;
    std::string PluginVersion;
    engine::Event<> FalseBackFromBackgroundEvent; ///< the next return to the game is none
};

class IAdsProvider
{
public:
    virtual ~IAdsProvider() = default;
    /// True when it is on the screen.
    virtual bool ShowAd(const std::string& variant) = 0;
    virtual bool ShowMoreGames(const std::string& variant) = 0;

    engine::Event<> EndOfAdEvent;
    engine::Event<> AdFailEvent;
    engine::Event<> EndOfMoreGamesEvent;
};

class IBannerProvider
{
public:
    virtual ~IBannerProvider() = default;
    bool IsBannerEnable = true;
};

/// Rewarded videos.
class IVideoAds
{
public:
    virtual ~IVideoAds() = default;
    bool IsVideoEnable = true;
};

class IConsent
{
public:
    virtual ~IConsent() = default;
    virtual void SetConsent(bool given) = 0;
};

/// Also works for its statistics alone.
class IProviderTracking
{
public:
    virtual ~IProviderTracking() = default;
    virtual void InitializeTracking(engine::SceneObject& parent, const std::vector<std::string>& ids) = 0;
};

/// Takes the screen now and then.
class ITouchesDisablingPossible
{
public:
    virtual ~ITouchesDisablingPossible() = default;
    engine::Event<> TouchesEnableEvent;
    engine::Event<> TouchesDisableEvent;
};
