#include "engine/animation/Animator.h"
#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "mission/CrashHandling.h"
#include "mission/GameManager.h"
#include "mission/level/LevelElement.h"
#include "mission/recording/GameStateRecorder.h"
#include "vehicles/GuestSeats.h"
#include "vehicles/Leap.h"
#include "vehicles/PlayersVehicle.h"

#include <algorithm>
#include <cmath>

using namespace engine;

// People in a level: bystanders, and rescued people who come home. Only templates name these classes.
namespace Trevalo::Levels
{
namespace
{
enum class PersonMode
{
    T_Pose = 0,
    Sunbathing = 1,
    Sunbathing_Chair = 2,
    Sitting = 3,
    In_Water_Close = 4,
    In_Water_Far = 5,
    Yoga = 6,
    Emergency_Water = 7,
    Emergency_Land = 8,
};
void Describe(Names<PersonMode>& names)
{
    using enum PersonMode;
    names.Add<T_Pose, Sunbathing, Sunbathing_Chair, Sitting, In_Water_Close, In_Water_Far, Yoga, Emergency_Water, Emergency_Land>();
}

/// A person in one pose or activity, which has the same number in their animator. While crash protection is on, they leap out of the
/// vehicle's way, or they would block it like a wall.
class HumanAnimatorController : public LevelElement
{
public:
    PersonMode mode = PersonMode::T_Pose;

    static void Describe(Fields<HumanAnimatorController>& fields) { fields.Add<&HumanAnimatorController::mode>(); }

protected:
    void ExchangeParameters(ParameterExchange& exchange) override { exchange.Number("Mode", mode); }
    void OnStart() override
    {
        animator = FindBelow<Animator>();
        if (animator)
        {
            animator->SetInt("Mode", int(mode));
            animator->Play(NameOf(mode), std::abs(std::remainder(Position().x * 0.37f + Position().z * 0.61f, 1.0f)) * 2); // not in unison
        }
    }
    void OnUpdate() override
    {
        static constexpr int leaping = 9; // the animator's number for it
        static constexpr float speed = 3; // metres a second
        if (!animator || GameStateRecorder::IsTurningBack())
            return;
        const Handle<CrashHandling> crashes = CrashHandling::Instance();
        const bool swims = mode == PersonMode::In_Water_Close || mode == PersonMode::In_Water_Far || mode == PersonMode::Emergency_Water;
        const Vector3 way = crashes && crashes->CrashProtectionActive() && !swims ? WayOut() : Vector3();
        const bool leaps = SquaredLength(way) > 0;
        if (leaps)
            Object().SetPose(Position() + way * (speed * GameTime().Delta()), Quaternion::Look(way));
        if (std::exchange(isLeaping, leaps) != leaps)
            SetCollidersState(!leaps); // a person who leaps too late doesn't block the vehicle
        animator->SetInt("Mode", leaps ? leaping : int(mode));
    }

private:
    /// Direction to the free side if the player's vehicle is about to hit the person; otherwise zero.
    Vector3 WayOut() const
    {
        constexpr float room = 0.6f, foreseen = 0.8f, step = 0.5f; // metres, seconds, metres of difference in height
        const Handle<Vehicle> player = PlayersVehicle();
        if (!player)
            return {};
        const SceneObject& vehicle = player->Object();
        const Bounds& size = GameManager::Instance()->VehicleSize.totalBounds;
        const Vector3 place = vehicle.PointToLocal(Position());
        const float driven = vehicle.DirectionToLocal(player->Rigidbody()->Velocity()).z * foreseen;
        const float ahead = place.z - size.center.z, wide = size.extents.x + room, longer = size.extents.z + room;
        if (std::abs(place.x) > wide || std::abs(place.y) > step || ahead > longer + std::max(driven, 0.0f) ||
            ahead < std::min(driven, 0.0f) - longer)
            return {};
        const float nearer = place.x < 0 ? -1.0f : 1.0f;
        const Physics& physics = World::Current().Get<Physics>();
        for (const float side : {nearer, -nearer})
        {
            const Vector3 way = vehicle.Right() * (wide * side - place.x);
            const Ray aside{Position() + Vector3::Up(), Normalized(way)}, down{Position() + way + Vector3::Up() * step, -Vector3::Up()};
            if (!physics.SphereCast(aside, 0.3f, Length(way), Layers::Current().Mask({"Default"}), Triggers::Ignore) &&
                physics.Raycast(down, 2 * step, Layers::Current().Mask({"Default", "IgnoreVehicleCollisions"}), Triggers::Ignore))
                return aside.direction;
        }
        return vehicle.Right() * nearer;
    }

