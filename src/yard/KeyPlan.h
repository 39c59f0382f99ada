#pragma once

#include "engine/input/Key.h"
#include "engine/object/Component.h"

namespace Yard
{
/// Presses keys by plan, for pictures of a drive: `./play SCENE --frames 300 --picture drive.png`.
class KeyPlan : public engine::Component
{
public:
    struct Press
    {
        engine::Key key = engine::Key::None;
        float from = 0; ///< seconds since the start
        float to = 0;

        static void Describe(engine::Fields<Press>& fields);
    };
    std::vector<Press> presses;

    static void Describe(engine::Fields<KeyPlan>& fields);

protected:
    void OnUpdate() override;
};
}
