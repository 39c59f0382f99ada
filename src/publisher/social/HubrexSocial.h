/*
 * Offers the game static functions, nearly all of which name one member function of SocialServices
 * and pass their arguments on in its order. Short overloads fill in the missing arguments and call
 * a longer one, so a platform has a single function to override for them. Where overloads take
 * different kinds of data, they lead to members with different names, such as
 * DisplayAppInStoreWithBanner. Default arguments are given here and not in SocialServices.
 * CanShowRateThisApp and DisplayGameCenterIcon decide from the configuration instead.
 */
#pragma once

#include "SocialServices.h"
#include "publisher/common/PlatformCalls.h"

#include <concepts>

/// The facade's operations for game services, stores and social networks. They call the platform layer; answers that take time arrive as
/// events.
class HubrexSocial : protected PlatformCalls
{
public:
    using Text = SocialServices::Text;
    using Texts = SocialServices::Texts;
    using Bytes = SocialServices::Bytes;
    using TexturePtr = SocialServices::TexturePtr;
    using Parameters = SocialServices::Parameters;
    using Completion = SocialServices::Completion;

    // Game service
    static void GameCenterLogIn() { To(&SocialServices::GameCenterLogIn); }
    static void GameCenterLogOut() { To(&SocialServices::GameCenterLogOut); }
    static bool GameCenterIsSignedIn() { return To(&SocialServices::GameCenterIsSignedIn); }
    static std::string GetGameCenterPlayerName() { return To(&SocialServices::GetGameCenterPlayerName); }
    // Without a scope this asks for all; ShowLeaderboards has no default, so its caller must
    // choose.
    static void ShowLeaderboard(Text leaderboardId, LeaderboardTimeScope timeScope = LeaderboardTimeScope::all)
    {
        To(&SocialServices::ShowLeaderboard, leaderboardId, timeScope);
    }
    static void ShowLeaderboards(LeaderboardTimeScope timeScope) { To(&SocialServices::ShowLeaderboards, timeScope); }
    static void ReportScore(int score, Text leaderboardId) { To(&SocialServices::ReportScore, score, leaderboardId); }
    // The rank comes with an event and not as a result. The default implementation raises it
    // before this call returns, so a listener must be subscribed beforehand.
    static void GetWorldRank(Text leaderboard) { To(&SocialServices::GetWorldRank, leaderboard); }
    static void GetLeaderboardBestScore(Text leaderboardId, LeaderboardTimeScope timeScope = LeaderboardTimeScope::all)
    {
        To(&SocialServices::GetLeaderboardBestScore, leaderboardId, timeScope);
    }
    static bool IsAchievementReached(Text achievementId) { return To(&SocialServices::IsAchievementReached, achievementId); }
    static void ReportAchievement(Text achievementId, float percent) { To(&SocialServices::ReportAchievement, achievementId, percent); }
    static void ReportAchievementStep(Text achievementId, int step) { To(&SocialServices::ReportAchievementStep, achievementId, step); }
    static void ResetAchievements() { To(&SocialServices::ResetAchievements); }
    static void ShowAchievements() { To(&SocialServices::ShowAchievements); }

    // Saved games; answered by the cloud events
    static void CheckCloudSaves() { To(&SocialServices::CheckCloudSaves); }
    static void ShowSelectUI() { To(&SocialServices::ShowSelectUI); }
    // Without a texture an empty vector is passed, so an override has to accept zero bytes there.
    static void SaveGame(Text fileName, const Bytes& data, const Bytes& texture = {})
    {
        To(&SocialServices::SaveGame, fileName, data, texture);
    }
    static void DeleteGame(Text fileName) { To(&SocialServices::DeleteGame, fileName); }
    static void LoadGameData(Text fileName) { To(&SocialServices::LoadGameData, fileName); }

    // Store page and web
    static void DisplayAppInStore(Text appId, Text campaignId = {}, Text affiliateId = {})
    {
        // Text is a const reference, so a default of {} binds to an empty temporary string that
        // lives until the end of the caller's full expression. An override that goes on working
        // after it returns has to copy its arguments.
        To(&SocialServices::DisplayAppInStore, appId, campaignId, affiliateId);
    }
    // The second argument's type picks the overload: a string is a campaign id, a texture pointer
    // a banner. A bare {} or nullptr fits both and doesn't compile.
    static void DisplayAppInStore(Text appId, const TexturePtr& banner) { To(&SocialServices::DisplayAppInStoreWithBanner, appId, banner); }
    static void OpenWebView(Text url) { To(&SocialServices::OpenWebView, url); }
    static void OpenSupport() { To(&SocialServices::OpenSupport); }
    static void DisplayAppReviewPage(Text appId) { To(&SocialServices::DisplayAppReviewPage, appId); }
    static void RequestReview() { To(&SocialServices::RequestReview); }
    static std::string GetAppLink() { return To(&SocialServices::GetAppLink); }

