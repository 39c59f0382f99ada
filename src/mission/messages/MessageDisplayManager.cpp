#include "MessageDisplayManager.h"

#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "ui/layout/PlacementManager.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<MessageDisplayManager> registered;
constexpr float countdownHeight = 10; ///< of the digits' centre, in HUD units: there no other message blocks them
}

Handle<MessageDisplayManager> MessageDisplayManager::Instance() { return World::Current().Find<MessageDisplayManager>(); }

void MessageDisplayManager::Describe(Fields<MessageDisplayManager>& fields)
{
    fields.Add<&MessageDisplayManager::label, &MessageDisplayManager::messageElementPool,
               &MessageDisplayManager::displayMessageDurationDefault, &MessageDisplayManager::messageTextAnimationTimeDefault>();
}

void MessageDisplayManager::OnStart()
{
    PlacementManager& placement = PlacementManager::Instance();
    NowOrOnce(bool(placement.Cam()), placement.CameraLoaded, [this] { Init(); });
}

void MessageDisplayManager::Init()
{
    const Vector3 camera = PlacementManager::Instance().Cam()->Position();
    defaultPosition = {camera.x, camera.y, Position().z};
    for (int i = 0; i < messageElementPool; ++i)
    {
        labels.push_back(label->Object().Copy({.parent = &Object(), .active = true})->Get<MessageLabel>());
        On(labels.back()->AnimationFinished, [this](const std::shared_ptr<Message>& message) { std::erase(messages, message); });
        labels.back()->HideAllIcons();
    }
    if (const Handle<GameManager> game = GameManager::Instance())
    {
        On(game->GameFinished, &MessageDisplayManager::StopAll);
        On(game->LevelLoaded, &MessageDisplayManager::StopAll);
    }
    if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        On(recorder->Resumed, &MessageDisplayManager::StopAll); // after a rewind, messages are out of date
}

int MessageDisplayManager::DisplayMessage(const std::string& text, const Options& options)
{
    if (labels.empty())
        return -1;
    auto message = std::make_shared<Message>();
    message->position = options.position.value_or(defaultPosition) + Vector3::Up() * (options.style.isCountdown ? countdownHeight : 0);
    message->text = text;
    const auto inTheWay = std::ranges::find_if(messages, [&](const auto& other) { return Near(other->position, message->position); });
    if (inTheWay != messages.end() && (*inTheWay)->priority >= message->priority)
        return -1;

    const auto isTaken = [this](const auto& other) { return other->index == int(labelIndex); };
    for (std::size_t i = 0; i < labels.size() && std::ranges::any_of(messages, isTaken); ++i) // a warning may occupy its label for long
        labelIndex = (labelIndex + 1) % labels.size();
    MessageLabel& shown = *labels[labelIndex];
    message->index = int(labelIndex);
    labelIndex = (labelIndex + 1) % labels.size();
    shown.StopAnimation();
    messages.push_back(message);
    shown.ApplyStyle(options.style);
    shown.StartAnimation(options.duration.value_or(displayMessageDurationDefault),
                         options.animationTime.value_or(messageTextAnimationTimeDefault), message);
    return message->index;
}

void MessageDisplayManager::StopMessageDisplay(int messageId)
{
    if (messageId >= 0 && messageId < int(labels.size()))
        labels[messageId]->StopAnimation();
}

void MessageDisplayManager::StopAll()
{
    for (const Handle<MessageLabel>& each : labels)
        each->StopAnimation();
}

bool MessageDisplayManager::Covers(const Bounds& place) const
{
    const auto covers = [&](const Bounds& panel) {
        const Vector3 way = panel.center - place.center, reach = panel.extents + place.extents;
        return panel.extents.y > 0 && std::abs(way.x) < reach.x && std::abs(way.y) < reach.y;
    };
    return !labels.empty() && (std::ranges::any_of(labels.front()->Panels(), covers) ||
                               std::ranges::any_of(labels, [&](const Handle<MessageLabel>& each) { return covers(each->Plate()); }));
}
}
