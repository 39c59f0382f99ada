#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class SwitchButton;

/// Lets only one of several switches be on.
class SwitchButtonGroup : public engine::Component
{
public:
    std::vector<engine::Handle<SwitchButton>> buttons; ///< empty: all below its object
    bool allowButtonDisabling = false;

    static void Describe(engine::Fields<SwitchButtonGroup>& fields);

protected:
    void OnCreate() override;

private:
    void HandleInit(SwitchButton& button);
    void HandleStateChange(bool state, SwitchButton& button);

    engine::Handle<SwitchButton> currentButton;
};
}