    Handle<Animator> animator;
    bool isLeaping = false;
};

/// When the mission is won, rescued people leap ashore from a boat, or out of a car's door, to somebody who waves there.
class LeapAshore : public Component
{
protected:
    void OnStart() override
    {
        const Handle<GameManager> game = GameManager::Instance();
        if (!game)
            return;
        On(game->EndGameAnimationStarted, [this] {
            if (GameManager::Instance()->GameResult == GameResult::Finished)
                LeaveBoat();
        });
        On(game->LevelPreload, [this] { leaping.clear(); });
    }
    void OnLateUpdate() override
    {
        const float part = Clamp01((GameTime().RealNow() - since) / Leap::seconds);
        for (Guest& guest : leaping)
        {
            guest.person->SetPose(guest.leap.PlaceAt(part), guest.leap.TurnAt(part));
            if (part == 1 && !std::exchange(guest.isThere, true))
            {
                guest.person->Get<Animator>()->SetBool("isLeaping", false);
                guest.person->Get<Animator>()->Play("Waiting"); // without a transition: game time hardly passes by now
            }
        }
    }

private:
    struct Guest
    {
        Handle<SceneObject> person;
        Leap leap;
        bool isThere = false;
    };
    struct Family
    {
        Handle<HumanAnimatorController> waves;
        int guests = 0;
    };
    static constexpr float reach = 14, highest = 2.5f; ///< metres from a seat, in distance and in height
    static constexpr float beside = 0.75f;             ///< metres from the person who waves

    /// Each guest goes to a different person ashore while there are enough; the others join them.
    void LeaveBoat()
    {
        since = GameTime().RealNow();
        const Handle<GuestSeats> seats = Get<GuestSeats>();
        std::vector<Family> families;
        for (const Handle<HumanAnimatorController>& each : World::Current().FindAll<HumanAnimatorController>())
            if (each->mode == PersonMode::Emergency_Land)
                families.push_back({each});
        for (const Handle<SceneObject>& seat : Object().Children())
        {
            if (seat->ChildCount() == 0)
                continue;
            const Vector3 from = seats && seats->door ? seats->door->Position() : seat->Position();
            const auto away = [&](const Family& family) {
                const Vector3 there = family.waves->Position();
                return std::abs(there.y - from.y) > highest ? INFINITY : Distance(there, from);
            };
            const auto nearest =
                std::ranges::min_element(families, {}, [&](const Family& family) { return away(family) + reach * float(family.guests); });
            if (nearest == families.end() || away(*nearest) >= reach)
                continue;
            const SceneObject& home = nearest->waves->Object();
            const int before = nearest->guests++;
            const float aside = beside * float(before / 2 + 1) * (before % 2 == 0 ? 1.0f : -1.0f);
            SceneObject& guest = seat->Child(0);
            guest.Get<Animator>()->SetBool("isAboard", false);
            guest.Get<Animator>()->SetBool("isLeaping", true);
            leaping.push_back({&guest, {from, home.Position() + home.Right() * aside, home.Rotation()}});
        }
    }

    std::vector<Guest> leaping;
    float since = 0; ///< real seconds
};

const Registered<HumanAnimatorController, LeapAshore> registered;
}
}
