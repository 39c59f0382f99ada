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
        Alternative, ///< another picture of an icon
        Banner,
    };
    Kind kind = Kind::Icon;
    std::string appId;
    std::string picture;      ///< of a banner: for wide screens
    std::string largePicture; ///< for large screens; of a banner: for all others
    int version = 0;          ///< of the picture
    int priority = 0;
    std::optional<std::string> title; ///< without title and text the game isn't in the window of all games
    std::optional<std::string> text;
    float rating = 0;
};

/// Lines whose fields each end with a comma; commas within double quotes belong to the field. What is too short is left out.
std::vector<IconRow> ParseIconList(const std::string& list);
