#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// The switch for who wants an aircraft's nose to rise when the stick goes up. Remembers the choice.
class InvertJoystickButton : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> visON;
    engine::Handle<engine::SceneObject> visOFF;

    static void Describe(engine::Fields<InvertJoystickButton>& fields);

    void Check(); ///< shows what is remembered
    void SetOn() { Set(true); }
    void SetOff() { Set(false); }

protected:
    void OnStart() override;

private:
    void Set(bool on);

    bool isON = false;
};
}
