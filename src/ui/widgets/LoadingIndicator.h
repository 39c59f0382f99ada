#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class StageObjectAnimation;
}

namespace Trevalo::UI
{
/// Shows that something is being loaded while the game goes on.
class LoadingIndicator : public engine::Component
{
public:
    engine::Handle<StageObjectAnimation> visibilityAnimation;              ///< from hidden to shown
    std::vector<engine::Handle<StageObjectAnimation>> indicatorAnimations; ///< run while it is shown
    std::vector<engine::Handle<engine::SceneObject>> graphicsObjects;

    static void Describe(engine::Fields<LoadingIndicator>& fields);

    // These do nothing if the scene has no indicator.
    static void ShowActivityView();
    static void HideActivityView();

protected:
    void OnStart() override;

private:
    static engine::Handle<LoadingIndicator> Instance();
    void Show();
    void Hide();
    void HandleHidden();
    float TurnBack();
    void SetGraphics(bool isShown);

    engine::Subscription hidden;
    bool isVisible = false;
};
}
