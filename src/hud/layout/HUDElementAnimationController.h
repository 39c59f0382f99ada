#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class GUIMember;
class StageObjectAnimation;

/// Moves an element of the HUD out of view during story dialogue and when the mission ends.
class HUDElementAnimationController : public engine::Component
{
public:
    engine::Handle<StageObjectAnimation> stageObjectAnimation; ///< from in view to out of view; defaults to the one on its object
    bool placeOnScreenAtEndGame = true;
    std::vector<engine::Handle<GUIMember>> guiMembers; ///< initialised in OnStart

    static void Describe(engine::Fields<HUDElementAnimationController>& fields);

protected:
    void OnStart() override;
    void OnDisable() override;

private:
    void PutBack();
    void Hide();
    void Show();

    bool isInView = false; ///< or is coming back after a dialogue
    bool givesUp = false;  ///< the mission ends during a rewind, when the HUD is already faded out
};
}
