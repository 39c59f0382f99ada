/*
 * Shows one promoted video at a time on a single reusable card. Play starts Run, which loads the
 * picture, reveals the parts and waits out the duration, while OnUpdate handles Escape, the
 * loading limit and the countdown. Taps, Escape, timeouts and Run itself finish through End, which
 * frees the card and raises one outcome on the relay for the creative's type. A set `video` means
 * that the card is taken, and a set `video->texture` that its picture is on screen.
 */
#include "HXVideoCard.h"

#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "engine/data/ResourceStore.h"
#include "engine/input/InputSource.h"
#include "engine/net/Download.h"
#include "engine/object/World.h"
#include "engine/render/Texture.h"
#include "engine/sprite/Font.h"
#include "engine/sprite/TextSprite.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/XmlLoader.h"
#include "publisher/common/pictures/HXCameraControler.h"
#include "publisher/crosspromo/games/CreativeLayout.h"
#include "publisher/crosspromo/games/HXMGAppList.h"

#include <algorithm>
#include <cmath>

using TXSDK::Utils::TXLogger;

namespace
{
const engine::Registered<HXVideoCard, CrossPromoAdsManager, CrossPromoInterstitialVideoAdsManager> registered;

constexpr float longestWait = 30; ///< seconds; after that the player is busy with something else
constexpr int latestExit = 30;    ///< seconds until a video can be closed, whatever the server wants

engine::Handle<engine::TextSprite> NewText(const std::string& name, engine::SceneObject& parent)
{
    const engine::Handle<engine::TextSprite> text = engine::World::Current().New<engine::TextSprite>(name, &parent);
    text->Object().SetLayer(31);
    // Place divides by this same 5, so the two must change together.
    text->SetSize(5);
    text->SetFont(engine::Resources().Load<engine::Font>("fonts/Lato-Black"));
    return text;
}

/// `height` is that of the letters, in pixels. Their own size is in HUD units.
void Place(engine::TextSprite& text, float y, float height)
{
    // A title meant to be 55 pixels high gets scale 11, because 55 / 5 = 11.
    text.Object().SetLocalPosition({0, y, 50});
    text.Object().SetLocalScale({height / 5, height / 5, 1});
}

// Types other than interstitialVideo report to the relay of the rewarded videos.
engine::Handle<CrossPromoVideoRelay> RelayOf(HXCrossPromoCreativeType type)
{
    engine::World& world = engine::World::Current();
    if (type == HXCrossPromoCreativeType::interstitialVideo)
        return world.Only<CrossPromoInterstitialVideoAdsManager>().Get();
    return world.Only<CrossPromoAdsManager>().Get();
}

// Any outcome that isn't compared here is logged as "Canceled", so a new event needs its own line.
const char* NameOf(engine::Event<> CrossPromoVideoRelay::* outcome)
{
    return outcome == &CrossPromoVideoRelay::VideoClickEvent     ? "Click"
           : outcome == &CrossPromoVideoRelay::VideoSuccessEvent ? "Success"
           : outcome == &CrossPromoVideoRelay::VideoCloseEvent   ? "Close"
           : outcome == &CrossPromoVideoRelay::VideoFailEvent    ? "Fail"
                                                                 : "Canceled";
}
}

void HXVideoCard::OnCreate()
{
    backdrop = HXOverlayPicture::New("backdrop", Object());
    picture = HXOverlayPicture::New("picture", Object());
    closeButton = HXOverlayPicture::New("close", Object());
    backdrop->SetColor({0.03f, 0.07f, 0.11f, 1});
    closeButton->SetPicture(engine::Resources().Load<engine::Texture>("Hubrex/CrossPromo/close"));
    title = NewText("title", Object());
    countdown = NewText("countdown", Object());
    // The parts stay hidden when Play activates the card, so nothing covers the game while the
    // picture loads.
    for (const engine::Handle<engine::SceneObject>& part : Object().Children())
        part->SetActive(false);
    On(picture->Tapped, [this] {
        if (Passed() >= shortestLook)
            End(&CrossPromoVideoRelay::VideoClickEvent);
    });
    // Needs no check of the time, as ShowTimeLeft keeps the button inactive until IsCloseable.
    On(closeButton->Tapped, [this] { End(&CrossPromoVideoRelay::VideoCloseEvent); });
    On(HXCameraControler::Instance()->ScreenChanged, [this](engine::Vector2 screen) { LayOut(screen); });
    Object().SetActive(false);
}

bool HXVideoCard::Play(const HXShownCreative& video)
{
    engine::World& world = engine::World::Current();
    // Between videos the card is inactive, so the search has to include inactive objects or each
    // video would add another card.
    engine::Handle<HXVideoCard> card = world.Find<HXVideoCard>(engine::Including::Inactive);
    if (!card)
        card = world.New<HXVideoCard>("HXVideoCard", &HXCameraControler::Instance()->Object());
    // Also true while the other video is still loading. The refused video raises no event, so the
    // caller has to act on the result.
    if (card->video)
        return false;
    card->Object().SetActive(true);
    card->StartRoutine(card->Run(video));
    return true;
}

