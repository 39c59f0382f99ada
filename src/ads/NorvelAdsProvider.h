/*
 * An ad provider that puts its own object under the given parent and then declines each request:
 * both show methods return false whatever the variant, and raise no event. The ids are left
 * unread.
 */
#pragma once

#include "Providers.h"
#include "engine/object/Component.h"

namespace NorvelBanner
{
enum class InterestitialProvider
{
    NV,
    RM,
    CB,
    PH,
    IA,
    MP,
    MM,
    BP,
    AL,
    whatever,
};
}

/// The publisher's own interstitials. It has none to show so far.
class NorvelAdsProvider : public engine::Component, public IProvider, public IAdsProvider
{
public:
    NorvelBanner::InterestitialProvider ProviderName = NorvelBanner::InterestitialProvider::NV;

    void Initialize(engine::SceneObject& parent, const std::vector<std::string>&) override { Object().SetParent(&parent); }
    bool ShowAd(const std::string&) override { return false; }
    bool ShowMoreGames(const std::string&) override { return false; }
};
