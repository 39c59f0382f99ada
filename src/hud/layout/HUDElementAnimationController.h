#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class GUIMember;
class StageObjectAnimation;

/// Takes an element of the HUD out of view while a story is told and when the mission ends.
class HUDElementAnimationController : public engine::Component
{
public:
    engine::Handle<StageObjectAnimation> stageObjectAnimation; ///< from in view to out of view; none: the one on its object
    bool placeOnScreenAtEndGame = true;
    std::vector<engine::Handle<GUIMember>> guiMembers; ///< to be initialised

    static void Describe(engine::Fields<HUDElementAnimationController>& fields);

protected:
    void OnStart() override;
    void OnDisable() override;

private:
    void PutBack();
    void Hide();
    void Show();

    bool isInView = false; ///< or comes there, after a story
    bool givesUp = false;  ///< the mission ends in a rewind, where the HUD has faded
};
}
