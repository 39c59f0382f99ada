/*
 * Shows one game's picture at one place, either on the overlay's camera or on an object of the
 * scene, and reports by events what becomes of it. Show chooses a picture and requests it; when it
 * arrives, ShowInteractiveIcon rounds its corners and ScaleTo makes it grow. Hide shrinks it or
 * drops it at once, and both ways end in OnIconHide. The member scale runs from 0 to 1, and LayOut
 * multiplies it by the full size. The listener of IconHideEvent has to empty Appid, or the place
 * stays in use.
 */
#include "HXInteractiveIcon.h"

#include "base/util/TXLogger.h"
#include "engine/object/World.h"
#include "engine/render/Texture.h"
#include "engine/scene/Template.h"
#include "publisher/common/support/ServiceRandom.h"
#include "ui/input/ObserverCollider.h"
#include "ui/tweens/AnimMaster.h"
#include "ui/tweens/StageObjectAnimation.h"

#include <algorithm>
#include <cmath>

using TXSDK::Utils::TXLogger;

namespace
{
const engine::Registered<HXInteractiveIcon> registered;

constexpr float popTime = 0.35f; ///< seconds

/// Gives an icon round corners, which cached pictures can't have, and a white rim in case it lies over a street.
std::shared_ptr<engine::Texture> RoundCorners(const engine::Texture& square)
{
    const int width = square.Width(), height = square.Height();
    const float radius = 0.18f * float(std::min(width, height)), rim = 0.04f * float(std::min(width, height));
    engine::Texture::Pixels pixels = square.Bytes();
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
        {
            // These are positive only within the radius of an edge; where both are, the distance
            // from the corner's centre counts. For 128 x 128 pixels the radius is 23.04: pixel 0,
            // 0 gets inside = 23.04 - 32.58 = -9.54 and becomes transparent, while pixel 0, 64
            // gets 0 and stays opaque.
            const float right = radius - float(std::min(x, width - 1 - x)), up = radius - float(std::min(y, height - 1 - y));
            const float inside = radius - (right > 0 && up > 0 ? std::hypot(right, up) : std::max(right, up)); // pixels from the edge
            std::uint8_t* pixel = &pixels[std::size_t(y * width + x) * 4];
            // With a rim of 5.12 pixels, inside = 5 gives pure white, 6 gives 88% of the picture's
            // colour and 7 all of it.
            for (int i = 0; i < 3; ++i)
                pixel[i] = std::uint8_t(std::lerp(255.0f, float(pixel[i]), std::clamp(inside - rim, 0.0f, 1.0f)));
            pixel[3] = std::uint8_t(255 * std::clamp(inside + 1, 0.0f, 1.0f));
        }
    const std::shared_ptr<engine::Texture> rounded = std::make_shared<engine::Texture>(width, height);
    rounded->wrap = engine::Texture::Wrap::Clamp;
    rounded->SetBytes(std::move(pixels));
    return rounded;
}
}

engine::Handle<HXInteractiveIcon> HXInteractiveIcon::New(const HXInteractiveIconPlace& place, engine::SceneObject& parent)
{
    const engine::Handle<HXInteractiveIcon> icon = engine::World::Current().New<HXInteractiveIcon>("InteractiveIcon", &parent);
    icon->place = place;
    icon->position = {float(place.x), float(place.y)};
    const engine::Handle<engine::SceneObject> picture =
        engine::Template::Copy("Hubrex/InteractiveIcons/InteractiveIcon", {.parent = &HXCameraControler::Instance()->Object()});
    picture->SetActive(false);
    icon->UsePicture(picture->Get<HXOverlayPicture>());
    return icon;
}

// The first matching object is taken. The icon is returned even if there is none, so callers must
// check HasObject before Show, which uses the picture unchecked.
engine::Handle<HXInteractiveIcon> HXInteractiveIcon::New(int sceneIconId, engine::SceneObject& parent)
{
    engine::World& world = engine::World::Current();
    const engine::Handle<HXInteractiveIcon> icon = world.New<HXInteractiveIcon>("InteractiveIcon", &parent);
    icon->sceneIconId = sceneIconId;
    for (const engine::Handle<Trevalo::StageObjectAnimation>& object : world.FindAll<Trevalo::StageObjectAnimation>())
        if (object->sceneIconId == sceneIconId && !object->Object().Children().empty())
            if (const engine::Handle<HXOverlayPicture> child = object->Object().Child(0).Get<HXOverlayPicture>())
            {
                if (icon->HasObject())
                {
                    TXLogger::Warning("Duplicate icon ID: " + std::to_string(sceneIconId) + " - " + object->Object().Name() +
                                      ". Change ID.");
                    continue;
                }
                icon->sceneScale = child->Object().LocalScale();
                child->Object().SetActive(false);
                icon->UsePicture(child);
            }
    if (!icon->HasObject())
        TXLogger::Warning("Interactive icon with ID: " + std::to_string(sceneIconId) + " not found on scene");
    return icon;
}

void HXInteractiveIcon::OnDestroy()
{
    if (sceneIconId < 0 && picture)
        picture->Object().Destroy(); // it is a child of the overlay's camera
}

