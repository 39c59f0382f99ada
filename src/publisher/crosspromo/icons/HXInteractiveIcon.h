#pragma once

#include "engine/render/Screen.h"
#include "publisher/common/pictures/HXCameraControler.h"
#include "publisher/common/pictures/HXNewResourceManager.h"

/// A place for an icon in a menu, in pixels from the lower left corner.
struct HXInteractiveIconPlace
{
    int x = 0;
    int y = 0;
    int iconSize = -1; ///< pixels; 0 or less: depends on the screen

    int GetId() const { return x + 10000 * y; }
};

/// The icon of another game in one place. It pops up once its picture has loaded, and a tap opens the game's page.
class HXInteractiveIcon : public engine::Component
{
public:
    engine::Event<HXInteractiveIcon&> ShowIconFailEvent;
    engine::Event<HXInteractiveIcon&> IconClikedEvent;
    engine::Event<HXInteractiveIcon&> IconHideEvent;
    engine::Event<HXInteractiveIcon&> IconShowEvent;

    HXInteractiveIconPlace place; ///< as registered, even after the icon has moved
    int sceneIconId = -1;         ///< 0 or more: the icon is part of the scene, not of the overlay
    std::string Appid;            ///< empty while the place is free

    static engine::Handle<HXInteractiveIcon> New(const HXInteractiveIconPlace& place, engine::SceneObject& parent);
    /// Uses the object of the scene whose StageObjectAnimation has this number.
    static engine::Handle<HXInteractiveIcon> New(int sceneIconId, engine::SceneObject& parent);
    int Id() const { return sceneIconId >= 0 ? sceneIconId : place.GetId(); }
    /// False if the scene has no such object, or no longer has it.
    bool HasObject() const { return bool(picture); }

    /// `alternativesCount` is the number of other pictures that the game has. Any of them may be shown.
    void Show(const std::string& appId, int alternativesCount);
    void Hide(float seconds);
    void RepositionIcon(engine::Vector2 newScreen);
    bool IsInUse() const { return !Appid.empty(); }
    /// Number of the picture that was chosen, from "1".
    std::string GetCreative() const { return std::to_string(creative); }

protected:
    void OnDestroy() override;

private:
    void UsePicture(engine::Handle<HXOverlayPicture> object);
    void ShowInteractiveIcon(std::shared_ptr<engine::Texture> texture);
    void LayOut();
    engine::Routine ScaleTo(float from, float to, float seconds, bool thenHidden);
    void PressTo(float part);
    void OnIconHide();
    float PixelSize() const;
    engine::Vector3 WholeScale() const;

    engine::Handle<HXOverlayPicture> picture;
    engine::Vector3 sceneScale; ///< full size of the scene's object
    std::unique_ptr<HXPictureRequest> request;
    std::unique_ptr<HXCameraUse> camera;                       ///< set while the icon is on the overlay
    engine::Vector2 position;                                  ///< pixels
    engine::Vector2 screen = engine::Screen::Current().Size(); ///< size of the screen to which `position` refers
    float scale = 0;
    int press = 0; ///< id of the tween that shrinks the icon under a finger, or restores it
    int creative = 1;
};
