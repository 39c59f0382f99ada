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
    engine::Handle<engine::SceneObject> place;               ///< at whose height it stands
    engine::Handle<engine::SceneObject> placeInRewind;       ///< the same while time is turned back
    std::vector<engine::Handle<engine::SceneObject>> others; ///< panels that it leaves room for while they are there

    engine::Event<std::shared_ptr<Message>> AnimationFinished; ///< shown to the end, or stopped

    static void Describe(engine::Fields<MessageLabel>& fields);

    void ApplyStyle(const MessageStyle& style);
    void StartAnimation(float duration, float animationTime, std::shared_ptr<Message> shown);
    void StopAnimation();
    void HideAllIcons();
    std::vector<engine::Bounds> Panels() const; ///< the others that are seen now
    engine::Bounds Plate() const;               ///< its own; empty while there is no message on it

protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    engine::Routine Display(float duration, float animationTime);
    engine::Routine ScaleHeight(float from, float to, float time, Ease ease);
    /// What it stands beside.
    struct Surroundings
    {
        float row = 0;  ///< where it would stand without
        float half = 0; ///< of the width that it may take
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
    std::vector<engine::Handle<MessageLabel>> labels; ///< those for which it makes room
    Surroundings around;
    bool isVisible = false;
    bool isCountdown = false;
};
}
