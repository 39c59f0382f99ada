/*
 * Shows one picture at a time from a full-screen or a banner container and closes it on a tap.
 * Each show call first closes what is open, then ShowNext activates one child and Fit sizes it for
 * the window. While something is open, OnUpdate refits it and follows the press. Touches are
 * disabled when a full-screen picture opens and enabled again in CloseFullScreen, so closing has
 * to go through that method.
 */
#include "NorvelBanner.h"

#include "OwnAdvert.h"
#include "base/util/TXLogger.h"
#include "engine/input/InputSource.h"
#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/Layers.h"
#include "engine/sprite/HitBox.h"
#include "engine/sprite/Sprite.h"
#include "publisher/common/HubrexEvents.h"

#include <algorithm>
#include <cmath>

using engine::Key;
using TXSDK::Utils::TXLogger;

namespace
{
const engine::Registered<NorvelBanner> registered;

// Screen sizes in which the two standard banner layouts are measured; Fit converts them to the
// window.
constexpr engine::Vector2 landscape{1024, 768}, portrait{768, 1024};
// Half of the 120 GUI units of the screen's height.
constexpr float halfHeight = 60;

bool IsHeld() { return !engine::Input().Touches().empty() || engine::Input().IsMouseHeld(0); }

engine::Vector2 Pointer()
{
    // A touch takes precedence over the mouse, and only the first touch counts.
    const std::vector<engine::Touch>& touches = engine::Input().Touches();
    return touches.empty() ? engine::Input().MousePosition() : touches.front().position;
}
}

void NorvelBanner::Describe(engine::Fields<NorvelBanner>& fields)
{
    fields.Add<&NorvelBanner::NorvelCamera, &NorvelBanner::NorvelFullScreenBanner, &NorvelBanner::NorvelSmallBanner,
               &NorvelBanner::NorvelCloseButton, &NorvelBanner::NorvelScreen, &NorvelBanner::Lights, &NorvelBanner::fullScreenSize,
               &NorvelBanner::smallBannerSize>();
}

engine::Handle<NorvelBanner> NorvelBanner::Instance() { return engine::World::Current().Find<NorvelBanner>(); }

// If the component goes away with a picture open, touches must still be enabled and the end
// reported.
void NorvelBanner::OnDestroy() { CloseFullScreen(); }

// Showing

/// Closes all adverts, so that the next one starts with an empty screen.
void NorvelBanner::SetBanners()
{
    TXLogger::Info("SetBanners: True");
    CloseFullScreen();
    HideSmallBanner();
}

/// Shows the next advert that is worth showing, or any next one if none is.
void NorvelBanner::ShowNext(engine::SceneObject& pictures, int& counter)
{
    // Inactive children are included because all but the current advert are switched off.
    const std::vector<engine::Handle<OwnAdvert>> adverts = pictures.FindAllBelow<OwnAdvert>(engine::Including::Inactive);
    std::vector<engine::Handle<OwnAdvert>> wanted = adverts;
    std::erase_if(wanted, [](const auto& advert) { return !advert->IsWorthShowing(); });
    const auto& choice = wanted.empty() ? adverts : wanted;
    // With three candidates and counter 4, 4 % 3 activates index 1. Without adverts the loop
    // doesn't run, so there is no division by zero.
    for (const auto& advert : adverts)
        advert->Object().SetActive(advert == choice[std::size_t(counter) % choice.size()]);
    ++counter;
    pictures.SetActive(true);
    Fit();
}

void NorvelBanner::ShowFullScreen()
{
    TXLogger::Info("ShowFullScreen");
    SetBanners();
    NorvelScreen->SetActive(true);
    ShowNext(*NorvelFullScreenBanner, fullscreenCounter);
    HubrexEvents::DisableAllTouchesEvent.Raise();
}

void NorvelBanner::CloseFullScreen()
{
    // Nothing is open, so no event is raised; this keeps the end event to one per showing.
    if (!NorvelFullScreenBanner || !NorvelFullScreenBanner->IsActiveSelf() || !NorvelScreen->IsActiveSelf())
        return;
    // Both objects are switched off before the events, so a handler already finds the picture
    // closed and may open the next.
    NorvelFullScreenBanner->SetActive(false);
    NorvelScreen->SetActive(false);
    HubrexEvents::EnableAllTouchesEvent.Raise();
    EndOfFullscreenAdEvent.Raise();
}

void NorvelBanner::ShowSmallBanner(bool isUp)
{
    TXLogger::Info("ShowSmallBanner");
    const bool isWide = engine::Screen::Current().Aspect() > 1;
    // Both layouts are centred at the lower edge: 148 + 728 / 2 = 512 is half of 1024, and 678 +
    // 90 = 768. In portrait, 20 + 364 = 384 and 934 + 90 = 1024.
    Layout layout = isWide ? Layout{148, 678, 728, 90, landscape} : Layout{20, 934, 728, 90, portrait};
    if (isUp)
        layout.top = 0;
    ShowSmallBannerWithSpecificPosition(layout);
}

void NorvelBanner::ShowSmallBannerWithSpecificPosition(const Layout& layout)
{
    SetBanners();
    // Has to be set before ShowNext, whose call to Fit reads it.
    strip = layout;
    ShowNext(*NorvelSmallBanner, bannerCounter);
}

void NorvelBanner::HideSmallBanner()
{
    TXLogger::Info("HideSmallBanner");
    if (!NorvelSmallBanner->IsActiveSelf())
        return;
    NorvelSmallBanner->SetActive(false);
    SmallBannerClosedEvent.Raise();
}

