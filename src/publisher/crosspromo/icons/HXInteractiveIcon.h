#pragma once

#include "engine/render/Screen.h"
#include "publisher/common/pictures/HXCameraControler.h"
#include "publisher/common/pictures/HXNewResourceManager.h"

/// A place in a menu for another game, in pixels from the lower left corner.
struct HXInteractiveIconPlace
{
    int x = 0;
    int y = 0;
    int iconSize = -1; ///< pixels; 0 or less: as suits the screen

    int GetId() const { return x + 10000 * y; }
};

/// The small picture of another game in one place. It pops up when its picture has come, and a tap opens the game's page.
class HXInteractiveIcon : public engine::Component
{
public:
    engine::Event<HXInteractiveIcon&> ShowIconFailEvent;
    engine::Event<HXInteractiveIcon&> IconClikedEvent;
    engine::Event<HXInteractiveIcon&> IconHideEvent;
    engine::Event<HXInteractiveIcon&> IconShowEvent;

    HXInteractiveIconPlace place; ///< as registered, wherever it moves
    int sceneIconId = -1;         ///< from 0 on it is a part of the scene, not of the overlay
    std::string Appid;            ///< empty while it is free

    static engine::Handle<HXInteractiveIcon> New(const HXInteractiveIconPlace& place, engine::SceneObject& parent);
    /// Where a StageObjectAnimation of the scene has this number.
    static engine::Handle<HXInteractiveIcon> New(int sceneIconId, engine::SceneObject& parent);
    int Id() const { return sceneIconId >= 0 ? sceneIconId : place.GetId(); }
    /// False while the scene has no such object, or not any more.
    bool HasObject() const { return bool(picture); }

    /// `alternativesCount`: how many other pictures the game has; any of them may come.
    void Show(const std::string& appId, int alternativesCount);
    void Hide(float seconds);
    void RepositionIcon(engine::Vector2 newScreen);
    bool IsInUse() const { return !Appid.empty(); }
    /// Which picture it is, from "1".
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
    engine::Vector3 sceneScale; ///< of the scene's object when it is whole
    std::unique_ptr<HXPictureRequest> request;
    std::unique_ptr<HXCameraUse> camera;                       ///< while it is on the screen
    engine::Vector2 position;                                  ///< pixels
    engine::Vector2 screen = engine::Screen::Current().Size(); ///< whose pixels
    float scale = 0;
    int press = 0; ///< the tween that makes it smaller under a finger, or whole again
    int creative = 1;
};
