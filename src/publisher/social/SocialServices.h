/*
 * Declares the functions that a platform overrides to provide its services, and the enums they
 * take. Most defaults only log a notice, and the value given with it serves as the result, so game
 * code can call them on a platform without the service. The store and web functions do real work
 * and call one another virtually, so overriding one can change several. Each function has a name
 * of its own, so its address can be taken without a cast. The only state is deepLink, which holds
 * a message until somebody takes it.
 */
#pragma once

#include "base/util/StringUtils.h"
#include "engine/math/Vector2.h"
#include "publisher/common/PlatformNotice.h"

#include <cstddef>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine
{
// Declarations are enough here, as Json appears only by reference and Texture only inside a
// shared_ptr. Code that looks into either needs its header.
class Json;
class Texture;
}

// HubrexSocial falls back to all in the two functions that take a scope for a single leaderboard.
enum class LeaderboardTimeScope
{
    all,
    today,
    week,
};

// The shortest form of FacebookGraphRequest in HubrexSocial uses GET.
enum class HTTPMethod
{
    GET,
    POST,
};

/// The publisher's Facebook pages.
enum class HXFBSite
{
    tarvex,
};

/// The platform layer's side of game services, stores and social networks. A desktop has none of them: functions that aren't overridden say
/// so in the log and return a neutral value.
class SocialServices
{
public:
    using Text = const std::string&;
    using Texts = std::vector<std::string>;
    using Bytes = std::vector<std::byte>;
    using TexturePtr = std::shared_ptr<engine::Texture>;
    using Parameters = HX::Utils::StringUtils::Dictionary;
    using Completion = std::function<void(const std::string& error, const engine::Json& answer)>;

    // Virtual, so that a platform's object can be destroyed through a pointer to this class.
    virtual ~SocialServices() = default;

    /// Called when a web page has opened the game with a message, which is kept if there is no listener.
    void OnFacebookDeepLinking(Text payload);
    // Hands the message over and leaves an empty string, so a second call returns "". Only the
    // newest message waits: if "a" and then "b" arrive without a listener, this returns "b".
    std::string TakeDeepLink() { return std::exchange(deepLink, {}); }

    // Game service
    virtual void GameCenterLogIn() { PlatformNotice::Info("GameCenterLogIn Not implemented on current platform"); }
    virtual void GameCenterLogOut() { PlatformNotice::Info("GameCenterLogOut Not implemented on current platform"); }
    // Answers true although the default log-in does nothing, so true doesn't prove that a player
    // is signed in.
    virtual bool GameCenterIsSignedIn() { return PlatformNotice::Info("GameCenterIsSignedIn Not implemented on current platform", true); }
    virtual std::string GetGameCenterPlayerName()
    {
        return PlatformNotice::LogWarning("GetGameCenterPlayerName NOT IMPLEMENTED FOR ANDROID", std::string());
    }
    virtual void ShowLeaderboard(Text, LeaderboardTimeScope) { PlatformNotice::LogWarning("NOT IMPLEMENTED FOR EDITOR"); }
    virtual void ShowLeaderboards(LeaderboardTimeScope) { PlatformNotice::Info("ShowLeaderboards NOT IMPLEMENTED FOR EDITOR"); }
    virtual void ReportScore(int, Text) { PlatformNotice::LogWarning("NOT IMPLEMENTED FOR EDITOR"); }
    virtual void GetWorldRank(Text leaderboard);
    // The default raises no event, so a caller that waits for a score gets none.
    virtual void GetLeaderboardBestScore(Text, LeaderboardTimeScope)
    {
        PlatformNotice::Info("GetLeaderboardBestScore is not implemented for thisplatform");
    }
    // False makes every achievement look unreached, even one that was just reported.
    virtual bool IsAchievementReached(Text) { return PlatformNotice::Info("IsAchievementReached NOT IMPLEMENTED FOR EDITOR", false); }
    virtual void ReportAchievement(Text, float) { PlatformNotice::Info("ReportAchievement NOT IMPLEMENTED FOR EDITOR"); }
    virtual void ReportAchievementStep(Text, int) { PlatformNotice::Warning("ReportAchievementStep is not implemented for this platform"); }
    virtual void ResetAchievements() { PlatformNotice::Info("ResetAchievements NOT IMPLEMENTED FOR ANDROID"); }
    virtual void ShowAchievements() { PlatformNotice::Info("ShowAchievements NOT IMPLEMENTED FOR ANDROID"); }

