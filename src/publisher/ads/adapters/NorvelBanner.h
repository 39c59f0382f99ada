#pragma once

#include "engine/math/Vector2.h"
#include "engine/object/Component.h"

namespace engine
{
class Camera;
}

/// The publisher's own adverts: a full-screen picture that stays until it is closed, and a banner. They are drawn over everything, with a
/// layer and a camera of their own. Sizes are in GUI units: the screen is 120 high.
class NorvelBanner : public engine::Component
{
public:
    static constexpr int updateOrder = 1000; ///< late, so that other components that react to the same key still find the picture open

    enum class SEQ_TYPE
    {
        MORE_SCREEN,
        MAIN_MENU,
        BACKGROUND,
    };
    /// A rectangle in pixels of a screen with the size `screen`.
    struct Layout
    {
        float left;
        float top;
        float width;
        float height;
        engine::Vector2 screen;
    };

    engine::Handle<engine::Camera> NorvelCamera;
    engine::Handle<engine::SceneObject> NorvelFullScreenBanner; ///< each child is one picture, except for NorvelCloseButton
    engine::Handle<engine::SceneObject> NorvelSmallBanner;      ///< each child is one banner
    engine::Handle<engine::SceneObject> NorvelCloseButton;
    engine::Handle<engine::SceneObject> NorvelScreen; ///< fills the window where the picture doesn't
    engine::Handle<engine::SceneObject> Lights;       ///< a black plane over the game, behind the adverts
    engine::Vector2 fullScreenSize{213.3f, 120};      ///< size of the original pictures
    engine::Vector2 smallBannerSize{113.75f, 14.06f};

    engine::Event<> EndOfFullscreenAdEvent; ///< the full-screen picture was closed
    engine::Event<> SmallBannerClosedEvent;

    static void Describe(engine::Fields<NorvelBanner>& fields);
    static engine::Handle<NorvelBanner> Instance();

    void ShowFullScreen();
    /// At the lower or upper edge of the window.
    void ShowSmallBanner(bool isUp = false);
    void ShowSmallBannerWithSpecificPosition(const Layout& layout);
    void HideSmallBanner();
    void CloseFullScreen();
    void ShowPopUp();
    // Fade the game to dark and back.
    void LightsOff() { StartRoutine(ChangeCameraAlpha(0.4f), "ChangeCameraAlpha"); }
    void LightsOn() { StartRoutine(ChangeCameraAlpha(0), "ChangeCameraAlpha"); }

    /// Sets the steps for SeqAction, one digit each: "122333444455555". Each SEQ_TYPE keeps its own position in them.
    void UpdateSequences(const std::string& steps) { sequence = steps; }
    void SeqAction(SEQ_TYPE type);

protected:
    void OnUpdate() override;
    void OnDestroy() override;

private:
    void SetBanners();
    void ShowNext(engine::SceneObject& pictures, int& counter);
    void Fit();
    engine::Handle<engine::SceneObject> TouchedTarget() const;
    void Tap(engine::SceneObject& target);
    engine::Routine ChangeCameraAlpha(float target);

    Layout strip{};
    engine::Handle<engine::SceneObject> pressed; ///< the object on which the current press began
    int fullscreenCounter = 0;
    int bannerCounter = 0;
    std::string sequence;
    std::array<std::size_t, 3> positions{};
};
