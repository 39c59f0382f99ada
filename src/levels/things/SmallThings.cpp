#include "base/records/TransformValue.h"
#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Layers.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "mission/level/IZoneAnimation.h"
#include "mission/level/LevelElement.h"
#include "vehicles/Leap.h"
#include "vehicles/Vehicle.h"
#include "vehicles/VehicleActionTrigger.h"

#include <algorithm>
#include <optional>

using namespace engine;

// Elements that dress a level. Only templates name these classes.
namespace Trevalo::Levels
{
namespace
{
/// Takes the positions of some of its children from the level.
class ObstacleWithChild : public LevelElement
{
public:
    std::vector<Handle<SceneObject>> childTransforms;

    static void Describe(Fields<ObstacleWithChild>& fields) { fields.Add<&ObstacleWithChild::childTransforms>(); }

protected:
    void ExchangeParameters(ParameterExchange& exchange) override
    {
        using Places = std::vector<std::shared_ptr<::TransformValue>>;
        Places places;
        for (const Handle<SceneObject>& child : childTransforms)
            places.push_back(std::make_shared<::TransformValue>(child->LocalPosition(), child->LocalRotation(), child->LocalScale()));
        exchange.Optional("childrenTransforms", places);
        for (std::size_t i = 0; i < std::min(places.size(), childTransforms.size()); ++i)
            if (places[i])
            {
                childTransforms[i]->SetLocalPosition(places[i]->Position());
                childTransforms[i]->SetLocalEulerAngles(places[i]->Rotation());
                childTransforms[i]->SetLocalScale(places[i]->Scale());
            }
    }
};

/// Opens something, such as a barrier, for vehicles that come by, and closes it behind them.
class UniversalTrigger : public VehicleActionTrigger
{
public:
    Handle<SceneObject> AnimObject;

    static void Describe(Fields<UniversalTrigger>& fields) { fields.Add<&UniversalTrigger::AnimObject>(); }

protected:
    void ResetTriggerState() override {} // the animated object resets itself
    void VehicleEnteredTrigger() override { Tell(&IZoneAnimation::AnimationStart); }
    void VehicleExitedTrigger() override { Tell(&IZoneAnimation::AnimationBack); }

private:
    void Tell(void (IZoneAnimation::*what)())
    {
        if (!AnimObject)
            return;
        for (const Handle<Component>& each : AnimObject->GetAll<Component>())
            if (auto* listener = dynamic_cast<IZoneAnimation*>(each.Get()))
                (listener->*what)();
    }
};

/// Destroys its object when the mission restarts.
class DestroyAfterGame : public Component
{
protected:
    void OnStart() override
    {
        if (const Handle<GameManager> game = GameManager::Instance())
            On(game->GameRestart, [this] { Object().Destroy(); });
    }
};

/// Shows its object only for the listed vehicles, or only for all others.
class EnableObjectForVehicle : public Component
{
public:
    std::vector<VehicleType> vehicles;
    bool disableForSelected = false;

    static void Describe(Fields<EnableObjectForVehicle>& fields)
    {
        fields.Add<&EnableObjectForVehicle::vehicles, &EnableObjectForVehicle::disableForSelected>();
    }

protected:
    void OnCreate() override
    {
        NowOrOnce(bool(GameManager::Instance()), GameManager::InstanceInit, [this] {
            On(GameManager::Instance()->LevelPreload, [this] { Refresh(); }); // the next mission may have another vehicle
        });
        Refresh();
    }

private:
    void Refresh()
    {
        const bool isListed = std::ranges::count(vehicles, Settings::Chosen().VehicleType()) > 0;
        Object().SetActive(isListed != disableForSelected);
    }
};

/// A cat that waits to be rescued, and leaps onto the vehicle's roof when the mission is won.
class TreeCat : public LevelElement
{
public:
    Handle<SceneObject> cat;
    float reach = 1.5f; ///< metres that the cat leaps sideways at most, towards the middle of the vehicle

    static void Describe(Fields<TreeCat>& fields) { fields.Add<&TreeCat::cat, &TreeCat::reach>(); }

    void ResetObjectState() override
    {
        LevelElement::ResetObjectState();
        leapt.reset();
        cat->SetLocalPosition({});
    }

protected:
    void OnStart() override
    {
        On(GameManager::Instance()->EndGameAnimationStarted, [this] {
            if (GameManager::Instance()->GameResult != GameResult::Finished)
                return;
            const LayerMask vehicles = Layers::Current().Mask({"Vehicle"});
            Vector3 middle = GameManager::Instance()->Vehicle->Position();
            middle.y = Position().y;
            const Ray down{MoveTowards(Position(), middle, reach) + Vector3::Up(), -Vector3::Up()};
            if (const std::optional<Hit> roof = World::Current().Get<Physics>().Raycast(down, 4, vehicles, Triggers::Ignore))
            {
                since = GameTime().RealNow();
                leapt = Leap{.from = Position(), .to = roof->point, .rise = 0.5f};
            }
        });
    }
    void OnUpdate() override
    {
        if (leapt)
            cat->SetPosition(leapt->PlaceAt(Clamp01((GameTime().RealNow() - since) / 0.6f)));
    }

private:
    std::optional<Leap> leapt;
    float since = 0; ///< real seconds
};

const Registered<ObstacleWithChild, UniversalTrigger, DestroyAfterGame, EnableObjectForVehicle, TreeCat> registered;
}
}
