#pragma once

#include "MessageStyle.h"
#include "engine/math/Bounds.h"
#include "engine/object/Component.h"
#include "ui/tweens/Ease.h"

#include <memory>

namespace engine
{
class Frame;
class Renderer;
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
    std::vector<engine::Handle<engine::SceneObject>> icons;  ///< by MessageIcon
    engine::Handle<engine::Frame> plate;                     ///< behind the text
    engine::Handle<engine::SceneObject> place;               ///< the label is placed at this object's height
    engine::Handle<engine::SceneObject> placeInRewind;       ///< the same during a rewind
    std::vector<engine::Handle<engine::SceneObject>> others; ///< panels that the label leaves room for while they are visible

    engine::Event<std::shared_ptr<Message>> AnimationFinished; ///< shown to the end, or stopped

    static void Describe(engine::Fields<MessageLabel>& fields);

    void ApplyStyle(const MessageStyle& style);
    void StartAnimation(float duration, float animationTime, std::shared_ptr<Message> shown);
    void StopAnimation();
    void HideAllIcons();
    std::vector<engine::Bounds> Panels() const; ///< bounds of the visible ones among `others`
    engine::Bounds Plate() const;               ///< bounds of the label's plate; empty while it shows no message

protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    engine::Routine Display(float duration, float animationTime);
    engine::Routine ScaleHeight(float from, float to, float time, Ease ease);
    /// What the label has to leave room for.
    struct Surroundings
    {
        float row = 0;  ///< height at which the label would be without panels in its way
        float half = 0; ///< half of the available width
        std::vector<engine::Bounds> panels;

        bool operator==(const Surroundings&) const = default;
    };

    void SetVisible(bool visible);
    void FindLabels();
    Surroundings LookAround() const;
    engine::Bounds FindRoom() const;
    void TakePlace();
    void SetIconPlacement(float middle) const;

    std::shared_ptr<Message> message;
    engine::Handle<engine::SceneObject> activeIcon;
    std::vector<engine::Handle<MessageLabel>> labels; ///< labels that this one makes room for
    Surroundings around;
    bool isVisible = false;
    bool isCountdown = false;
};
}