    // Mail and text messages: true if the player is writing one
    /// Takes only a bool: a literal address would convert to one.
    static bool ShowMailComposer(Text toAddress, Text subject, Text text, std::same_as<bool> auto isHTML)
    {
        return To(&SocialServices::ShowMailComposer, toAddress, subject, text, isHTML);
    }
    // A string literal as the last argument ends up here. Its conversion to bool would outrank the
    // one to std::string, but the constrained overload deduces const char* and drops out.
    static bool ShowMailComposer(Text toAddress, Text subject, Text text, Text imageUrl)
    {
        return To(&SocialServices::ShowMailComposerWithImage, toAddress, subject, text, imageUrl);
    }
    static bool ShowMailComposerWithAttachment(Text filePath, Text mimeType, Text filename, Text toAddress, Text subject, Text body,
                                               bool isHTML)
    {
        // The file's path, type and name come before the address, unlike in ShowMailComposer. Six
        // strings in a row mean that the compiler won't notice a swap.
        return To(&SocialServices::ShowMailComposerWithAttachment, filePath, mimeType, filename, toAddress, subject, body, isHTML);
    }
    static bool ShowSMSComposer(const Texts& recipients, Text body) { return To(&SocialServices::ShowSMSComposer, recipients, body); }
    // Passes an empty list, so an override must accept a message without recipients.
    static bool ShowSMSComposer(Text body) { return ShowSMSComposer({}, body); }
    static bool IsSMSAvailable() { return To(&SocialServices::IsSMSAvailable); }
    // SocialServices spells this name the same way; the two have to change together.
    static bool IsEmailAvaileable() { return To(&SocialServices::IsEmailAvaileable); }
    static bool IsWhatsAppAvailable() { return To(&SocialServices::IsWhatsAppAvailable); }
    static void SendWhatsAppMessage(Text message) { To(&SocialServices::SendWhatsAppMessage, message); }

    // Sharing
    static void OpenSharePanel(const Texts& items, Text mailTitle = {}, std::optional<engine::Vector2> position = {})
    {
        // An empty position means that the caller gave none, which is different from the point (0,
        // 0).
        To(&SocialServices::OpenSharePanel, items, mailTitle, position);
    }
    // Lets a caller give a position without a mail title. The call has three arguments and so
    // reaches the overload above, not this one.
    static void OpenSharePanel(const Texts& items, engine::Vector2 position) { OpenSharePanel(items, {}, position); }
    static void OpenSharePanel(const Texts& items, const TexturePtr& texture, Text mailTitle)
    {
        To(&SocialServices::OpenSharePanelWithTexture, items, texture, mailTitle);
    }
    static void OpenSharePanel(Text message, const TexturePtr& texture, Text mailTitle)
    {
        // Naming the type Texts selects the list overload; passing message itself would call this
        // function again without end.
        OpenSharePanel(Texts{message}, texture, mailTitle);
    }
    static void OpenShareWithGif(const Texts& items, Text gifPath, std::optional<engine::Vector2> position = {})
    {
        To(&SocialServices::OpenShareWithGif, items, gifPath, position);
    }

