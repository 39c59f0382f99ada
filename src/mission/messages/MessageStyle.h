#pragma once

#include "engine/math/Color.h"

namespace Trevalo
{
enum class MessageIcon
{
    None = -1,
    Warning = 0,
    Star = 1,
    Mission = 2,
};

/// How a message of the HUD looks.
struct MessageStyle
{
    engine::Color color;
    bool outline = true;
    MessageIcon icon = MessageIcon::None;
    bool isCountdown = false; ///< large digits over the road; other messages are on a plate

    static const MessageStyle Default;
    static const MessageStyle Warning;
    static const MessageStyle Emergency;
};

inline const MessageStyle MessageStyle::Default{};
inline const MessageStyle MessageStyle::Warning{{1, 235 / 255.0f, 4 / 255.0f, 1}, true, MessageIcon::Warning};
inline const MessageStyle MessageStyle::Emergency{{1, 235 / 255.0f, 4 / 255.0f, 1}, true, MessageIcon::None};
}
