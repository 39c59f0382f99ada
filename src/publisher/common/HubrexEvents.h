/*
 * Defines the channel through which the SDK reports results to the game. The events are static, so
 * listeners can subscribe without a platform object, and the events outlive that object. Being
 * inline, they are the same objects in all source files that include the header. PlatformBase
 * derives from the struct, which lets the platform layer raise them by their plain names.
 * Operations with several outcomes have a separate event for each, so a caller usually has to
 * listen to the success, failure and cancel events together.
 */
#pragma once

#include "engine/object/Event.h"

#include <cstddef>
#include <memory>
#include <string>
#include <vector>

namespace engine
{
// Declarations are enough because the events below use these types only through references and a
// shared pointer. A listener that looks inside an argument must include the full header.
class Json;
class Texture;
}

struct HXFacebookInfo
{
    std::string id;
    std::string name;
};

/// All events from the SDK to the game. The platform layer raises them, and game code subscribes through the facade, before or after the
/// SDK has started: `On(Hubrex::HubrexIsReadyEvent, …)`.
struct HubrexEvents
{
    // Text and the other reference parameters aren't copies. A listener that needs the value after
    // it returns, for example in a delayed action, should store its own copy.
    template <class... Args>
    using Event = engine::Event<Args...>;
    using Text = const std::string&;

    // start and return
    static inline Event<> HubrexIsReadyEvent; ///< once
    static inline Event<> BackFromBackgroundEvent;
    static inline Event<> HubrexMakePauseEvent; ///< the game should pause
    static inline Event<Text> StartWithShortcutItemEvent;
    static inline Event<Text> OpenUrlEvent;
    static inline Event<const std::vector<std::string>&> CheckAppsInstalledEvent;
    // For the testers' tools, PlatformBase raises this and EnableAllTouchesEvent only when their
    // shared lock changes. A second request to disable touches while the lock is held raises
    // nothing.
    static inline Event<> DisableAllTouchesEvent; ///< an overlay covers the screen
    static inline Event<> EnableAllTouchesEvent;

    // configuration
    static inline Event<> RefreshConfigSuccessEvent; ///< read and applied
    static inline Event<> RefreshConfigFailEvent;

    // dialogs
    static inline Event<Text> PopupButtonClickEvent;
    static inline Event<> PopupCancelledEvent;
    static inline Event<Text> PromptWithOneFieldFinishedEvent;
    static inline Event<Text, Text> PromptWithTwoFieldFinishedEvent;
    // Both kinds of prompt share this event, and it has no argument, so a listener can't tell from
    // it which prompt was cancelled.
    static inline Event<> PromptCancelledEvent;
    static inline Event<> UpdatePopupFinnishedEvent;

    // notifications
    static inline Event<const engine::Json&> LaunchAfterLocalNotificationEvent;
    static inline Event<> LaunchAfterRemoteNotificationEvent;
    static inline Event<const engine::Json&> LaunchAfterRemoteNotificationWithParamsEvent;
    static inline Event<> LaunchAfterFBNotificationEvent;
    static inline Event<Text, Text> ReceivePushEvent;                 ///< message, when
    static inline Event<Text, Text, Text> ReceivePushWithParamsEvent; ///< text, additional data, type

    // ads; Text is the provider's tag
    static inline Event<> EndOfAdEvent;
    // Without a tag, this event doesn't tell which provider failed. The same holds for the other
    // events of this group that have no Text.
    static inline Event<> AdFailEvent;
    static inline Event<> InterstitialWillShowEvent;
    static inline Event<Text> InterstitialDisplayedEvent;
    static inline Event<Text> InterstitialClickedEvent;
    static inline Event<Text> InterstitialRequestedEvent;
    static inline Event<Text> InterstitialAvailableEvent;
    static inline Event<Text> VideoWillShowEvent;
    static inline Event<Text> VideoDisplayedEvent;
    static inline Event<Text> VideoClickedEvent;
    static inline Event<Text> VideoRequestedEvent;
    static inline Event<Text> VideoAvailableEvent;
    static inline Event<int> VideoWatchedWithSuccessEvent; ///< points
    static inline Event<> FailWhileWathchingVideoEvent;
    static inline Event<> VideoWatchingCancelledEvent;
    static inline Event<int> EarnPointsByOfferWallEvent;
    // The tag comes after the points. GetAllOfferWallPointsEvent has no tag, so its number can't
    // be assigned to a provider.
    static inline Event<int, Text> GetOfferWallPointsEvent;
    static inline Event<int> GetAllOfferWallPointsEvent;
    static inline Event<> FailWhileShowingOfferWallEvent;
    static inline Event<> FailToGetOfferWallPointsEvent;