/// Interpolates towards a value slightly beyond the target, so that the target is reached.
engine::Routine NorvelBanner::ChangeCameraAlpha(float target)
{
    const engine::Handle<engine::Sprite> plane = Lights->Get<engine::Sprite>();
    const float before = plane->Alpha();
    Lights->SetActive(true);
    while (plane->Alpha() != target)
    {
        co_await engine::EndOfFrame();
        // From 0 to 0.4 the aim is 0.47, and the clamp below cuts a step past 0.4 to 0.4, which
        // ends the loop. From 0.4 to 0 the aim is -0.07.
        const float aim = target + std::copysign(0.07f, target - before);
        const float alpha = engine::Lerp(plane->Alpha(), aim, GameTime().Delta() * 3);
        plane->SetAlpha(std::clamp(alpha, std::min(before, target), std::max(before, target)));
    }
    // After fading to 0 the plane is switched off; when dark it stays on.
    Lights->SetActive(target > 0);
}

void NorvelBanner::ShowPopUp() { TXLogger::Info("Norvel ShowPopUp"); }

/// Fits the adverts into the current window, without distorting them.
void NorvelBanner::Fit()
{
    const float halfWidth = halfHeight * engine::Screen::Current().Aspect();
    // The tighter direction decides. At 4:3 the width is 160, so 160 / 213.3 = 0.75 wins over 120
    // / 120 = 1.
    const float scale = std::min(halfWidth * 2 / fullScreenSize.x, halfHeight * 2 / fullScreenSize.y);
    NorvelFullScreenBanner->SetLocalScale({scale, scale, 1});
    // No banner has been laid out yet.
    if (strip.width <= 0)
        return;
    const float unit = std::min(halfHeight * 2 / strip.screen.y, halfWidth * 2 / strip.screen.x); // GUI units per pixel of the layout
    // In a 1024 x 768 window unit is 120 / 768 = 0.156, and 728 / 113.75 = 6.4, so the size comes
    // out as about 1.
    const float size = std::min(strip.width / smallBannerSize.x, strip.height / smallBannerSize.y) * unit;
    const float middle = strip.top + strip.height / 2;
    // Measures from the nearer edge, so the banner keeps to it when the window's shape differs
    // from the layout's. For middle 723 of 768, y is 45 * 0.156 - 60, about -53.
    const bool isLow = middle > strip.screen.y / 2;
    const float y = isLow ? (strip.screen.y - middle) * unit - halfHeight : halfHeight - middle * unit;
    NorvelSmallBanner->SetLocalPosition(
        {(strip.left + strip.width / 2 - strip.screen.x / 2) * unit, y, NorvelSmallBanner->LocalPosition().z});
    NorvelSmallBanner->SetLocalScale({size, size, 1});
}

// Taps and keys

void NorvelBanner::OnUpdate()
{
    const bool isFullScreen = NorvelScreen->IsActiveSelf();
    if (!isFullScreen && !NorvelSmallBanner->IsActiveSelf())
        return;
    // Repeated each frame to follow a resized window.
    Fit();
    if (isFullScreen && engine::Input().WentUp(Key::Escape))
        return CloseFullScreen();
    const bool isHeld = IsHeld();
    // While the press is over nothing the test repeats, so sliding onto an advert counts too. The
    // tap follows on release, wherever the pointer is by then.
    if (isHeld && !pressed)
        pressed = TouchedTarget();
    else if (!isHeld && pressed)
        Tap(*std::exchange(pressed, {}));
}

engine::Handle<engine::SceneObject> NorvelBanner::TouchedTarget() const
{
    // Limits the ray to the adverts' layer, so objects of the game are not hit.
    const std::uint32_t overlay = 1u << engine::Layers::Current().Index("Overlay");
    const auto hit = engine::HitBox::Cast(NorvelCamera->ScreenRay(Pointer()), NorvelCamera->farClip, overlay);
    return hit ? engine::Handle<engine::SceneObject>(&hit->box->Object()) : nullptr;
}

void NorvelBanner::Tap(engine::SceneObject& target)
{
    TXLogger::Info("NorvelBanners: " + target.Name() + " hit");
    if (&target != NorvelCloseButton.Get())
        TXLogger::Info("BannerClicked but not in editor");
    TXLogger::Info("CloseButtonClicked");
    // A hit on the picture closes it just as the close button does.
    NorvelScreen->IsActiveSelf() ? CloseFullScreen() : HideSmallBanner();
}

// Sequences

void NorvelBanner::SeqAction(SEQ_TYPE type)
{
    struct Step
    {
        char digit;
        const char* name;
        void (NorvelBanner::*action)();
    };
    // A null action means that the step is only logged. '4' has no entry and is handled as an
    // unknown digit.
    static constexpr Step steps[] = {
        {'0', "Banner Off", nullptr},
        {'1', "RevMob fullScreen", &NorvelBanner::ShowFullScreen},
        {'2', "RevMob popUp", &NorvelBanner::ShowPopUp},
        {'3', "Chartboost MoreScreen", nullptr},
        {'5', "Chartboost Interstitial", nullptr},
    };
    if (sequence.empty())
        return;
    std::size_t& position = positions[std::size_t(type)];
    // Wraps around on the next use, which also covers a shorter sequence set in the meantime.
    if (position >= sequence.size())
        position = 0;
    const char digit = sequence[position++];
    const Step* step = std::ranges::find(steps, digit, &Step::digit);
    const bool isKnown = step != std::end(steps);
    TXLogger::Info(std::string("!!!\t") + (isKnown ? step->name : digit == '4' ? "RevMob AdLink" : "Default: RevMob AdLink"));
    if (isKnown && step->action)
        (this->*step->action)();
    else if (!isKnown && type != SEQ_TYPE::MORE_SCREEN)
        ShowFullScreen();
}
