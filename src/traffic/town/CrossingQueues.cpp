// The queues of a crossing, and which cars it lets in.
#include "RouteWrapper.h"
#include "TrafficCarBehaviour.h"
#include "TrafficCrossing.h"
#include "TrafficLineGroup.h"
#include "TrafficManager.h"
#include "mission/recording/GameStateRecorder.h"

#include <algorithm>

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
bool Holds(const std::vector<TrafficCrossing::Car>& cars, const TrafficCrossing::Car& car) { return std::ranges::count(cars, car) > 0; }

// Gives −1 if the path doesn't lead into the crossing from that side. Callers must check this
// before they use it as an index.
int LineOf(const TrafficCrossing::Lanes& lanes, const Handle<TrafficLineGroup>& group)
{
    const auto found = std::ranges::find(lanes, group);
    return found == lanes.end() ? -1 : int(found - lanes.begin());
}

template <class Cars>
bool RemoveFirst(Cars& cars, const TrafficCrossing::Car& car)
{
    // Returns right after erasing, because the iterators of that lane are no longer valid. A car
    // is listed at most once, so one removal is enough.
    for (auto& lanes : cars)
        for (auto& lane : lanes)
            if (const auto found = std::ranges::find(lane, car); found != lane.end())
                return lane.erase(found), true;
    return false;
}
}

void TrafficCrossing::Clear()
{
    // Gives each side one empty list per incoming lane, so that an index from LineOf fits both
    // containers. The cars' own flags stay as they are; FindCars reads them afterwards.
    for (const CrossroadSide side : sides)
    {
        carQueue[int(side)].assign(IncommingGroups(side).size(), {});
        carsOnCrossroad[int(side)].assign(IncommingGroups(side).size(), {});
    }
    currentMode = {};
}

// More than a question: the car is entered either on the crossing or in the queue of its lane.
// Once queued, it gets false here even at green, and comes in through LetIn instead. A path that
// doesn't belong to this crossing gets false and no place in a queue.
bool TrafficCrossing::IsCrossroadFree(TrafficLineGroup& group, TrafficCarBehaviour& car)
{
    const CrossroadSide side = group.incomingSide;
    const int line = LineOf(IncommingGroups(side), &group);
    if (line < 0)
        return false;
    if (IsGreen(side) && !Holds(carQueue[int(side)][line], &car) && CanDrive(car, line, side, true))
        return AddCarToCrossRoad(car, line, side), true;
    AddCarToQueue(car, line, side);
    return false;
}

// People on the walk across the car's own street or across the street it leaves through block it.
// Without a target only its own street is tested.
bool TrafficCrossing::IsWayTaken(CrossroadSide side, const Handle<TrafficLineGroup>& target) const
{
    const auto isUsed = [this](CrossroadSide way) {
        return std::ranges::any_of(walks[std::size_t(way)], [](const Handle<TrafficLineGroup>& walk) { return walk->ObjectsOnGroup > 0; });
    };
    return isUsed(side) || (target && (isUsed(target->outgoingSide) || IsUsedToOvertake(target->outgoingSide)));
}

/// Whether a car overtakes there, on the wrong side. Cars that leave through that side would meet it head-on.
bool TrafficCrossing::IsUsedToOvertake(CrossroadSide side) const
{
    return std::ranges::any_of(TrafficManager::Instance()->activeTrafficCars, [&](const Car& car) {
        const Handle<TrafficLineGroup> lane = car->OwnLane();
        return lane && lane->crossing == this && lane->incomingSide == side && car->IsOnOtherSide();
    });
}

bool TrafficCrossing::IsWalkFree(CrossroadSide side) const
{
    // A street is used by cars that come from its side and by those that leave through it. Cars on
    // the crossing always block the walk. Queued ones block it if there are no lights, or if they
    // have green and are overdue; otherwise people go first, and IsWayTaken holds the cars back.
    for (const CrossroadSide from : sides)
    {
        const auto drivesOver = [&](const Car& car) {
            const Handle<TrafficLineGroup> target = car->RouteWrapper->GetCurrentGroup();
            return from == side || (target && target->outgoingSide == side);
        };
        const auto isAboutTo = [&](const Car& car) { return drivesOver(car) && (AllwaysGreen() || (IsGreen(from) && IsOverdue(*car))); };
        for (const std::vector<Car>& lane : carsOnCrossroad[std::size_t(from)])
            if (std::ranges::any_of(lane, drivesOver))
                return false;
        for (const std::vector<Car>& lane : carQueue[std::size_t(from)])
            if (std::ranges::any_of(lane, isAboutTo))
                return false;
    }
    return true;
}

