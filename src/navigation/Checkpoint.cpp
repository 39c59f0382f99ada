/*
 * Runs a parking countdown for the player's vehicle. A trigger entry, or becoming active with the
 * vehicle already inside, leads to VisitWaypoint, which opens the finish zone. From then on
 * OnUpdate picks one of two paths per frame: BreakHold measures the precision and restarts the
 * clock, HoldStill lets it run down while the vehicle stands well. When the time is up, EndHold
 * closes the zone, plays the step's animation if there is one to play, and raises WaypointVisited.
 * The label, the on-screen counter, the green visuals and the fading frame follow the same few
 * flags.
 */
#include "Checkpoint.h"

#include "CheckPointCounter.h"
#include "FrameVisual.h"
#include "LadderWork.h"
#include "OnObjectAnimationPlayer.h"
#include "ParkingPrecision.h"
#include "PlacementOutline.h"
#include "TranslatePosition.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/data/ResourceStore.h"
#include "engine/math/Approach.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Template.h"
#include "engine/sprite/Sprite.h"
#include "engine/sprite/TextSprite.h"
#include "mission/recording/GameStateRecorder.h"
#include "vehicles/PlayersVehicle.h"

using namespace engine;

namespace Trevalo::Waypoints
{
namespace
{
const Registered<Checkpoint> registered;

constexpr Color green{0, 1, 0, 1};
constexpr Color yellow{1, 235 / 255.0f, 4 / 255.0f, 1};
constexpr Color red{1, 0, 0, 1};
constexpr float goTime = 2;           ///< seconds that "GO!" stays
constexpr float frameFadeTime = 0.5f; ///< real seconds
constexpr float plateMargin = 30;     ///< on both sides of the label's text, whose letters are 55 high
}

void Checkpoint::Describe(Fields<Checkpoint>& fields)
{
    fields.Base<Waypoint>()
        .Add<&Checkpoint::timerObj, &Checkpoint::goText, &Checkpoint::stopText, &Checkpoint::includeAngleInCalculation,
             &Checkpoint::maxRewardedDistance, &Checkpoint::maxApproachAngle, &Checkpoint::stoppedSpeed, &Checkpoint::sideCounts>();
}

void Checkpoint::ExchangeParameters(Levels::ParameterExchange& exchange)
{
    Waypoint::ExchangeParameters(exchange);
    exchange.Required("checkpointTime", checkpointTime)
        .Required("requiredPrecision", requiredPrecision)
        .Required("isStepEnd", isStepEnd)
        .Optional("textOffset", textOffset)
        .Optional("includeAngleInCalculation", includeAngleInCalculation);
}

void Checkpoint::OnStart()
{
    Waypoint::OnStart();
    checkpointTimeLeft = checkpointTime;
    if (const Handle<GameManager> game = GameManager::Instance())
        NowOrOnce(game->IsLevelLoaded, game->LevelLoaded, [this] { InitTextObject(); });
}

void Checkpoint::OnDestroy()
{
    Waypoint::OnDestroy();
    if (timerObjectInstance)
        timerObjectInstance->Destroy();
}

void Checkpoint::InitTextObject()
{
    // A second label is never hung while the first exists. With a visual 10 long the label's
    // forward offset is 12; without a visual it is 6.
    if (!timerObj || timerObjectInstance)
        return;
    const Vector3 ahead = Object().Forward() * (Visual() ? Visual()->Size().z * 1.2f : 6);
    timerObjectInstance =
        TranslatePosition::HangLabel(*timerObj, Object(), Vector3::Up() * 2.8f + textOffset, ahead + Vector3::Up() * 1.5f + textOffset);
    timer = timerObjectInstance->FindBelow<TextSprite>(Including::Inactive);
    timerObjectInstance->SetActive(false);
}

void Checkpoint::ShowOnLabel(const std::string& text)
{
    // Equal text returns at once, so OnUpdate can call this every frame without rescaling the
    // plate.
    if (!timer || timer->Text() == text)
        return;
    timer->SetText(text);
    // The plate gets the text's width plus 30 on either side: a text 100 wide asks for 160, so a
    // plate whose rectangle is 320 wide has its x scale halved. Its height stays.
    if (const Handle<Sprite> plate = timerObjectInstance->FindBelow<Sprite>(Including::Inactive))
        plate->SetScale({plate->Scale().x * (timer->LocalRect().width + 2 * plateMargin) / plate->LocalRect().width, plate->Scale().y});
    // Empty text is how callers hide the whole label, plate included.
    timerObjectInstance->SetActive(!text.empty());
}

/// Sizes the checkpoint to the vehicle with its trailers.
void Checkpoint::SetupVisual()
{
    const Vector3 size = GameManager::Instance()->VehicleSize.totalBounds.Size();
    BoxCollider& box = *Get<BoxCollider>();
    const Vector3 scale = Object().LocalScale();
    // The box is scaled along with its object, so the wanted size is divided by that scale: 3
    // metres at scale 2 need a box of 1.5. The height is kept as it was set up.
    box.SetSize({size.x / scale.x, box.Size().y, size.z / scale.z});
    if (const std::shared_ptr<Template> model = Resources().Load<Template>(waypointVisualPath))
    {
        const Handle<WaypointVisual> visual = model->Copy()->Get<WaypointVisual>();
        visual->SetSize(size);
        PlaceVisual(visual, Position());
    }
}

void Checkpoint::SetActive(float visibility)
{
    const Handle<PlacementOutline> outline = Get<PlacementOutline>();
    if (!Visual() || !outline || !outline->VehiclePlacement())
        return;
    Visual()->SetVisibility(visibility);
    Visual()->Show(visibility != 0);
    outline->VehiclePlacement()->SetActive(visibility != 0);
    if (beacon)
        beacon->SetActive(visibility >= 1);
    if (visibility == 0 && (IsVisited || !IsActiveWaypoint())) // otherwise it is only about to fade in
        isWatching = false;
    // The frame has a timed fade of its own, so a visibility of 0.1 already sends it towards 1.
    SetVehiclePlacementFrameColor(visibility == 0 ? 0 : 1);
}

void Checkpoint::OnTriggerEnter(Collider& collider)
{
    if (!IsPlayersVehicle(collider) || !vehicleParts.Add(collider))
        return;
    isWatching = true;
    VisitWaypoint();
}

void Checkpoint::OnTriggerExit(Collider& collider)
{
    if (!IsPlayersVehicle(collider))
        return;
    if (vehicleParts.Remove(collider))
        isInFinishZone = false;
    const Handle<CheckPointCounter> counter = CheckPointCounter::Instance();
    // "GO!" is spared because it has a timer of its own and should still be readable while the
    // vehicle drives off.
    if (counter && counter->GetText() != goText)
        counter->SetFontActive(false);
    if (IsVisited)
        SetVehiclePlacementFrameColor(0);
}

/// The vehicle may stand there already.
void Checkpoint::OnBecameActive()
{
    vehicleParts.Forget();
    if (vehicleParts.IsEmpty())
        return;
    // An entry made while another waypoint was active got no further than the first test in
    // VisitWaypoint. Without this repeat the vehicle would have to leave and come back.
    isWatching = true;
    VisitWaypoint();
}

// Here a visit only opens the parking phase; WaypointVisited is raised later, by EndHold.
void Checkpoint::VisitWaypoint()
{
    Log().Info("VISIT WAYPOINT " + ToText(IsVisited));
    if (IsVisited || !IsActiveWaypoint())
        return;
    isInFinishZone = true;
    if (!GameManager::Instance()->IsPaused())
        checkpointTimeLeft = checkpointTime;
    ParkingStarted.Raise(*this);
}

void Checkpoint::OnUpdate()
{
    const Handle<GameManager> game = GameManager::Instance();
    // After a checkpoint has ended its step, isStepEnded keeps the whole update off until
    // ResetObjectState.
    if (!game || !game->IsGameStarted || !game->Vehicle || isStepEnded)
        return;
    if (GameStateRecorder::IsTurningBack())
        return ShowOnLabel(""); // the rewind has words of its own
    // Has to run before the return below; otherwise the visuals would stay green after the vehicle
    // has left the zone.
    ShowWhetherRight();
    if (!isWatching || !IsActiveWaypoint() || IsVisited || !isInFinishZone)
        return ShowOnLabel(IsActiveWaypoint() && !IsVisited ? stopText : "");
    // The precision used below is the one from the last BreakHold. HoldStill doesn't measure, so
    // the value stays fixed during a countdown.
    const bool stands = game->Vehicle->Velocity() < stoppedSpeed;
    // More time left than the whole countdown means that the clock was rewound.
    if (stands && parkingPrecision >= requiredPrecision && checkpointTimeLeft <= checkpointTime)
        HoldStill();
    else
        BreakHold();
}

/// Turns the checkpoint green once the vehicle is well placed and only has to stand still.
void Checkpoint::ShowWhetherRight()
{
    // Once visited, the colour and isRight stay as they are. KeepsVehicle lets go all the same,
    // because EndHold has cleared isInFinishZone.
    if (IsVisited)
        return;
    const bool now = isInFinishZone && IsActiveWaypoint() && !isWrongWayRound && parkingPrecision >= requiredPrecision;
    if (std::exchange(isRight, now) != now)
        for (const Handle<WaypointVisual>& visual : FindAllBelow<WaypointVisual>(Including::Inactive))
            visual->ShowRight(now);
}

void Checkpoint::HoldStill()
{
    // Derived from the mission clock instead of summed up per frame. With a start at 100 and 10
    // seconds to stand, 104 leaves 6; a clock rewound to 95 gives 15, which makes OnUpdate start
    // over.
    checkpointTimeLeft = checkpointTime - (GameManager::Instance()->ElapsedTime - checkpointTimeStart);
    ShowOnLabel("");
    if (!std::exchange(isHolding, true))
        ShowBusIndicator.Raise(*this);
    if (const Handle<CheckPointCounter> counter = CheckPointCounter::Instance();
        counter && (checkpointTimeLeft <= 0 || !LadderWork::InHand())) // it would hide the ladder
    {
        const std::string text = checkpointTimeLeft > 0 ? SetTextBasedOnTime(checkpointTimeLeft, checkpointTime) : goText;
        // The second test brings back a counter that something else has hidden, such as a change
        // of the recorder's state, although its text is still right.
        if (counter->GetText() != text || !counter->GetFontActive())
            SetColorOnCheckpointCounter(text);
    }
    if (checkpointTimeLeft <= 0)
        EndHold();
}

void Checkpoint::EndHold()
{
    // Cleared before the event below, so that a handler asking IsBusy or KeepsVehicle finds the
    // vehicle released.
    isWatching = isInFinishZone = isHolding = false;
    SetVehiclePlacementFrameColor(0);
    if (isStepEnd)
    {
        isStepEnded = true;
        Log().Info("next step");
        // A missing player is only logged; WaypointVisited is raised either way.
        if (const Handle<Levels::OnObjectAnimationPlayer> player = Get<Levels::OnObjectAnimationPlayer>())
            player->CallAnimation();
        else
            Log().Error("ERROR: Used animation checkpoint on object without animation caller, ending level.");
    }
    WaypointVisited.Raise(*this);
}

void Checkpoint::BreakHold()
{
    // Has to come before the label: the call also refreshes isWrongWayRound, which the next line
    // reads.
    parkingPrecision = CalculatePrecisionMultiplayer();
    ShowOnLabel(isWrongWayRound ? "TURN AROUND!" : parkingPrecision >= requiredPrecision ? stopText : "");
    if (std::exchange(isHolding, false))
        HideBusIndicator.Raise(*this);
    if (const Handle<CheckPointCounter> counter = CheckPointCounter::Instance())
        counter->SetFontActive(false);
    // The start moves along with every frame that fails the test, so the first good frame begins a
    // full countdown.
    checkpointTimeStart = GameManager::Instance()->ElapsedTime;
    checkpointTimeLeft = checkpointTime;
}

float Checkpoint::CalculatePrecisionMultiplayer()
{
    const Handle<PlacementOutline> outline = Get<PlacementOutline>();
    if (!outline || !outline->CabOutline())
        return 0;
    const GameManager& game = *GameManager::Instance();
    // A negative product means that the two directions are more than 90 degrees apart.
    isWrongWayRound = !game.Trailers.empty() && Dot(game.Vehicle->Object().Forward(), outline->CabOutline()->Forward()) < 0;
    // Precision 0 keeps a leaning vehicle from starting the countdown as long as the required
    // precision is above 0.
    if (game.Vehicle->LeansOnSomething())
        return 0;
    return Levels::PrecisionOf(Offset(*outline), maxRewardedDistance, ApproachAngle());
}

/// Without a trailer the vehicle may also stand in it backwards.
Levels::ParkingOffset Checkpoint::Offset(const PlacementOutline& outline) const
{
    Levels::ParkingOffset offset = Levels::OffsetFrom(*outline.CabOutline(), outline.TrailerOutlines(), sideCounts);
    // 170 degrees off becomes 10, while 30 stays 30.
    if (GameManager::Instance()->Trailers.empty())
        offset.angle = std::min(offset.angle, 180 - offset.angle);
    return offset;
}

std::optional<float> Checkpoint::ApproachAngle() const
{
    return includeAngleInCalculation ? std::optional(maxApproachAngle) : std::nullopt;
}

std::string Checkpoint::WayIn() const
{
    const Handle<PlacementOutline> outline = Get<PlacementOutline>();
    if (IsVisited || !IsActiveWaypoint() || !outline || !outline->CabOutline())
        return "";
    if (!isInFinishZone)
        return Levels::WayFromBeside(*outline->CabOutline(), sideCounts);
    if (parkingPrecision >= requiredPrecision)
        return "";
    const bool isCrooked = Levels::IsOnlyCrooked(Offset(*outline), maxRewardedDistance, ApproachAngle(), requiredPrecision);
    return Levels::WayInto(*outline->CabOutline(), sideCounts, isCrooked);
}

const char* Checkpoint::SetTextBasedOnTime(float left, float whole)
{
    // With 10 seconds in all, "3" lasts until about 6.7 are left, "2" until about 3.3, then "1"
    // until 0.
    return left <= 0 ? "GO!" : left >= 2 * whole / 3 ? "3" : left >= whole / 3 ? "2" : "1";
}

void Checkpoint::SetColorOnCheckpointCounter(const std::string& text)
{
    CheckPointCounter& counter = *CheckPointCounter::Instance();
    // Needs the timed overload: EndHold stops the watching right afterwards, so BreakHold won't
    // come along to hide this text.
    if (text == goText)
        return counter.SetMessage(green, text, goTime);
    counter.SetMessage(text == "1" ? green : text == "2" ? yellow : red, text);
    counter.SetFontActive(true);
}

void Checkpoint::SetVehiclePlacementFrameColor(float visibility)
{
    if (!frame)
        frame = FindBelow<FrameVisual>(Including::Inactive);
    if (!frame)
        return;
    // Compared with the target and not with the present visibility, so repeated calls leave a
    // running fade alone.
    if (std::exchange(frameVisibility, visibility) != visibility)
        StartRoutine(FadeFrame(visibility), "FadeFrame");
}

Routine Checkpoint::FadeFrame(float target)
{
    // Starting from the present visibility avoids a jump when the direction changes halfway: a
    // fade-out reversed at 0.4 rises from 0.4. Real time lets it go on while game time stands
    // still.
    const float from = frame->Visibility(), start = GameTime().RealNow();
    // The handle is tested again after each wait, since the frame may have been destroyed
    // meanwhile.
    for (float done = 0; done < 1 && frame;)
    {
        done = Clamp01((GameTime().RealNow() - start) / frameFadeTime);
        frame->SetVisibility(Lerp(from, target, done));
        co_await EndOfFrame();
    }
}

void Checkpoint::ResetObjectState()
{
    Waypoint::ResetObjectState();
    ShowOnLabel("");
    vehicleParts.Clear();
    // isRight must not be cleared along with these: ShowWhetherRight would then see no change and
    // leave the visuals green.
    isWatching = isInFinishZone = isHolding = isStepEnded = false;
    checkpointTimeLeft = checkpointTime;
}
}
