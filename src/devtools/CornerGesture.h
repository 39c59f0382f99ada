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
    /// "TL;BL;TR;BR;": the corners by top or bottom, left or right. With any other text the gesture is disabled.
    void SetSequence(std::string_view sequence);

    /// A new stroke begins.
    void Reset();
    /// Continues the stroke at a position from 0 to 1, counted from the lower left. True if that completes the sequence.
    bool Track(engine::Vector2 share, float cornerSize);

    static ScreenCorner GetCorner(engine::Vector2 share, float cornerSize);

private:
    std::vector<std::string> wanted;
    std::vector<std::string> drawn; ///< the last corners, at most as many as are wanted
    ScreenCorner lastCorner = ScreenCorner::None;
};
}
