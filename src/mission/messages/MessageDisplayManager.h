#pragma once

#include "MessageLabel.h"

#include <optional>

namespace Trevalo
{
/// Shows short texts in the middle of the HUD, one per position, on a pool of labels.
class MessageDisplayManager : public engine::Component
{
public:
    /// Options of a message; those that are left out have their defaults.
    struct Options
    {
        MessageStyle style = MessageStyle::Default;
        std::optional<engine::Vector3> position = {}; ///< in the HUD's world space
        std::optional<float> animationTime = {};      ///< real seconds to pop up, and to vanish
        std::optional<float> duration = {};           ///< real seconds in between
    };

    engine::Handle<MessageLabel> label; ///< all labels are copies of it
    int messageElementPool = 10;
    float displayMessageDurationDefault = 0.5f;
    float messageTextAnimationTimeDefault = 0.25f;

    static engine::Handle<MessageDisplayManager> Instance();
    static void Describe(engine::Fields<MessageDisplayManager>& fields);

    /// The middle of the screen.
    const engine::Vector3& DefaultPosition() const { return defaultPosition; }

    /// Returns an id for StopMessageDisplay; −1 if another message is shown at this position.
    int DisplayMessage(const std::string& text, const Options& options);
    int DisplayMessage(const std::string& text) { return DisplayMessage(text, Options()); }
    void StopMessageDisplay(int messageId);
    void StopAll();
    /// Whether a message, or a panel that messages leave room for, covers this area.
    bool Covers(const engine::Bounds& place) const;

protected:
    void OnStart() override;

private:
    void Init();

    std::vector<engine::Handle<MessageLabel>> labels;
    std::vector<std::shared_ptr<Message>> messages; ///< on the screen
    engine::Vector3 defaultPosition;
    std::size_t labelIndex = 0; ///< of the next label to use
};
}
