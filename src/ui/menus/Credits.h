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

    /// Of a line whose edges lie that far above the area's lower end, in an area of that height.
    static float AlphaAt(float lowerEdge, float upperEdge, float height, float band);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void HandleMenuClosed(MenuWindow& menu);
    void ResetPosition();
    void UpdateCreditsColor();

    std::vector<engine::Handle<engine::TextSprite>> lines; ///< from the top down
    std::set<MenuWindow*> closing;                         ///< since the roll began; others leave it alone
    bool isPlaying = false;
};
}
