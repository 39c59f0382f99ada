#include "GuestSeats.h"

#include "Leap.h"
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
constexpr float step = 0.2f;  ///< metres that a person rises when getting in by a door or being lifted
constexpr float hurry = 5;    ///< m/s
constexpr float limp = 2.5f;  ///< m/s of a patient on the way to the stretcher
constexpr float lifted = 1;   ///< metres from the middle of a quad to where a patient is lifted from
constexpr float aside = 1.8f; ///< metres from the middle of a vehicle at which people run round it

/// Hands the passengers on to the mission's next step, which has a boat of its own.
struct BetweenSteps
{
    std::vector<std::string> aboard;
    std::shared_ptr<Levels::LevelSettings> mission;
};

/// States of a person's animator, and the parameter that leads to each. Without any, the person waits.
constexpr std::pair<std::string_view, std::string_view> poses[] = {
    {"Running", "isRunning"}, {"Leaping", "isLeaping"}, {"Sitting", "isAboard"}, {"Lying", "isLying"}};

/// `atOnce` skips the transition, which would need time to pass.
void Pose(SceneObject& person, std::string_view wanted, bool atOnce = GameStateRecorder::IsTurningBack())
{
    const Handle<Animator> animator = person.Get<Animator>();
    if (!animator)
        return;
    for (const auto& [state, parameter] : poses)
        animator->SetBool(parameter, state == wanted);
    if (atOnce)
        animator->Play(wanted);
}
}

void GuestSeats::Describe(Fields<GuestSeats>& fields) { fields.Add<&GuestSeats::door, &GuestSeats::stretcher>(); }

Handle<SceneObject> GuestSeats::NewPerson(const std::string& kind, SceneObject& parent)
{
    return Template::Copy("templates/in_need/" + kind, {.parent = &parent, .name = kind});
}

void GuestSeats::OnStart()
{
    const Handle<GameManager> game = GameManager::Instance();
    if (!game)
        return;
    const BetweenSteps left = std::exchange(World::Current().Get<BetweenSteps>(), {});
    if (left.mission && left.mission == game->MainLevelSetting)
        for (const std::string& kind : left.aboard)
            if (SceneObject* seat = FreeSeat())
                if (const Handle<SceneObject> person = NewPerson(kind, *seat))
                    Sit(*person);
    On(game->LevelPreload, [this] {
        BetweenSteps& between = World::Current().Get<BetweenSteps>();
        between = {{}, GameManager::Instance()->MainLevelSetting};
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

bool GuestSeats::IsAboard(const SceneObject& person) const { return person.Parent() && person.Parent()->Parent() == &Object(); }

void GuestSeats::Take(SceneObject& person)
{
    if (IsAboard(person))
        return;
    SceneObject* seat = FreeSeat();
    person.SetActive(seat != nullptr); // hidden below deck if all seats are taken
    if (!seat)
        return;
    person.SetParent(seat);
    const float now = GameManager::Instance()->ElapsedTime;
    const auto before = std::ranges::find_if(climbers, [&](const Climber& climber) { return climber.person == &person; });
    if (before == climbers.end())
        climbers.push_back({&person, WayIn(person), now});
    else if (GameStateRecorder::IsTurningBack()) // rewound to after the person set off
    {
        before->isThere = false;
        Advance(*before, now - before->setOff);
    }
    else
        *before = {&person, WayIn(person), now};
}

std::vector<Vector3> GuestSeats::WayIn(const SceneObject& person) const
{
    std::vector<Vector3> way{person.LocalPosition()};
    if (door)
    {
        const float side = Object().PointToLocal(person.Position()).x < 0 ? -aside : aside;
        const Vector3 behind = Object().PointToLocal(door->Position());
        for (const Vector3& place : {Vector3{side, behind.y, behind.z}, behind})
            way.push_back(person.Parent()->PointToLocal(Object().PointToWorld(place)));
    }
    else if (stretcher)
    {
        const float side = Object().PointToLocal(person.Position()).x < 0 ? -lifted : lifted;
        way.push_back(person.Parent()->PointToLocal(Object().PointToWorld({side, 0, person.Parent()->LocalPosition().z})));
    }
    return way;
}

bool GuestSeats::IsOnStretcher(const SceneObject& person) const { return stretcher && person.Parent() == stretcher; }

void GuestSeats::Sit(SceneObject& person) const { Pose(person, IsOnStretcher(person) ? "Lying" : "Sitting"); }

void GuestSeats::LetOff(SceneObject& person, SceneObject& parent, const Vector3& place)
{
    person.SetActive(true);
    person.SetParent(&parent);
    person.SetLocalPosition(place);
    person.SetLocalRotation({});
    Pose(person, "Waiting", true);
}

bool GuestSeats::AreClimbingIn() const
{
    return std::ranges::any_of(climbers, [this](const Climber& each) { return each.person && IsAboard(*each.person) && !each.isThere; });
}

void GuestSeats::OnUpdate()
{
    const Handle<GameManager> game = GameManager::Instance();
    const bool isOver = game && game->IsDecided(); // game time stands still, but nobody may hang in mid-air
    for (Climber& climber : climbers)
        if (climber.person && IsAboard(*climber.person))
            Advance(climber, isOver ? climber.time + GameTime().RealDelta() : game->ElapsedTime - climber.setOff);
}

void GuestSeats::Advance(Climber& climber, float time) const
{
    const bool sits = climber.isThere && time >= climber.time;
    climber.time = time;
    climber.isThere = sits || Climbs(climber);
}

/// Moves the person along the path. Returns true once seated.
bool GuestSeats::Climbs(const Climber& climber) const
{
    const std::vector<Vector3>& way = climber.way;
    float time = climber.time;
    for (std::size_t next = 1; next < way.size(); ++next)
    {
        const Vector3 run = way[next] - way[next - 1];
        const float takes = Length(run) / (IsOnStretcher(*climber.person) ? limp : hurry);
        if (time < takes)
        {
            climber.person->SetLocalPosition(way[next - 1] + run * (time / takes));
            climber.person->SetLocalRotation(Quaternion::Look(run));
            Pose(*climber.person, "Running");
            return false;
        }
        time -= takes;
    }
    return LeapsIn(climber, Clamp01(time / Leap::seconds));
}

/// A patient is lifted onto the stretcher instead of leaping.
bool GuestSeats::LeapsIn(const Climber& climber, float part) const
{
    const bool isLifted = IsOnStretcher(*climber.person);
    Leap leap{climber.way.back()};
    if (door || isLifted)
    {
        leap.rise = step;
        leap.risePerMetre = 0; // there is a roof
    }
    if (isLifted)
        leap.turns = 0;
    climber.person->SetLocalPosition(leap.PlaceAt(part));
    climber.person->SetLocalRotation(leap.TurnAt(part));
    if (part < 1 && !isLifted) // nobody sits in the air
        Pose(*climber.person, "Leaping");
    else
        Sit(*climber.person);
    return part == 1;
}
}
