#pragma once

#include <string>

/// An entry of an ad sequence.
struct Ad
{
    std::string Name; ///< the provider's tag
    std::string Variant;
    int shows = 0;
};