    // Facebook
    static void FacebookLogin() { To(&SocialServices::FacebookLogin); }
    static void FacebookLogout() { To(&SocialServices::FacebookLogout); }
    static void FacebookLike(Text fbPageUrl = {}) { To(&SocialServices::FacebookLike, fbPageUrl); }
    // HXFBSite is a scoped enum and doesn't convert to a string, so the two overloads can't be
    // confused. A call without arguments takes the one above, with an empty address.
    static void FacebookLike(HXFBSite site) { To(&SocialServices::FacebookLikeSite, site); }
    static void FacebookInvite(Text subject, Text inviteMessage, Text inviteLink, const Texts& toFBUsers = {})
    {
        To(&SocialServices::FacebookInvite, subject, inviteMessage, inviteLink, toFBUsers);
    }
    static void FacebookShare(Text subject, Text link, Text picture, Text shareMessage)
    {
        To(&SocialServices::FacebookShare, subject, link, picture, shareMessage);
    }
    static void FacebookShareWithTexture(Text subject, Text link, const TexturePtr& picture, Text shareMessage)
    {
        To(&SocialServices::FacebookShareWithTexture, subject, link, picture, shareMessage);
    }
    // The order changes between the two forms: the message comes first here but fourth in the long
    // form. A call with "hi" and a link passes on an empty subject, the link, an empty picture,
    // "hi" and an empty redirect link.
    static void FacebookShareForMacOS(Text shareMessage, Text shareLink) { FacebookShareForMacOS({}, shareLink, {}, shareMessage, {}); }
    static void FacebookShareForMacOS(Text subject, Text link, Text picture, Text shareMessage, Text redirectLink)
    {
        To(&SocialServices::FacebookShareForMacOS, subject, link, picture, shareMessage, redirectLink);
    }
    static void FacebookGraphRequest(Text path, HTTPMethod httpMethod, const Parameters& parameters, const Completion& completionHandler)
    {
        To(&SocialServices::FacebookGraphRequest, path, httpMethod, parameters, completionHandler);
    }
    // Adds an empty set of parameters and calls the four-argument form.
    static void FacebookGraphRequest(Text path, HTTPMethod httpMethod, const Completion& completionHandler)
    {
        FacebookGraphRequest(path, httpMethod, {}, completionHandler);
    }
    // Uses GET, then goes through the form above, so a request with only a path reaches the
    // platform as GET with empty parameters.
    static void FacebookGraphRequest(Text path, const Completion& completionHandler)
    {
        FacebookGraphRequest(path, HTTPMethod::GET, completionHandler);
    }
    static void FacebookAppRequest(Text message, const Texts& to, Text data, Text title, const Texts& excludeIds, int maxRecipents,
                                   const Completion& completionHandler)
    {
        // The data comes before the title; both are strings, so a swap would compile.
        To(&SocialServices::FacebookAppRequest, message, to, data, title, excludeIds, maxRecipents, completionHandler);
    }
    static std::string FacebookUserId() { return To(&SocialServices::FacebookUserId); }
    // Returns nothing, unlike FacebookUserId, so the name can't be read from this call.
    static void GetFacebookUserName() { To(&SocialServices::GetFacebookUserName); }
    static std::string FacebookAccessToken() { return To(&SocialServices::FacebookAccessToken); }
    static bool IsFacebookLoggedIn() { return To(&SocialServices::IsFacebookLoggedIn); }
    static bool IsFacebookInitialized() { return To(&SocialServices::IsFacebookInitialized); }

    // Twitter
    static bool CanUserTweet() { return To(&SocialServices::CanUserTweet); }
    // The picture's path comes before the link, so a tweet with a link alone needs an empty path:
    // Tweet(status, {}, link).
    static void Tweet(Text status, Text pathToImage = {}, Text link = {}) { To(&SocialServices::Tweet, status, pathToImage, link); }
    static void TweetWithTexture(Text status, const TexturePtr& texture, Text link)
    {
        To(&SocialServices::TweetWithTexture, status, texture, link);
    }
    // Has the same parameter types as Tweet and could not be an overload of it. The name alone
    // tells an address of a picture from a path.
    static void TweetWithUrlGraphic(Text status, Text urlToImage, Text link)
    {
        To(&SocialServices::TweetWithUrlGraphic, status, urlToImage, link);
    }
    static void TwitterFollow(Text twitterUser) { To(&SocialServices::TwitterFollow, twitterUser); }
    static void CheckTwitterFollow(Text twitterUser) { To(&SocialServices::CheckTwitterFollow, twitterUser); }

    // Clipboard
    static void CopyToClipboard(Text text) { To(&SocialServices::CopyToClipboard, text); }
    static std::string PasteFromClipboard() { return To(&SocialServices::PasteFromClipboard); }

    // Rating
    static bool CanShowRateThisApp();
    // Doesn't ask CanShowRateThisApp itself, so a caller that wants the configured switch
    // respected has to ask first.
    static void ShowRateThisApp();

    /// The player's id with the game service; there is none here.
    static std::string GetGameCenterID() { return {}; }
    // Displays nothing; it answers whether the icon may be shown, which is the case unless the
    // remote parameter hides it.
    static bool DisplayGameCenterIcon();
    /// The message of a web page that opened the game, if no listener was there to receive it. Returned only once.
    static std::string FacebookDeepLinkingMessage();
};
