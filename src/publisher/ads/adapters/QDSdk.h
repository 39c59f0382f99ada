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

/// The distribution partner's bridge. Off its platform nobody answers: whoever asked for an ad is told that there is none.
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
