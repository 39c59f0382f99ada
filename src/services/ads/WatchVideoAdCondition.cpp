/*
 * Makes a button's action depend on a watched video. TryFulfilling requests the video, and Handle
 * receives its result. Completion fulfils the condition, a cancelled video shows a popup and then
 * the offer again, and a failed one shows a popup and then reports the failure. Explain joins each
 * popup to the step that follows it.
 */
#include "WatchVideoAdCondition.h"

#include "engine/data/Log.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

namespace Trevalo
{
namespace
{
const engine::Registered<WatchVideoAdCondition> registered;
}

void WatchVideoAdCondition::Describe(engine::Fields<WatchVideoAdCondition>& fields)
{
    fields.Add<&WatchVideoAdCondition::videosMenuName, &WatchVideoAdCondition::popupCanceledName, &WatchVideoAdCondition::popupFailedName,
               &WatchVideoAdCondition::closeMenuWhenFinished, &WatchVideoAdCondition::videoAdVariant>();
}

bool WatchVideoAdCondition::IsFullfiled()
{
    const int credit = VideoAdRequest::VideoAdCredit();
    engine::Log().Info("====== WatchVideoAdCondition + IsFullfiled:" + std::to_string(credit) + ":");
    return credit > 0;
}

void WatchVideoAdCondition::TryFulfilling()
{
    engine::Log().Info("====== WatchVideoAdCondition + TryFulfilling");
    // The handlers stay subscribed after a result, so they are added only at the first attempt.
    if (!std::exchange(listens, true))
    {
        On(VideoAdRequest::VideoAdCycleCompleted, [this] { Handle(Result::Completed); });
        On(VideoAdRequest::VideoAdCycleCanceled, [this] { Handle(Result::Canceled); });
        On(VideoAdRequest::VideoAdCycleFailed, [this] { Handle(Result::Failed); });
    }
    // Set before the request, because the result may arrive during it.
    isWaiting = true;
    VideoAdRequest::ShowVideoAdOnly(videoAdVariant);
}

void WatchVideoAdCondition::Handle(Result result)
{
    // Results of videos that others requested arrive here too and are ignored, as nothing is
    // waiting then.
    if (!std::exchange(isWaiting, false))
        return;
    engine::Log().Info(result == Result::Completed  ? "VIDEOS WATCHING SUCCESS"
                       : result == Result::Canceled ? "VIDEO CYCLE CANCELED"
                                                    : "VIDEOS WATCHING FAILED");
    // The offer always makes way for an explanation; closeMenuWhenFinished matters only after a
    // completed video.
    if (result != Result::Completed || closeMenuWhenFinished)
        MenuManager::Instance().CloseMenu(videosMenuName);
    if (result == Result::Completed)
    {
        VideoAdRequest::UseVideoAdCredit();
        OnConditionFullfilled();
    }
    else if (result == Result::Canceled)
        Explain(popupCanceledName, [this] { MenuManager::Instance().OpenMenu(videosMenuName); });
    else
        Explain(popupFailedName, [this] { OnConditionFailedEvent(); });
}

void WatchVideoAdCondition::Explain(const std::string& popup, std::function<void()> afterwards)
{
    MenuManager& menus = MenuManager::Instance();
    // Without such a popup the next step follows at once, so a cancelled video leads straight back
    // to the offer.
    if (!menus.GetMenu(popup))
        return afterwards();
    // The handler has to remove its own subscription, which exists only once On has returned. The
    // shared object gives it a place to find it later.
    const auto closing = std::make_shared<engine::Subscription>();
    *closing = On(menus.MenuClose, [=, &menus](MenuWindow& window) {
        // MenuClose also reports other windows, and those must not trigger the next step.
        if (window.Object().Name() != popup)
            return;
        menus.MenuClose.Remove(*closing);
        afterwards();
    });
    menus.OpenMenu(popup);
}
}
