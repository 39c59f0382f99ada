#pragma once

#include "engine/math/Vector3.h"
#include "engine/object/Component.h"

namespace Trevalo
{
/// Slides its object between two places, faster and faster until it arrives, also while the game stands still. It is enabled only
/// while it slides.
class GuiTranslateObject : public engine::Component
{
public:
    bool useLocalPos = false;
    float speed = 0.5f; ///< by which the share of the way left that a frame covers grows in a second
    engine::Vector3 hideOrDeltaPos;
    bool delta = false; ///< that is an offset from where it stands
    bool hideAtAwake = false;
    bool showAnimAtAwake = false;
    bool disableObjectAfterHide = false;
    bool is3D = false; ///< else it keeps its z

    static void Describe(engine::Fields<GuiTranslateObject>& fields);

    void Show() { Slide(true); }
    void Hide() { Slide(false); }
    /// Moves it along its own axes, and both places with it.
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
