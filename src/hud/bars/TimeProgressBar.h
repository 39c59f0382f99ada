#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Bar of the time left. It stays full until only `BestTime` is left, and is hidden in missions without a time limit.
class TimeProgressBar : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> bar; ///< scales from its left end

    static engine::Handle<TimeProgressBar> Instance();
    static void Describe(engine::Fields<TimeProgressBar>& fields);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void Reset();
};
}
