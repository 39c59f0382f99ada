#pragma once

#include "engine/object/Component.h"
#include "mission/GameTypes.h"

#include <string>

namespace Trevalo
{
/// Makes its label show the name of the chosen game mode.
class SetGameModeName : public engine::Component
{
public:
    struct GameModeDisplay
    {
        GameMode gameMode = GameMode::None;
        std::string displayName;

        static void Describe(engine::Fields<GameModeDisplay>& fields);
    };
    std::vector<GameModeDisplay> displayNames; ///< modes not listed show their identifier

    static void Describe(engine::Fields<SetGameModeName>& fields);

protected:
    void OnStart() override;

private:
    void Show(GameMode mode);
};
}
