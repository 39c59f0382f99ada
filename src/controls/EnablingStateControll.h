#pragma once

#include "ui/widgets/StateControll.h"

namespace Trevalo
{
/// A lever that shows one object for each of its states.
class EnablingStateControll : public StateControll
{
public:
    std::vector<engine::Handle<engine::SceneObject>> states;

    static void Describe(engine::Fields<EnablingStateControll>& fields);

    void HideStates();

protected:
    void OnStateChange() override;
};
}