/// Whether the car has let others go first for long enough. Without this limit they might pass one by one for ever.
bool TrafficCrossing::IsOverdue(const TrafficCarBehaviour& car) const
{
    constexpr float withoutLights = 15;                                                                      ///< seconds
    // With the default times of 10, 4 and 2 seconds, a cycle takes 16 seconds and the limit is 32.
    const float longest = AllwaysGreen() ? withoutLights : 2 * TrafficManager::Instance()->Lights().Total(); // a green and a red phase
    return GameTime().Now() - car.WaitingSince > longest;
}

bool TrafficCrossing::CanDrive(TrafficCarBehaviour& car, int line, CrossroadSide side, bool isAsking)
{
    // A car that is already in keeps its permission, whatever has changed around it.
    if (car.OnCrossroad && Holds(carsOnCrossroad[int(side)][line], &car))
        return true;
    // A car that asks is still on its incoming lane, so its target comes next. For queued cars the
    // route's current group counts as the target, as in IsWalkFree.
    const Handle<TrafficLineGroup> target = isAsking ? car.RouteWrapper->GetNextGroup() : car.RouteWrapper->GetCurrentGroup();
    // People are in the way here or a car on the wrong side, so there is no car to name in
    // WaitingFor.
    if (IsWayTaken(side, target))
        return car.WaitingFor = nullptr, false;
    // An overdue car holds back all others, even those that wouldn't cross its way, so that the
    // crossing empties for it. The overdue car itself goes on to the tests below.
    if (const Car next = CarAt(LongestWaiting()); next && next != &car && IsOverdue(*next))
        return car.WaitingFor = next, false;
    if (!CheckIfOutgointGroupIsFree(line, side, target))
        return false;
    const std::optional<CarPlace> other = MustWaitFor({car.CarTurnDirection, side, line, IncommingGroups(side)[line]->groupType}, View());
    car.WaitingFor = CarAt(other);
    return !other;
}

TrafficCrossing::Car TrafficCrossing::CarAt(const std::optional<CarPlace>& place) const
{
    // A place is a set of indices into the live lists, so it must be used before a car is added or
    // removed.
    return place ? (place->isQueued ? carQueue : carsOnCrossroad)[int(place->side)][place->line][place->place] : nullptr;
}

bool TrafficCrossing::CheckIfOutgointGroupIsFree(int line, CrossroadSide side, const Handle<TrafficLineGroup>& target) const
{
    // Cars from the same lane are left out, so they may follow each other into one street. A
    // missing target never counts as taken.
    for (const CrossroadSide other : sides)
        for (int lane = 0; lane < int(carsOnCrossroad[int(other)].size()); ++lane)
            if (other != side || lane != line)
                for (const Car& present : carsOnCrossroad[int(other)][lane])
                    if (const Handle<TrafficLineGroup> taken = present->RouteWrapper->GetCurrentGroup(); taken && taken == target)
                        return false;
    return true;
}

CrossingView TrafficCrossing::View() const
{
    const auto turns = [](const CarsByLane& cars) {
        TurnsByLane result;
        // Empty lanes get an entry too, and the order of the cars is kept. So a place found in the
        // view denotes the same car in CarAt.
        for (int side = 0; side < 4; ++side)
            for (const std::vector<Car>& lane : cars[side])
                std::ranges::transform(lane, std::back_inserter(result[side].emplace_back()),
                                       [](const Car& car) { return car->CarTurnDirection; });
        return result;
    };
    return {turns(carsOnCrossroad), turns(carQueue), allwaysGreen};
}

void TrafficCrossing::AddCarToQueue(TrafficCarBehaviour& car, int line, CrossroadSide side)
{
    std::vector<Car>& queue = carQueue[int(side)][line];
    // A car may ask again and again. Leaving here keeps its place and its WaitingSince; otherwise
    // it would never become overdue.
    if (Holds(carsOnCrossroad[int(side)][line], &car) || Holds(queue, &car))
        return;
    queue.push_back(&car);
    car.WaitingSince = GameTime().Now();
    car.WaitingOnCrossroad = true;
    car.OnCrossroad = false;
}

void TrafficCrossing::AddCarToCrossRoad(TrafficCarBehaviour& car, int line, CrossroadSide side)
{
    std::vector<Car>& present = carsOnCrossroad[int(side)][line];
    if (Holds(present, &car))
        return;
    present.push_back(&car);
    car.OnCrossroad = true;
    car.WaitingOnCrossroad = false;
}

void TrafficCrossing::LetIn(TrafficCarBehaviour& car, int line, CrossroadSide side)
{
    // Leaves the queue before it enters, so the car is never in both lists, and is told last, when
    // lists and flags already agree.
    std::erase(carQueue[int(side)][line], &car);
    AddCarToCrossRoad(car, line, side);
    car.NotifyIsGreenLight();
}

