#pragma once

#include "MessageLabel.h"

#include <optional>

namespace Trevalo
{
/// Shows short texts in the middle of the HUD, one at a place, on a few labels that take turns.
class MessageDisplayManager : public engine::Component
{
public:
    /// What a message says about itself; the rest are the defaults.
    struct Options
    {
        MessageStyle style = MessageStyle::Default;
        std::optional<engine::Vector3> position = {}; ///< in the HUD's world
        std::optional<float> animationTime = {};      ///< real seconds to pop up, and to vanish
        std::optional<float> duration = {};           ///< real seconds in between
    };

    engine::Handle<MessageLabel> label; ///< the model of all labels
    int messageElementPool = 10;
    float displayMessageDurationDefault = 0.5f;
    float messageTextAnimationTimeDefault = 0.25f;

    static engine::Handle<MessageDisplayManager> Instance();
    static void Describe(engine::Fields<MessageDisplayManager>& fields);

    /// The middle of the screen.
    const engine::Vector3& DefaultPosition() const { return defaultPosition; }

    /// Gives a number to stop it by; −1 when the place shows another one.
    int DisplayMessage(const std::string& text, const Options& options);
    int DisplayMessage(const std::string& text) { return DisplayMessage(text, Options()); }
    void StopMessageDisplay(int messageId);
    void StopAll();
    /// A message, or a panel for which they leave room, lies over it.
    bool Covers(const engine::Bounds& place) const;

protected:
    void OnStart() override;

private:
    void Init();

    std::vector<engine::Handle<MessageLabel>> labels;
    std::vector<std::shared_ptr<Message>> messages; ///< on the screen
    engine::Vector3 defaultPosition;
    std::size_t labelIndex = 0; ///< the next one's
};
}
