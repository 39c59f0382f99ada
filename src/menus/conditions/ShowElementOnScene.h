#pragma once

#include "engine/object/Component.h"

#include <string>

namespace Trevalo
{
/// Shows its object only in certain scenes.
class ShowElementOnScene : public engine::Component
{
public:
    std::string sceneName;     ///< a part of it is enough
    bool stateOnScene = false; ///< false: everywhere else

    static void Describe(engine::Fields<ShowElementOnScene>& fields);

protected:
    void OnStart() override;

private:
    void SetState();
};
}
