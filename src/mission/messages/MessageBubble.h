#pragma once

#include "engine/math/Vector2.h"
#include "engine/object/Component.h"

namespace engine
{
class Frame;
class TextSprite;
}

namespace Trevalo
{
class StageObjectAnimation;

/// A speech bubble as large as its text. It slides in, sways while the player reads it, and slides out.
class MessageBubble : public engine::Component
{
public:
    engine::Handle<engine::Frame> border;
    engine::Handle<engine::TextSprite> font;
    engine::Handle<StageObjectAnimation> offscreenAnimation; ///< slides the bubble in and out
    engine::Handle<StageObjectAnimation> idleAnimation;
    engine::Vector2 margin; ///< around the text, in tenths of a unit like the border

    static void Describe(engine::Fields<MessageBubble>& fields);

    void DisplayMessage(const std::string& text, float duration);
    void HideMessage();
    void HideMessageImmediate();

private:
    engine::Routine Display(float duration);
};
}
