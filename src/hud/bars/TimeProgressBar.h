#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// The time that is left, as a bar. Full until only the target time is left; not there when there is no limit.
class TimeProgressBar : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> bar; ///< its left end stays where it is

    static engine::Handle<TimeProgressBar> Instance();
    static void Describe(engine::Fields<TimeProgressBar>& fields);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void Reset();
};
}
