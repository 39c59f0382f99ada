#pragma once

#include "engine/math/Vector2.h"
#include "engine/object/Component.h"

#include <set>

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
class MenuWindow;

/// Rolls texts upwards through an area around its object, while the window "Credits" is open. They fade in at its lower end and
/// out at the upper one.
class Credits : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> parent; ///< of all lines; it is what moves
    float hidingDistance = 0;                   ///< over which lines fade, at either end
    engine::Vector2 visibleArea;
    float creditsSpeed = 10; ///< world units a second

    static void Describe(engine::Fields<Credits>& fields);

    void StartCredits();
    void StopCredits() { isPlaying = false; }
    bool IsPlaying() const { return isPlaying; }

    /// Alpha of a line whose edges lie this far above the lower end of an area of this height.
    static float AlphaAt(float lowerEdge, float upperEdge, float height, float band);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void HandleMenuClosed(MenuWindow& menu);
    void ResetPosition();
    void UpdateCreditsColor();

    std::vector<engine::Handle<engine::TextSprite>> lines; ///< from the top down
    std::set<MenuWindow*> closing;                         ///< windows that have begun to close since the roll started; only these stop it
    bool isPlaying = false;
};
}
