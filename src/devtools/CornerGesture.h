#pragma once

#include "engine/math/Vector2.h"

#include <string>
#include <string_view>
#include <vector>

namespace TXSDK::Testing
{
enum class ScreenCorner
{
    TopLeft,
    BottomLeft,
    TopRight,
    BottomRight,
    None,
};

/// One stroke through the corners of the screen in a certain order, which nobody draws by chance.
class CornerGesture
{
public:
    /// "TL;BL;TR;BR;": the corners by top or bottom, left or right. None that can be drawn when it is no such text.
    void SetSequence(std::string_view sequence);

    /// A new stroke begins.
    void Reset();
    /// The stroke goes on at a place that counts from 0 to 1, from the lower left. True where it completes the order.
    bool Track(engine::Vector2 share, float cornerSize);

    static ScreenCorner GetCorner(engine::Vector2 share, float cornerSize);

private:
    std::vector<std::string> wanted;
    std::vector<std::string> drawn; ///< the last ones, as many as are wanted
    ScreenCorner lastCorner = ScreenCorner::None;
};
}