    // Saved games; answered by the cloud events
    virtual void CheckCloudSaves() { PlatformNotice::Info("CheckCloudSaves not implemented for this platform"); }
    virtual void ShowSelectUI() { PlatformNotice::Info("ShowSelectUI not implemented for this platform"); }
    // The defaults of this group raise no cloud event, so a game mustn't depend on an answer to go
    // on.
    virtual void SaveGame(Text, const Bytes&, const Bytes&) { PlatformNotice::Info("SaveGame not implemented for this platform"); }
    virtual void DeleteGame(Text) { PlatformNotice::Info("DaleteGame not implemented for this platform"); }
    virtual void LoadGameData(Text) { PlatformNotice::Info("LoadGameData not implemented for this platform"); }

    // Store page and web
    virtual void DisplayAppInStore(Text appId, Text campaignId, Text affiliateId);
    // The default drops the banner and calls DisplayAppInStore virtually, so a platform that
    // overrides only that one gets its own store page here too.
    virtual void DisplayAppInStoreWithBanner(Text appId, const TexturePtr& banner);
    virtual void OpenWebView(Text url);
    // Goes through OpenWebView with the configured address, so an override of OpenWebView also
    // changes how support is opened.
    virtual void OpenSupport();
    // Leads to the same page as DisplayAppInStore by default. HubrexSocial::ShowRateThisApp ends
    // up here with the game's own id.
    virtual void DisplayAppReviewPage(Text appId);
    virtual void RequestReview() { PlatformNotice::Info("RequestReview not implemented on that platform"); }
    virtual std::string GetAppLink() { return PlatformNotice::LogWarning("GetAppLink IS NOT IMPLEMENTED FOR EDITOR", std::string()); }

    // Mail and text messages: true if the player is writing one
    virtual bool ShowMailComposer(Text, Text, Text, bool)
    {
        // False tells the caller that no composer has opened, so it can offer another way.
        return PlatformNotice::LogWarning("ShowMailComposer IS NOT IMPLEMENTED FOR EDITOR", false);
    }
    virtual bool ShowMailComposerWithImage(Text, Text, Text, Text)
    {
        return PlatformNotice::Info("ShowMailComposer not implemented on that platform", false);
    }
    // The order is path, MIME type, file name, address, subject, body. The parameters have no
    // names here, so an override must take the order from HubrexSocial.
    virtual bool ShowMailComposerWithAttachment(Text, Text, Text, Text, Text, Text, bool)
    {
        return PlatformNotice::LogWarning("ShowMailComposerWithAttachment IS NOT IMPLEMENTED FOR EDITOR", false);
    }
    virtual bool ShowSMSComposer(const Texts&, Text)
    {
        return PlatformNotice::Info("ShowSMSComposer not implemented on that platform", false);
    }
    // This and the next two queries answer false, in line with the composers, so code that asks
    // first doesn't get as far as sending.
    virtual bool IsSMSAvailable() { return PlatformNotice::Info("IsSMSAvailable not implemented on that platform", false); }
    virtual bool IsEmailAvaileable() { return PlatformNotice::Info("IsEmailAvailable not implemented on that platform", false); }
    virtual bool IsWhatsAppAvailable() { return PlatformNotice::Info("IsWhatsAppAvailable not implemented for this platform", false); }
    virtual void SendWhatsAppMessage(Text) { PlatformNotice::Info("SendWhatsAppMessage not implemented for this platform"); }

    // Sharing
    virtual void OpenSharePanel(const Texts&, Text, std::optional<engine::Vector2>)
    {
        // An override must test the position before using it, since callers may leave it out.
        PlatformNotice::Warning("METHOD ShowSharePanel IS NOT IMPLEMENTED");
    }
    virtual void OpenSharePanelWithTexture(const Texts&, const TexturePtr&, Text)
    {
        PlatformNotice::Warning("METHOD ShowSharePanel IN NOT IMPLEMENTED");
    }
    virtual void OpenShareWithGif(const Texts&, Text, std::optional<engine::Vector2>)
    {
        PlatformNotice::Warning("METHOD OpenShareWithGif IS NOT IMPLEMENTED");
    }

