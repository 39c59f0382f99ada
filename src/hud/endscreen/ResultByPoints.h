#pragma once

#include "engine/object/Component.h"

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
/// Where points decide the stars, and not the time, the end screen shows them in its place: how many there are, how many three
/// stars take, and the most so far.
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
