#pragma once

#include "VideoAdRequest.h"
#include "ui/input/ButtonCondition.h"

namespace Trevalo
{
class MenuWindow;

/// Lets a button act after a rewarded video. A cancelled video leads back to the offer.
class WatchVideoAdCondition : public ButtonConditionAsync
{
public:
    std::string videosMenuName = "CrashVideoAdMenu"; ///< the window with the offer
    std::string popupCanceledName = "VideoAdCanceledMenu";
    std::string popupFailedName = "VideoAdNotAvailableMenu";
    bool closeMenuWhenFinished = true;
    VideoAdRequest::VideoAdVariant videoAdVariant = VideoAdRequest::VideoAdVariant::CRASH;

    static void Describe(engine::Fields<WatchVideoAdCondition>& fields);

    bool IsFullfiled() override;
    void TryFulfilling() override;

private:
    enum class Result
    {
        Completed,
        Canceled,
        Failed,
    };
    void Handle(Result result);
    /// Opens the popup, and calls `afterwards` when the player closes it.
    void Explain(const std::string& popup, std::function<void()> afterwards);

    bool isWaiting = false;
    bool listens = false;
};
}