void TrafficCrossing::NotifyWaitingCars(CrossroadSide side)
{
    // Only the front car of a lane can move off. If it has to wait, its lane is done, but the
    // other lanes still get their turn. Each pass either stops or shortens the queue, so the loop
    // ends.
    for (int line = int(carQueue[int(side)].size()) - 1; line >= 0; --line)
        while (!carQueue[int(side)][line].empty() && IsGreen(side))
        {
            const Car car = carQueue[int(side)][line].front();
            if (!CanDrive(*car, line, side, false))
                break;
            LetIn(*car, line, side);
        }
}

void TrafficCrossing::NotifyWaitingCarsGoRight(CrossroadSide side)
{
    if (lightsStates[int(side)] != LightState::Red)
        return;
    // At red, at most one car per lane goes with each call, and only if the front one turns right.
    for (int line = int(carQueue[int(side)].size()) - 1; line >= 0; --line)
        if (!carQueue[int(side)][line].empty())
        {
            const Car car = carQueue[int(side)][line].front();
            if (car->CarTurnDirection == Direction::Right && CanDrive(*car, line, side, false))
                LetIn(*car, line, side);
        }
}

/// Considers only cars that might go now.
std::optional<CarPlace> TrafficCrossing::LongestWaiting() const
{
    std::optional<CarPlace> longest;
    // Looks at the front cars only, since the others can't pass them. Of equal waiting times the
    // first one found stays.
    for (const CrossroadSide side : sides)
        for (int line = 0; IsGreen(side) && line < int(carQueue[int(side)].size()); ++line)
            if (const std::vector<Car>& lane = carQueue[int(side)][line];
                !lane.empty() && !IsWayTaken(side, lane.front()->RouteWrapper->GetCurrentGroup()) &&
                (!longest || lane.front()->WaitingSince < CarAt(longest)->WaitingSince))
                longest = {side, line, 0, true};
    return longest;
}

/// Cars that all let each other go first: the one that has waited longest goes.
void TrafficCrossing::BreakDeadlock()
{
    const auto isEmpty = [](const std::vector<Car>& lane) { return lane.empty(); };
    if (!std::ranges::all_of(carsOnCrossroad, [&](const auto& lanes) { return std::ranges::all_of(lanes, isEmpty); }))
        return;
    // Skips CanDrive on purpose, because its rules cause the standstill: without lights, four cars
    // going straight each wait for the one on their right. LongestWaiting has already left out
    // ways that people or overtaking cars use. Only one car goes.
    if (const std::optional<CarPlace> longest = LongestWaiting())
        LetIn(*CarAt(longest), longest->line, longest->side);
}

void TrafficCrossing::RemoveCarFromCrossRoad(TrafficCarBehaviour& car)
{
    // The flag is cleared only if the car was found here, as it may be on another crossing.
    if (!car.OnCrossroad || !RemoveFirst(carsOnCrossroad, &car))
        return;
    car.OnCrossroad = false;
    // The freed space may help cars from any side, so all sides with green are tried again.
    for (const CrossroadSide side : sides)
        if (IsGreen(side))
            NotifyWaitingCars(side);
}

void TrafficCrossing::RemoveCarFromWaiting(TrafficCarBehaviour& car)
{
    if (car.WaitingOnCrossroad && RemoveFirst(carQueue, &car))
        car.WaitingOnCrossroad = false;
}

void TrafficCrossing::OnStopRewind(RecorderState state)
{
    // The lists aren't restored by a rewind, so they are built anew from the cars before normal
    // play goes on.
    if (state == RecorderState::Recording)
        FindCars();
}

void TrafficCrossing::FindCars()
{
    Clear();
    const Handle<TrafficManager> manager = TrafficManager::Instance();
    if (!manager)
        return;
    for (const Car& car : manager->activeTrafficCars)
    {
        const Handle<TrafficLineGroup> lane = car->OwnLane();
        if (!lane || car->RouteWrapper->lastCrossing != this)
            continue;
        const CrossroadSide side = lane->incomingSide;
        const int line = LineOf(IncommingGroups(side), lane);
        if (line < 0)
            continue;
        // The flags decide where a car belongs, and being on the crossing wins. Cars are added
        // directly, since AddCarToQueue would restart their waiting time.
        if (car->OnCrossroad)
        {
            carsOnCrossroad[int(side)][line].push_back(car);
            car->WaitingOnCrossroad = false;
        }
        else if (car->WaitingOnCrossroad)
            carQueue[int(side)][line].push_back(car);
    }
    // The manager's list says nothing about who stands in front. Sorting by distance puts the car
    // nearest to the crossing first: 6 m (36) before 12 m (144).
    for (auto& lanes : carQueue)
        for (std::vector<Car>& lane : lanes)
            std::ranges::sort(lane, {}, [this](const Car& car) { return SquaredLength(car->CarPosition - Position()); });
}
}
