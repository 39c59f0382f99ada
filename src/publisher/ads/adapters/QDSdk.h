#pragma once

#include "engine/object/Event.h"

#include <functional>

namespace QD
{
enum class AdState
{
    ERROR,
    SUCC, ///< watched to the end
    SHOW,
    CLOSE,
    CLICK,
};

enum class Channel
{
    NO,
    MI,
    OPPO,
};

/// Bridge to the distribution partner's ads. They exist only on the partner's own platform, so every request fails at once here.
class Sdk
{
public:
    using Callback = std::function<void(AdState)>;

    static inline engine::Event<> InterstitialRequested;

    static void showVideo(const Callback& callback) { Fail(callback); }
    static void showBanner(const Callback& callback = {}) { Fail(callback); }
    static void hideBanner() {}
    static void showInter(const Callback& callback = {})
    {
        InterstitialRequested.Raise();
        Fail(callback);
    }
    static void hideInter() {}
    static void showInterVideo(const Callback& callback = {}) { Fail(callback); }
    static void showPrivacy() {}
    static void showMoreGame() {}
    static void clickBtnToAd() {}
    static Channel getChannel() { return Channel::NO; }

private:
    static void Fail(const Callback& callback)
    {
        if (callback)
            callback(AdState::ERROR);
    }
};
}
