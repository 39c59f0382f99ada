#pragma once

#include "engine/object/EnumNames.h"

/// Where the player is, as the game reports it.
enum class HXGameState
{
    gameplay,
    main_menu,
    store,
};
void Describe(engine::Names<HXGameState>& names);

/// Parts of the SDK that the configuration switches on and off.
enum class HXFunctionality
{
    banners,
    interestitials,
    videos,
    more_games,
    offer_walls,
    interactive_icons,
    game_center,
    facebook,
    Count
};
