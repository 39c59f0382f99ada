#pragma once

#include "engine/sprite/TextSprite.h"
#include "run/MissionRun.h"
#include "ui/TestGui.h"
#include "ui/widgets/Label.h"

namespace Trevalo
{
/// A GUI beside a game whose events and clock the test controls.
class TestHud : public TestGui
{
public:
    TestHud() { game->SetEnabled(false); }

    template <class T>
    engine::Handle<T> Text()
    {
        const engine::Handle<engine::SceneObject> object = NewObject();
        object->Add<engine::TextSprite>();
        object->Add<Label>();
        return object->Add<T>();
    }

    engine::Handle<GameManager> game = New<MissionRun>("game");
};
}
