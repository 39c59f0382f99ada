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

/// A creative with its picture, on its way to the screen or there.
struct HXShownCreative
{
    std::string location; ///< the campaign's
    HXCrossPromoCampaign::App app;
    HXCrossPromoCreative creative;
    std::shared_ptr<engine::Texture> texture;
};

/// Seconds: who taps a picture sooner after it has come meant what lay there before.
constexpr float shortestLook = 1.2f;

/// Shows one creative at a time before everything else: a full picture, a box over the dimmed game, a strip at the lower edge, or a
/// picture beside the game. A tap opens the game's page.
class HXCrossPromoObject : public engine::Component
{
public:
    using Shown = const HXShownCreative&;

    engine::Event<Shown> ClickEvent; ///< a strip and a picture beside the game stay all the same
    engine::Event<Shown> CloseEvent;
    engine::Event<Shown> HideEvent;

    /// False while another one is there, and for a picture that lies on its side. `reload`: a strip takes the place of the last.
    bool Show(const HXShownCreative& creative, bool reload = false);
    /// Takes away what is of this kind.
    void Hide(HXCrossPromoCreativeType type);
    /// As if the player had closed it. A strip stays.
    void RegisterRedCrossClick();
    bool IsDisplayed() const { return bool(camera); }
    bool IsDisplayed(HXCrossPromoCreativeType type) const { return IsDisplayed() && shown.creative.Type == type; }

    // Its parts
    engine::Handle<HXOverlayPicture> getItCollider; ///< the picture itself
    engine::Handle<HXOverlayPicture> closeCollider;
    engine::Handle<HXOverlayPicture> dimnessCollider;
    static void Describe(engine::Fields<HXCrossPromoObject>& fields);
    /// Once they are all there.
    void Initialize();

    /// In place of the packed cross.
    void SetClosePicture(std::shared_ptr<engine::Texture> picture);

protected:
    void OnUpdate() override;

private:
    bool IsCloseable() const { return IsDisplayed() && shown.creative.Type != HXCrossPromoCreativeType::banner; }
    void LayOut();
    void SetDimness();
    void RegisterCrossPromoClick();
    /// Then it tells.
    void End(const engine::Event<Shown>& outcome);
    void DisplayStoreOrLink() const;

    HXShownCreative shown; ///< also the last one, afterwards
    std::unique_ptr<HXCameraUse> camera;
    float begin = 0; ///< of what is shown
};
