#pragma once

#include <optional>
#include <string>
#include <vector>

/// A line of the list of the publisher's games.
struct IconRow
{
    enum class Kind
    {
        Icon,
        Alternative, ///< another picture for a game's icon
        Banner,
    };
    Kind kind = Kind::Icon;
    std::string appId;
    std::string picture;      ///< for banners: the one for landscape screens
    std::string largePicture; ///< the one for large screens; for banners: the one for portrait screens
    int version = 0;          ///< of the picture
    int priority = 0;
    std::optional<std::string> title; ///< without title and text the game isn't in the window of all games
    std::optional<std::string> text;
    float rating = 0;
};

/// Reads lines whose fields each end with a comma; commas within double quotes belong to the field. Lines that are too short are skipped.
std::vector<IconRow> ParseIconList(const std::string& list);