void HXInteractiveIcon::UsePicture(engine::Handle<HXOverlayPicture> object)
{
    picture = object;
    const engine::Handle<Trevalo::ObserverCollider> touches = picture->Get<Trevalo::ObserverCollider>();
    On(touches->TouchDown, [this] { PressTo(0.9f); });
    On(touches->TouchCancel, [this] { PressTo(1); });
    On(picture->Tapped, [this] {
        PressTo(1);
        if (sceneIconId >= 0)
            TXLogger::Info("Clicked: " + std::to_string(sceneIconId) + " - " + picture->Object().Name());
        // ScaleTo ends by assigning exactly 1 and PressTo leaves scale alone, so this holds for a
        // full-size icon even under a finger, but not while it grows or shrinks.
        if (scale == 1)
            IconClikedEvent.Raise(*this);
    });
}

void HXInteractiveIcon::Show(const std::string& appId, int alternativesCount)
{
    TXLogger::Info((sceneIconId >= 0 ? "GetSceneInteractiveIcon: " : "GetInteractiveIconObject: ") + picture->Object().Name());
    Appid = appId;
    // With two alternatives this is 1, 2 or 3, for the tags HXII_id, HXII_id_0 and HXII_id_1,
    // which the manager's Apply numbers in the same way.
    creative = 1 + ServiceRandom().Int(0, alternativesCount + 1);
    const std::string suffix = creative == 1 ? "" : "_" + std::to_string(creative - 2);
    request = nullptr;
    request = std::make_unique<HXPictureRequest>("HXII_" + appId + suffix, false,
                                                 [this](const HXPictureRequest::Picture& texture) { ShowInteractiveIcon(texture); });
}

void HXInteractiveIcon::ShowInteractiveIcon(std::shared_ptr<engine::Texture> texture)
{
    if (!texture)
    {
        TXLogger::Warning("HXInteractiveIcon : ShowInteractiveIcon FAIL: " + std::to_string(Id()) + ". Texture is null!");
        // Emptied before the event, since the listener looks for free places and for games that no
        // icon holds.
        Appid.clear();
        return ShowIconFailEvent.Raise(*this);
    }
    picture->SetPicture(RoundCorners(*texture));
    picture->Object().SetActive(true);
    if (sceneIconId < 0)
        camera = std::make_unique<HXCameraUse>();
    StartRoutine(ScaleTo(0, 1, popTime, false), "scale");
    IconShowEvent.Raise(*this);
}

/// 128 pixels, twice as many on large screens.
float HXInteractiveIcon::PixelSize() const
{
    const engine::Vector2 screen = HXCameraControler::Instance()->ScreenSize();
    // A size given with the place wins. The manager chooses the large pictures by the same limit
    // of 1500, so the two must change together.
    return place.iconSize > 0 ? float(place.iconSize) : std::max(screen.x, screen.y) > 1500 ? 256 : 128;
}

void HXInteractiveIcon::LayOut()
{
    if (!picture)
        return; // destroyed with its scene
    Trevalo::AnimMaster::StopTasklet(press);
    // Converts from the lower left corner to the screen's centre: 100, 100 on a screen of 1920 x
    // 1080 becomes -860, -440.
    if (sceneIconId < 0)
        picture->Place(position - HXCameraControler::Instance()->ScreenSize() / 2, {}, 200);
    picture->Object().SetLocalScale(WholeScale() * scale);
}

engine::Vector3 HXInteractiveIcon::WholeScale() const
{
    return sceneIconId >= 0 ? sceneScale : engine::Vector3{PixelSize(), PixelSize(), 1};
}

// Slows down towards the end: at half the time, 1 - 0.5 * 0.5 = 0.75 of the way is done. The time
// must be above 0 because it is a divisor.
engine::Routine HXInteractiveIcon::ScaleTo(float from, float to, float seconds, bool thenHidden)
{
    for (float done = 0; done < 1; done += GameTime().RealDelta() / seconds)
    {
        const float left = 1 - done;
        scale = from + (to - from) * (1 - left * left);
        LayOut();
        co_await engine::NextFrame();
    }
    scale = to;
    LayOut();
    if (thenHidden)
        OnIconHide();
}

/// Does nothing while the icon is appearing or disappearing.
void HXInteractiveIcon::PressTo(float part)
{
    using Trevalo::AnimMaster;
    if (scale != 1)
        return;
    AnimMaster::StopTasklet(press);
    press = AnimMaster::ScaleTo(&picture->Object(), WholeScale() * part, 0.05f);
}

void HXInteractiveIcon::Hide(float seconds)
{
    if (!IsInUse())
        return;
    // While the picture is still loading, scale is 0 and there is nothing to shrink. Starting from
    // the current scale avoids a jump if the icon is still growing.
    if (seconds > 0 && scale > 0)
        StartRoutine(ScaleTo(scale, 0, std::min(seconds, popTime), true), "scale");
    else
        OnIconHide();
}

void HXInteractiveIcon::OnIconHide()
{
    StopRoutines("scale");
    scale = 0;
    if (picture)
    {
        picture->Object().SetActive(false);
        picture->SetPicture(nullptr);
    }
    request.reset();
    camera.reset();
    // This comes last because the listener may destroy the icon or show another game in it.
    IconHideEvent.Raise(*this);
}

/// Scales the position with the screen. An icon that was registered after the change stays where it is.
void HXInteractiveIcon::RepositionIcon(engine::Vector2 newScreen)
{
    // The registered place isn't touched, so Id stays the same. An x of 960 on a width of 1920
    // becomes 540 on a width of 1080.
    position = {position.x * newScreen.x / screen.x, position.y * newScreen.y / screen.y};
    screen = newScreen;
    LayOut();
}