    // cross-promotion
    static inline Event<int, int> InteractiveIconWasShownEvent; ///< the icon's place, in pixels
    static inline Event<int, int> InteractiveIconWasHiddenEvent;

    // game service and its saved games
    static inline Event<> LoginInGCSuccessfullEvent;
    static inline Event<> LoginInGCFailEvent;
    static inline Event<> LoggedOutGC;
    // The rank arrives as text, so a listener must convert it before comparing it with another
    // one. This event doesn't name the leaderboard; the variant with two arguments does.
    static inline Event<Text> GetWorldRankSucesfullEvent;
    static inline Event<> GetWorldRankFailEvent;
    static inline Event<Text, Text> GetWorldRankWithLeaderboardKeyEvent; ///< rank, leaderboard
    static inline Event<Text> GetBestRankSuccessEvent;
    static inline Event<> GetBestRankFailEvent;
    static inline Event<Text, Text> GetBestRankWithLeaderboardEvent;
    static inline Event<int> CheckCloudSuccessEvent; ///< number of saved games
    static inline Event<> CheckCloudFailEvent;
    // The bytes are lent for the duration of the call. Decode or copy them in the listener.
    static inline Event<const std::vector<std::byte>&> LoadCloudSuccessEvent;
    static inline Event<> LoadCloudFailEvent;
    static inline Event<> SaveCloudSuccessEvent;
    static inline Event<> SaveCloudFailEvent;
    static inline Event<Text> SelectCloudSuccessEvent;
    static inline Event<> SelectCloudFailEvent;
    static inline Event<> DeleteCloudSuccessEvent;
    static inline Event<> DeleteCloudFailEvent;

    // store page and rating; Text is the application's id
    static inline Event<Text> StoreIsOpenEvent;
    static inline Event<Text> StoreFailToOpenEvent;
    static inline Event<Text> StoreWasClosedEvent;
    static inline Event<> RateThisAppSuccessEvent;
    static inline Event<> RateThisAppFailEvent;
    static inline Event<> RateThisAppWasOpenEvent;

    // sharing
    static inline Event<Text> ThumbnailReadyAtFilePathEvent;
    static inline Event<> ThumbnailLoadErrorEvent;
    // Copying the pointer keeps the texture alive after the event; storing a reference to the
    // pointer doesn't.
    static inline Event<const std::shared_ptr<engine::Texture>&> ThumbnailLoadSuccessEvent;
    static inline Event<> StartRecordingVideoEvent;
    static inline Event<> StopRecordingVideoEvent;
    static inline Event<Text> TwitterFollowSuccessEvent;
    static inline Event<Text> TwitterFollowFailEvent;
    // Success means that the check was completed. The flag carries its answer, so false is a valid
    // result and differs from TwitterCheckFollowFailEvent.
    static inline Event<Text, bool> TwitterCheckFollowSuccessEvent;
    static inline Event<Text> TwitterCheckFollowFailEvent;
    static inline Event<> FacebookIsInitializedEvent;
    static inline Event<const HXFacebookInfo&> FacebookLoginCompletedEvent;
    static inline Event<> FacebookLoginFailEvent;
    static inline Event<> FacebookLogoutEvent;
    static inline Event<Text> FacebookUserNameDownloaded;
    static inline Event<Text> FacebookDeepLinkingEvent;
    static inline Event<> FacebookInviteCompletedEvent;
    static inline Event<> FacebookInviteFailEvent;
    static inline Event<> FacebookShareCompletedEvent;
    static inline Event<> FacebookShareFailEvent;
    static inline Event<> FacebookAppRequestCompletedEvent;
    static inline Event<> FacebookAppRequestFailEvent;
};