// Takes the creative by value, because the routine outlives the reference that was passed to Play.
engine::Routine HXVideoCard::Run(HXShownCreative next)
{
    video = next;
    begin = GameTime().RealNow();
    const std::shared_ptr<engine::Texture> arrived = co_await engine::PictureFrom(next.creative.Link, XmlLoader::Timeout());
    if (!arrived)
        co_return End(&CrossPromoVideoRelay::VideoFailEvent);
    // Play may have begun in a menu, so the state is checked again after the wait. VideoShownEvent
    // isn't raised in this case.
    if (HubrexBase::GetGameState() == HXGameState::gameplay)
        co_return End(&CrossPromoVideoRelay::VideoCanceledEvent); // the player is already driving
    video->texture = arrived;
    camera = std::make_unique<HXCameraUse>();
    picture->SetPicture(arrived);
    title->SetText(HXMGAppList::TitleOf(next.app->appId));
    for (const engine::Handle<engine::SceneObject>& part : Object().Children())
        part->SetActive(true);
    // Restarts the clock, so that loading time counts neither towards the countdown nor towards
    // the exit time.
    begin = GameTime().RealNow();
    LayOut(HXCameraControler::Instance()->ScreenSize());
    // Hides the close button again, which the loop above has just activated with the other parts.
    ShowTimeLeft();
    RelayOf(next.creative.Type)->VideoShownEvent.Raise();
    // A duration of 0 or less still shows the card for one second, with the countdown at 0.
    co_await engine::RealSeconds(float(std::max(1, next.creative.videoDuration)));
    End(&CrossPromoVideoRelay::VideoSuccessEvent);
}

void HXVideoCard::LayOut(engine::Vector2 screen)
{
    backdrop->Place({}, screen, 60);
    Place(*title, 0.44f * screen.y, 0.055f * screen.y);
    Place(*countdown, -0.44f * screen.y, 0.04f * screen.y);
    // The `fullscreen` type makes ClosePlace choose the corner of the screen instead of that of a
    // box. On 1000 x 2000 pixels the button is 100 wide and its centre is at (450, 950).
    closeButton->Place(ClosePlace({.Type = HXCrossPromoCreativeType::fullscreen}, screen, screen), CloseSize(screen), 40);
    // The screen can also change between videos or during loading, when there is no picture to
    // measure.
    if (video && video->texture)
    {
        // Borrows the `rect` type to fit the picture into three quarters of the screen; for a
        // video type CreativeSize would return the whole screen.
        const HXCrossPromoCreative box{.Type = HXCrossPromoCreativeType::rect};
        picture->Place({}, CreativeSize(box, {float(video->texture->Width()), float(video->texture->Height())}, screen), 50);
    }
}

// Callers must make sure that `video` is set. An exit time of 45 seconds is cut to 30, while one
// of 5 stays 5.
bool HXVideoCard::IsCloseable() const { return video->texture && Passed() >= float(std::min(video->creative.videoExitTime, latestExit)); }

void HXVideoCard::OnUpdate()
{
    if (!video)
        return;
    const bool wantsOut = engine::Input().WentUp(engine::Key::Escape);
    if (!video->texture)
    {
        if (wantsOut || Passed() > longestWait)
            End(&CrossPromoVideoRelay::VideoCanceledEvent);
        // End may just have cleared `video`, which the code below reads.
        return;
    }
    // Has to come before End, which clears the `video` that this reads.
    ShowTimeLeft();
    if (wantsOut && IsCloseable())
        End(&CrossPromoVideoRelay::VideoCloseEvent);
}

void HXVideoCard::ShowTimeLeft()
{
    // Rounds up, so that 0 appears when the time is over and not during the last second: 15
    // seconds with 10.8 passed leave 4.2, shown as 5.
    countdown->SetText(engine::ToText(std::max(0, int(std::ceil(float(video->creative.videoDuration) - Passed())))));
    closeButton->Object().SetActive(IsCloseable());
}

// The first outcome wins. Later calls for the same video find `video` empty and do nothing.
void HXVideoCard::End(Outcome outcome)
{
    if (!video)
        return;
    const HXCrossPromoCreativeType type = video->creative.Type;
    const engine::Handle<CrossPromoVideoRelay> relay = RelayOf(type);
    TXLogger::Info(std::string("CrossPromoAdsManager : CrossPromoAds ") +
                   (type == HXCrossPromoCreativeType::interstitialVideo ? "Interstitial " : "") + "Video " + NameOf(outcome));
    // The card is cleared and deactivated before the event is raised, so a handler can call Play
    // at once. Raised earlier, the event would find the card still taken.
    video.reset();
    camera.reset();
    picture->SetPicture(nullptr);
    for (const engine::Handle<engine::SceneObject>& part : Object().Children())
        part->SetActive(false);
    Object().SetActive(false); // ends the countdown
    (*relay.*outcome).Raise();
}
