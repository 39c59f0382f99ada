#pragma once

#include "engine/object/Component.h"

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
/// Shows points instead of times on the end screen of missions whose stars depend on points: those of the run, those needed for three
/// stars, and the player's best.
class ResultByPoints : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> byTime, byPoints; ///< one of them is shown
    engine::Handle<engine::TextSprite> points;            ///< may be missing
    engine::Handle<engine::TextSprite> target, best;

    static void Describe(engine::Fields<ResultByPoints>& fields);

protected:
    void OnCreate() override;

private:
    void Show();
};
}
