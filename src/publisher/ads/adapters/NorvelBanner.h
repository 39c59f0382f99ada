#pragma once

#include "engine/math/Vector2.h"
#include "engine/object/Component.h"

namespace engine
{
class Camera;
}

/// The publisher's own adverts: a picture that fills the screen until it is closed, and a strip. They lie over everything, on
/// a layer and before a camera of their own. All measures are those of the GUI: 120 units high.
class NorvelBanner : public engine::Component
{
public:
    static constexpr int updateOrder = 1000; ///< whoever else hears of a key finds the picture still there

    enum class SEQ_TYPE
    {
        MORE_SCREEN,
        MAIN_MENU,
        BACKGROUND,
    };
    /// A place on the screen, in pixels of a tablet.
    struct Layout
    {
        float left;
        float top;
        float width;
        float height;
        engine::Vector2 screen;
    };

    engine::Handle<engine::Camera> NorvelCamera;
    engine::Handle<engine::SceneObject> NorvelFullScreenBanner; ///< each of its children is one picture, but for the two below
    engine::Handle<engine::SceneObject> NorvelSmallBanner;      ///< each of its children is one strip
    engine::Handle<engine::SceneObject> NorvelCloseButton;
    engine::Handle<engine::SceneObject> NorvelScreen; ///< behind the picture, where it has another shape than the window
    engine::Handle<engine::SceneObject> Lights;       ///< a black plane over the game, behind the adverts
    engine::Vector2 fullScreenSize{213.3f, 120};      ///< as it was made
    engine::Vector2 smallBannerSize{113.75f, 14.06f};

    engine::Event<> EndOfFullscreenAdEvent; ///< the player has closed it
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
    // The game grows dim, and bright again.
    void LightsOff() { StartRoutine(ChangeCameraAlpha(0.4f), "ChangeCameraAlpha"); }
    void LightsOn() { StartRoutine(ChangeCameraAlpha(0), "ChangeCameraAlpha"); }

    /// What the test panel plays: a digit for each occasion, "122333444455555". A kind that has begun goes on at its place.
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
    engine::Handle<engine::SceneObject> pressed; ///< what a press began on
    int fullscreenCounter = 0;
    int bannerCounter = 0;
    std::string sequence;
    std::array<std::size_t, 3> positions{};
};
