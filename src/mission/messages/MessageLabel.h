#pragma once

#include "MessageStyle.h"
#include "engine/object/Component.h"
#include "ui/tweens/Ease.h"

#include <memory>

namespace engine
{
class Frame;
}

namespace Trevalo
{

/// A text that is on the HUD, or was.
struct Message
{
    engine::Vector3 position;
    int priority = 1;
    std::string text;
    int index = 0; ///< of the label that shows it
};

/// Pops a text up, holds it and lets it vanish, all in real time.
class MessageLabel : public engine::Component
{
public:
    std::vector<engine::Handle<engine::SceneObject>> icons; ///< by MessageIcon
    engine::Handle<engine::Frame> plate;                    ///< behind the text

    engine::Event<std::shared_ptr<Message>> AnimationFinished; ///< shown to the end, or stopped

    static void Describe(engine::Fields<MessageLabel>& fields);

    void ApplyStyle(const MessageStyle& style);
    void StartAnimation(float duration, float animationTime, std::shared_ptr<Message> shown);
    void StopAnimation();
    void HideAllIcons();

protected:
    void OnCreate() override;

private:
    engine::Routine Display(float duration, float animationTime);
    engine::Routine ScaleHeight(float from, float to, float time, Ease ease);
    void SetVisible(bool visible);
    engine::Vector3 PlaceOf(const engine::Vector3& position) const;
    void SetIconPlacement();
    void SetPlateSize();

    std::shared_ptr<Message> message;
    engine::Handle<engine::SceneObject> activeIcon;
    bool isVisible = false;
    bool isCountdown = false;
};
}
