#pragma once

#include "ProviderBase.h"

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
class NorvelAdsProvider : public ProviderBase, public IAdsProvider
{
public:
    NorvelBanner::InterestitialProvider ProviderName = NorvelBanner::InterestitialProvider::NV;

    bool ShowAd(const std::string&) override { return false; }
    bool ShowMoreGames(const std::string&) override { return false; }
};
