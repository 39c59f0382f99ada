#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Switch that makes an aircraft's nose rise when the stick goes up. Remembers the choice.
class InvertJoystickButton : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> visON;
    engine::Handle<engine::SceneObject> visOFF;

    static void Describe(engine::Fields<InvertJoystickButton>& fields);

    void Check(); ///< shows the remembered choice
    void SetOn() { Set(true); }
    void SetOff() { Set(false); }

protected:
    void OnStart() override;

private:
    void Set(bool on);

    bool isON = false;
};
}
