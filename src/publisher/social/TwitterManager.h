#pragma once

#include "engine/data/Json.h"
#include "engine/object/Component.h"
#include "publisher/common/Providers.h"

/// Receives messages from a phone's Twitter library and raises events for them. A desktop has none.
class TwitterManager : public engine::Component
{
public:
    using Text = const std::string&;

    static inline engine::Event<Text> loginSucceededEvent; ///< the player's user name
    static inline engine::Event<Text> loginFailedEvent;
    static inline engine::Event<const engine::Json&> requestDidFinishEvent;
    static inline engine::Event<Text> requestDidFailEvent;
    static inline engine::Event<bool> tweetSheetCompletedEvent; ///< whether the tweet was sent
    static inline engine::Event<Text> TwitterFollowFailEvent;   ///< the user to follow
    static inline engine::Event<Text> TwitterFollowSuccessEvent;
    static inline engine::Event<Text> TwitterCheckFollowFailEvent;
    static inline engine::Event<Text> TwitterCheckFollowSuccessEvent;
    static inline engine::Event<Text> TwitterShareFailEvent;
    static inline engine::Event<> TwitterShareSuccessEvent;

    /// Does nothing but create the object that receives the messages, if there is none.
    static void noop();

    void loginSucceeded(Text name) { loginSucceededEvent.Raise(name); }
    void loginFailed(Text error) { loginFailedEvent.Raise(error); }
    void requestSucceeded(Text json) { requestDidFinishEvent.Raise(engine::Json::Parse(json)); }
    void requestFailed(Text error) { requestDidFailEvent.Raise(error); }
    void tweetSheetCompleted(Text result) { tweetSheetCompletedEvent.Raise(result == "1"); }
    void TwitterFollowFail(Text user) { TwitterFollowFailEvent.Raise(user); }
    void TwitterFollowSuccess(Text user) { TwitterFollowSuccessEvent.Raise(user); }
    void TwitterCheckFollowFail(Text user) { TwitterCheckFollowFailEvent.Raise(user); }
    void TwitterCheckFollowSuccess(Text user) { TwitterCheckFollowSuccessEvent.Raise(user); }
    void TwitterShareFail(Text error) { TwitterShareFailEvent.Raise(error); }
    void TwitterShareSuccess(Text) { TwitterShareSuccessEvent.Raise(); }
};

/// The provider for desktops: the player can't tweet from the game.
class MacOSTwitterProvider : public engine::Component, public IProvider
{
public:
    void Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids) override;

    bool CanUserTweet() const { return false; }
    void Tweet(const std::string&, const std::string& = {}, const std::string& = {}) {}
    void TweetWithUrlGraphic(const std::string&, const std::string&, const std::string&) {}

    /// Folder for pictures to be sent, created if it is missing.
    static std::string GetResourcesDirectoryPath();
};
