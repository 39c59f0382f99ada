/*
 * Seats people on a boat, moves them there in a leap, and carries them over to the boat of the
 * mission's next step. The hierarchy is the record of who sits where: a person is the child of a
 * seat, and a seat without children is free. Take assigns the seat at once, and OnUpdate then only
 * moves the person towards it. Between steps, the names of those aboard wait in the world's
 * BetweenSteps, which outlasts this object.
 */
#include "GuestSeats.h"

#include "engine/animation/Animator.h"
#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "engine/scene/Template.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<GuestSeats> registered;
constexpr float climbing = 0.9f; ///< seconds
constexpr float leap = 1.4f;     ///< metres that they rise above the straight way
constexpr float landing = 0.75f; ///< of the way; then they turn to their seat

/// Each step of a mission has a boat of its own.
struct BetweenSteps
{
    std::vector<std::string> aboard;
    std::shared_ptr<Levels::LevelSettings> mission;
};

void Pose(SceneObject& person, bool isAboard, bool isLeaping = false)
{
    if (const Handle<Animator> animator = person.Get<Animator>())
    {
        animator->SetBool("isAboard", isAboard);
        animator->SetBool("isLeaping", isLeaping);
    }
}

/// Without a movement between; also while time stands still.
void PoseAtOnce(SceneObject& person, bool isAboard)
{
    Pose(person, isAboard);
    // Pose has only set the conditions; Play jumps to the matching state without waiting for a
    // transition.
    if (const Handle<Animator> animator = person.Get<Animator>())
        animator->Play(isAboard ? "Sitting" : "Waiting");
}
}

Handle<SceneObject> GuestSeats::NewPerson(const std::string& kind, SceneObject& parent)
{
    // The name has to stay the kind, because OnStart makes the person anew from it in the next
    // step.
    return Template::Copy("templates/in_need/" + kind, {.parent = &parent, .name = kind});
}

void GuestSeats::OnStart()
{
    const Handle<GameManager> game = GameManager::Instance();
    if (!game)
        return;
    // Taken out and emptied in one go, so nobody boards twice. People from a different mission are
    // dropped here.
    const BetweenSteps left = std::exchange(World::Current().Get<BetweenSteps>(), {});
    if (left.mission && left.mission == game->MainLevelSetting)
        for (const std::string& kind : left.aboard)
            if (SceneObject* seat = FreeSeat())
                if (const Handle<SceneObject> person = NewPerson(kind, *seat))
                    Pose(*person, true);
    On(game->LevelPreload, [this] {
        BetweenSteps& between = World::Current().Get<BetweenSteps>();
        // Replaces the earlier list, so a repeated preload doesn't note anybody twice.
        between = {{}, GameManager::Instance()->MainLevelSetting};
        // Those who are still climbing count too, since Take has already made them children of
        // their seats.
        for (const Handle<SceneObject>& seat : Object().Children())
            if (seat->ChildCount() > 0)
                between.aboard.push_back(seat->Child(0).Name());
    });
}

SceneObject* GuestSeats::FreeSeat() const
{
    const std::vector<Handle<SceneObject>> seats = Object().Children();
    const auto free = std::ranges::find(seats, 0, &SceneObject::ChildCount);
    return free == seats.end() ? nullptr : &**free;
}

void GuestSeats::Take(SceneObject& person)
{
    // Already in one of these seats: taking the same person again changes nothing.
    if (person.Parent() && person.Parent()->Parent() == &Object())
        return;
    SceneObject* seat = FreeSeat();
    person.SetActive(seat != nullptr); // below deck
    if (!seat)
        return;
    std::erase_if(climbers, [&](const Climber& climber) { return climber.person == &person; }); // before time was turned back
    person.SetParent(seat);
    if (GameStateRecorder::IsTurningBack()) // to after he had climbed in
    {
        person.SetLocalPosition({});
        person.SetLocalRotation({});
        return PoseAtOnce(person, true);
    }
    Pose(person, false, true);
    // The position is read after SetParent, so the leap runs in the seat's space and ends there
    // even if the boat moves on.
    climbers.push_back({&person, person.LocalPosition()});
}

void GuestSeats::LetOff(SceneObject& person, SceneObject& parent, const Vector3& place)
{
    // Take may have hidden the person for want of a seat.
    person.SetActive(true);
    person.SetParent(&parent);
    person.SetLocalPosition(place);
    person.SetLocalRotation({});
    PoseAtOnce(person, false);
}

void GuestSeats::OnUpdate()
{
    const Handle<GameManager> game = GameManager::Instance();
    const bool isOver = game && game->GameState() >= GameState::EndGameAnimation; // time stands still then, but nobody hangs in the air
    const float delta = isOver ? GameTime().RealDelta() : GameTime().Delta();
    std::erase_if(climbers, [this, delta](Climber& climber) {
        // Also drops those whom LetOff has moved elsewhere in mid-leap, who would otherwise be
        // pulled away from their new place.
        if (!climber.person || climber.person->Parent()->Parent() != &Object()) // time was turned back
            return true;
        climber.time += delta;
        const float part = Clamp01(climber.time / climbing);
        // A straight way plus a parabola that is 0 at both ends and highest in the middle: at part
        // 0.5, 4 * 0.5 * 0.5 = 1, so 1.4 m after 0.45 s.
        climber.person->SetLocalPosition(Lerp(climber.from, Vector3{}, part) + Vector3::Up() * (leap * 4 * part * (1 - part)));
        // The seat is the origin of this space, so the reversed start position points towards it;
        // without y the person stays upright.
        const Quaternion ahead = Quaternion::Look(Vector3{-climber.from.x, 0, -climber.from.z});
        // Looks ahead up to part 0.75, then turns: at 0.9, (0.9 - 0.75) / 0.25 = 0.6 of the turn
        // is done.
        climber.person->SetLocalRotation(Slerp(ahead, Quaternion{}, Clamp01((part - landing) / (1 - landing))));
        if (part == 1) // not before: nobody sits in the air
            Pose(*climber.person, true);
        return part == 1;
    });
}
}
