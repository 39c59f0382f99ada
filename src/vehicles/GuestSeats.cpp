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
constexpr float step = 0.2f;  ///< metres that they rise below a door's top or on being lifted
constexpr float hurry = 5;    ///< m/s
constexpr float limp = 2.5f;  ///< m/s of who will lie on the stretcher
constexpr float lifted = 1;   ///< metres from the middle of a quad that they climb up from
constexpr float aside = 1.8f; ///< metres from the middle of a vehicle that they run round

/// Each step of a mission has a boat of its own.
struct BetweenSteps
{
    std::vector<std::string> aboard;
    std::shared_ptr<Levels::LevelSettings> mission;
};

/// "isRunning", "isLeaping", "isAboard" or "isLying"; without one he waits.
void Pose(SceneObject& person, std::string_view wanted = {})
{
    if (const Handle<Animator> animator = person.Get<Animator>())
        for (const char* pose : {"isRunning", "isLeaping", "isAboard", "isLying"})
            animator->SetBool(pose, pose == wanted);
}

/// Without a movement between; also while time stands still.
void Play(SceneObject& person, std::string_view state)
{
    if (const Handle<Animator> animator = person.Get<Animator>())
        animator->Play(state);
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

void GuestSeats::Take(SceneObject& person)
{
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
        Sit(person);
        return Play(person, IsOnStretcher(person) ? "Lying" : "Sitting");
    }
    climbers.push_back({&person, WayIn(person)});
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

void GuestSeats::Sit(SceneObject& person) const { Pose(person, IsOnStretcher(person) ? "isLying" : "isAboard"); }

void GuestSeats::LetOff(SceneObject& person, SceneObject& parent, const Vector3& place)
{
    person.SetActive(true);
    person.SetParent(&parent);
    person.SetLocalPosition(place);
    person.SetLocalRotation({});
    Pose(person);
    Play(person, "Waiting");
}

void GuestSeats::OnUpdate()
{
    const Handle<GameManager> game = GameManager::Instance();
    const bool isOver = game && game->GameState() >= GameState::EndGameAnimation; // time stands still then, but nobody hangs in the air
    const float delta = isOver ? GameTime().RealDelta() : GameTime().Delta();
    std::erase_if(climbers, [&](Climber& climber) {
        if (!climber.person || climber.person->Parent()->Parent() != &Object()) // time was turned back
            return true;
        climber.time += delta;
        return !Runs(climber) && LeapsIn(climber);
    });
}

/// To the next place on his way, until he is at the last one.
bool GuestSeats::Runs(Climber& climber) const
{
    std::vector<Vector3>& way = climber.way;
    while (way.size() > 1)
    {
        const float takes = Distance(way[0], way[1]) / (IsOnStretcher(*climber.person) ? limp : hurry);
        if (climber.time < takes)
        {
            climber.person->SetLocalPosition(Lerp(way[0], way[1], climber.time / takes));
            climber.person->SetLocalRotation(Quaternion::Look(way[1] - way[0]));
            Pose(*climber.person, "isRunning");
            return true;
        }
        climber.time -= takes;
        way.erase(way.begin());
    }
    return false;
}

/// True once he sits. Onto the stretcher he is lifted.
bool GuestSeats::LeapsIn(const Climber& climber) const
{
    const float part = Clamp01(climber.time / Leap::seconds);
    const bool isLifted = IsOnStretcher(*climber.person);
    Leap leap{climber.way.front()};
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
        Pose(*climber.person, "isLeaping");
    else
        Sit(*climber.person);
    return part == 1;
}
}
