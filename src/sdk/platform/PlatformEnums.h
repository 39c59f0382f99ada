#pragma once

/// Where the player is, as the game reports it.
enum class HXGameState
{
    gameplay,
    main_menu,
    store,
};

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