    // Facebook
    virtual void FacebookLogin() { PlatformNotice::Info("FacebookLogin not implemented for this platform"); }
    virtual void FacebookLogout() { PlatformNotice::Info("FacebookLogout not implemented for this platform"); }
    // Silent, as is FacebookLikeSite: unlike their neighbours they leave no trace in the log.
    virtual void FacebookLike(Text) {}
    virtual void FacebookLikeSite(HXFBSite) {}
    virtual void FacebookInvite(Text, Text, Text, const Texts&)
    {
        PlatformNotice::Info("FacebookInvite not implemented for this platform");
    }
    virtual void FacebookShare(Text, Text, Text, Text) { PlatformNotice::Info("FacebookShare not implemented for this platform"); }
    virtual void FacebookShareWithTexture(Text, Text, const TexturePtr&, Text)
    {
        PlatformNotice::Info("FacebookShareWithTexture not implemented for this platform");
    }
    // The short form in HubrexSocial leaves the subject, picture and redirect link empty, so an
    // override has to cope with that.
    virtual void FacebookShareForMacOS(Text, Text, Text, Text, Text)
    {
        PlatformNotice::Info("FacebookShareForMacOS not implemented for this platform");
    }
    // The default never calls the completion function, so nothing may wait for it. An override
    // that answers later must keep copies of the completion function and the parameters, which
    // arrive as references.
    virtual void FacebookGraphRequest(Text, HTTPMethod, const Parameters&, const Completion&)
    {
        PlatformNotice::Info("FacebookGraphRequest not implemented for this platform");
    }
    // As with FacebookGraphRequest, the default leaves the completion function uncalled.
    virtual void FacebookAppRequest(Text, const Texts&, Text, Text, const Texts&, int, const Completion&)
    {
        PlatformNotice::Info("FacebookAppRequest not implemented for this platform");
    }
    // An empty id goes together with IsFacebookLoggedIn being false; callers must not use it as a
    // real one.
    virtual std::string FacebookUserId() { return PlatformNotice::Info("FacebookUserId not implemented for this platform", std::string()); }
    virtual void GetFacebookUserName() { PlatformNotice::Info("GetFacebookUserName not implemented for this platform"); }
    virtual std::string FacebookAccessToken()
    {
        return PlatformNotice::Info("FacebookAccessToken not implemented for this platform", std::string());
    }
    virtual bool IsFacebookLoggedIn() { return PlatformNotice::Info("IsFacebookLoggedIn not implemented for this platform", false); }
    // Stays false on a platform without an override, so a loop that waits for true would not end.
    virtual bool IsFacebookInitialized() { return PlatformNotice::Info("IsFacebookInitialized not implemented for this platform", false); }

    // Twitter
    virtual bool CanUserTweet() { return PlatformNotice::Warning("METHOD CanUserTweet IS NOT IMPLEMENTED", false); }
    virtual void Tweet(Text, Text, Text) { PlatformNotice::Warning("METHOD Tweet IS NOT IMPLEMENTED"); }
    virtual void TweetWithTexture(Text, const TexturePtr&, Text) { PlatformNotice::Warning("METHOD TweetWithTexture IS NOT IMPLEMENTED"); }
    virtual void TweetWithUrlGraphic(Text, Text, Text) { PlatformNotice::Warning("METHOD TweetWithUrlGraphic IS NOT IMPLEMENTED"); }
    virtual void TwitterFollow(Text) { PlatformNotice::Warning("METHOD TwitterFollow IS NOT IMPLEMENTED"); }
    // Gives no result and, by default, no event; silence doesn't mean that the player isn't a
    // follower.
    virtual void CheckTwitterFollow(Text) { PlatformNotice::Warning("METHOD CheckTwitterFollow IS NOT IMPLEMENTED"); }

    // Clipboard
    virtual void CopyToClipboard(Text) {}
    // The default CopyToClipboard keeps nothing, so copying "abc" and pasting gives an empty
    // string.
    virtual std::string PasteFromClipboard()
    {
        return PlatformNotice::Log("PasteFromClipboard NOT SUPPORTED ON THAT PLATFORM", std::string());
    }

private:
    // Has room for one message, and empty means none. A listener that subscribes later isn't sent
    // a message already kept here; it has to be fetched with TakeDeepLink.
    std::string deepLink;
};
