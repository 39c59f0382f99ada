#pragma once

#include "engine/object/Component.h"
#include "publisher/crosspromo/games/HXCrossPromoCampaign.h"

#include <memory>

namespace engine
{
class Texture;
}
class HXCameraUse;
class HXOverlayPicture;

/// A creative with its picture, on screen or about to be shown.
struct HXShownCreative
{
    std::string location; ///< name of the campaign
    HXCrossPromoCampaign::App app;
    HXCrossPromoCreative creative;
    std::shared_ptr<engine::Texture> texture;
};

/// In seconds. An earlier tap on a new picture was meant for what was there before.
constexpr float shortestLook = 1.2f;

/// Shows one creative at a time, over everything else: a full-screen picture, a box over the dimmed game, a banner at the lower edge, or a
/// picture beside the game. A tap opens the promoted game's page.
class HXCrossPromoObject : public engine::Component
{
public:
    using Shown = const HXShownCreative&;

    engine::Event<Shown> ClickEvent; ///< banners and pictures beside the game stay on screen
    engine::Event<Shown> CloseEvent;
    engine::Event<Shown> HideEvent;

    /// False while another creative is on screen, and for a picture of the wrong orientation. `reload` replaces the current banner.
    bool Show(const HXShownCreative& creative, bool reload = false);
    /// Hides the current creative if it has this type.
    void Hide(HXCrossPromoCreativeType type);
    /// Acts as if the player had closed the creative. A banner stays.
    void RegisterRedCrossClick();
    bool IsDisplayed() const { return bool(camera); }
    bool IsDisplayed(HXCrossPromoCreativeType type) const { return IsDisplayed() && shown.creative.Type == type; }

    // Its parts
    engine::Handle<HXOverlayPicture> getItCollider; ///< the picture itself
    engine::Handle<HXOverlayPicture> closeCollider;
    engine::Handle<HXOverlayPicture> dimnessCollider;
    static void Describe(engine::Fields<HXCrossPromoObject>& fields);
    /// Called once all parts are set.
    void Initialize();

    /// Replaces the packed picture of the cross.
    void SetClosePicture(std::shared_ptr<engine::Texture> picture);

protected:
    void OnUpdate() override;

private:
    bool IsCloseable() const { return IsDisplayed() && shown.creative.Type != HXCrossPromoCreativeType::banner; }
    void LayOut();
    void SetDimness();
    void RegisterCrossPromoClick();
    /// Hides the creative, then raises the event.
    void End(const engine::Event<Shown>& outcome);
    void DisplayStoreOrLink() const;

    HXShownCreative shown; ///< keeps the last creative after it was hidden
    std::unique_ptr<HXCameraUse> camera;
    float begin = 0; ///< real time at which the creative appeared
};
