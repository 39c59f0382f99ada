#pragma once

#include "engine/math/Vector3.h"
#include "engine/object/Component.h"

namespace Trevalo
{
/// Slides its object between two places, accelerating until it arrives, even while the game is paused. Enabled only while it slides.
class GuiTranslateObject : public engine::Component
{
public:
    bool useLocalPos = false;
    float speed = 0.5f; ///< growth, per second, of the fraction of the remaining way that a frame covers
    engine::Vector3 hideOrDeltaPos;
    bool delta = false; ///< hideOrDeltaPos is an offset from the shown position
    bool hideAtAwake = false;
    bool showAnimAtAwake = false;
    bool disableObjectAfterHide = false;
    bool is3D = false; ///< false: keeps its z

    static void Describe(engine::Fields<GuiTranslateObject>& fields);

    void Show() { Slide(true); }
    void Hide() { Slide(false); }
    /// Moves the object along its own axes, and its two places as well.
    void TranslateObject(const engine::Vector3& del);
    void FixShowPos();

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    engine::Vector3 Place() const { return useLocalPos ? Object().LocalPosition() : Object().Position(); }
    void Put(const engine::Vector3& place) { useLocalPos ? Object().SetLocalPosition(place) : Object().SetPosition(place); }
    void Slide(bool towardsShow);

    engine::Vector3 showPos;
    engine::Vector3 hidePos;
    float start = 0; ///< real time
    bool show = true;
    bool awaked = false;
};
}
