/*
 * Moves a ghost car along recorded positions by the mission's clock, and fades it where it would
 * be in the way. A loaded table is checked and copied into ghostData; each frame then turns the
 * clock plus `lead` into a moment between two records, and poses the body and wheels from it. Only
 * leading ghosts and rivals change `lead`, to keep their place relative to the player. As the pose
 * depends on the clock and not on the previous frame, the ghost follows a rewind without any
 * stored history.
 */
#include "GhostPlayer.h"

#include "GhostManager.h"
#include "base/records/Serializer.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Shader.h"
#include "mission/GameManager.h"
#include "mission/recording/CountUntil.h"
#include "mission/recording/GameStateRecorder.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/Vehicle.h"

using namespace engine;
using Trevalo::GameManager;

namespace NorvelGhost
{
namespace
{
const Registered<GhostPlayer> registered;
constexpr std::size_t mostWheels = 4;
constexpr float opacity = 0.35f, leadersOpacity = 0.6f;
constexpr Color pale = Color::Hex(0x9FB8C0); ///< added to the ghost's colours, or its dark seats would make it look like a wreck
constexpr float fadeTime = 0.4f;             ///< real seconds
constexpr float timeAtGoal = 1.5f;           ///< seconds that the ghost stays visible after its arrival
}

float GhostPresence(float distance, float vehicleLength, float sinceArrival)
{
    // For a vehicle 4 m long the ghost is invisible up to 4 m, half visible at 5 m and fully
    // visible from 6 m.
    return sinceArrival > timeAtGoal ? 0 : InverseLerp(vehicleLength, 1.5f * vehicleLength, distance);
}

float RivalTime(float elapsed, float reached, float wholeRun)
{
    constexpr float patience = 4;
    const float least = Lerp(0.8f, -0.5f, InverseLerp(0.75f * wholeRun, 0.95f * wholeRun, reached));
    // In a run of 100 s with the player at 50, `least` is 0.8. At 40 s on the clock the rival is
    // held at 50.8, at 52 s it is held at 51.3, and at 60 s it is at 56, four seconds behind the
    // clock. With the player at 85, `least` has dropped to 0.15, and from 95 on it is -0.5, so the
    // rival may fall behind. As `least` stays below 1.3, the lower limit can't exceed the upper
    // one, which std::clamp requires.
    return std::clamp(elapsed, reached + least, std::max(reached + 1.3f, elapsed - patience));
}

void Describe(Names<GhostPlayer::State>& names)
{
    names.Add<GhostPlayer::State::idle, GhostPlayer::State::play, GhostPlayer::State::finish>();
}

void GhostPlayer::Describe(Fields<GhostPlayer>& fields)
{
    fields.Add<&GhostPlayer::bodyTrans, &GhostPlayer::wheelsTrans, &GhostPlayer::isAlive, &GhostPlayer::staysNear>();
}

bool GhostPlayer::LoadGhostDataFile()
{
    const Handle<GhostManager> manager = GhostManager::Instance();
    const std::vector<std::byte> bytes = manager ? manager->LoadFromFile(".bin") : std::vector<std::byte>();
    const std::shared_ptr<GhostRecordsTable> table =
        bytes.empty() ? nullptr : DataManagement::Serializer::Deserialize<GhostRecordsTable>(bytes);
    LoadGhostData(table);
    return bool(table);
}

void GhostPlayer::LoadGhostData(std::shared_ptr<GhostRecordsTable> table)
{
    if (!table)
        return;
    loadedGhostData = std::move(table);
    ghostData = loadedGhostData->Playable();
    // The times are in ascending order, so if the last one is not positive, none is.
    ghostDataWithoutFrameTime = ghostData.empty() || ghostData.back()->FrameTime <= 0;
    // Puts the ghost at the start of its run right away, so that it already stands there while it
    // waits to be played.
    if (!ghostData.empty() && bodyTrans)
        Show({*ghostData.front(), *ghostData.front(), 0});
}

void GhostPlayer::Play()
{
    if (ghostData.empty())
        LoadGhostDataFile();
    if (ghostData.empty() || !bodyTrans)
        return;
    Show({*ghostData.front(), *ghostData.front(), 0});
    state = State::play;
    PlaybackStarted.Raise();
}

/// The records may go on after the end of the run, so that the followed vehicle drives out of the player's way.
float GhostPlayer::EndTime() const
{
    const float whole = loadedGhostData->Time, last = ghostData.back()->FrameTime;
    // With a run of 60 s and records up to 65 s, the end is at 60. A time of 0, or one later than
    // the last record, gives way to the last record.
    return ghostDataWithoutFrameTime || (whole > 0 && whole < last) ? whole : last;
}

void GhostPlayer::OnUpdate()
{
    const Handle<GameManager> game = GameManager::Instance();
    if (ghostData.empty() || !game || !bodyTrans)
        return;
    // Comes before the check for idle, because a ghost that is still waiting at its start has to
    // appear and fade too.
    if (!clearMaterials.empty())
        Fade();
    if (state == State::idle)
        return;
    if (leadsBy > 0 || staysNear)
        KeepToPlayer();
    Show(MomentAt(game->ElapsedTime + lead));
    // The clock is compared without `lead`, so the end does not shift with the ghost's distance
    // from the player. A rewind to before the end turns finish back into play, which lets the
    // event below be raised again.
    if (game->ElapsedTime < EndTime())
        state = State::play;
    else if (state == State::play && game->IsGameStarted)
    {
        state = State::finish;
        Log().Warning("-----> GHOST STOPPED <-----");
        PlaybackEnded.Raise();
    }
}

/// A ghost that leads or races the player adapts to their progress, not only to the clock.
void GhostPlayer::KeepToPlayer()
{
    const GameManager& game = *GameManager::Instance();
    const bool isOver = game.IsDecided(); // then a rival finishes its run
    const float now = game.ElapsedTime, beside = TimeAheadOfPlayer();
    const float wanted = leadsBy > 0 ? beside : isOver ? EndTime() : RivalTime(now, beside, EndTime());
    const bool jumps = Trevalo::GameStateRecorder::IsTurningBack() || (leadsBy > 0 && !game.IsGameStarted);
    // `lead` changes by at most one second per second, so the ghost slows down or speeds up
    // smoothly instead of jumping. During a rewind, and for a leading ghost before the start, it
    // takes the wanted value at once.
    lead = jumps ? wanted - now : MoveTowards(lead, wanted - now, GameTime().Delta());
}

/// Time in the run at which the ghost is `leadsBy` metres ahead of the player; for a rival, at which it is level with the player.
float GhostPlayer::TimeAheadOfPlayer() const
{
    const Handle<Trevalo::Vehicle> vehicle = Trevalo::PlayersVehicle();
    if (!vehicle)
        return 0;
    const auto away = [&](const std::shared_ptr<GhostRecord>& record) { return Distance(record->Position(), vehicle->Position()); };
    const auto nearest = std::ranges::min_element(ghostData, {}, away);
    // The search starts at the record nearest to the player, so it can't pick a place that is far
    // enough away but already behind. With leadsBy at 20 and records 18 m away at 7.0 s and 22 m
    // away at 7.2 s, the result is 7.1 s. With leadsBy at 0 it is the time of the nearest record
    // itself.
    const auto next = std::find_if(nearest, ghostData.end(), [&](const auto& record) { return away(record) >= leadsBy; });
    if (next == ghostData.end())
        return EndTime();
    if (next == nearest)
        return (*next)->FrameTime;
    const auto& before = *std::prev(next);
    return Lerp(before->FrameTime, (*next)->FrameTime, InverseLerp(away(before), away(*next), leadsBy));
}

bool GhostPlayer::IsOvertaken() const { return !ghostData.empty() && TimeAheadOfPlayer() > GameManager::Instance()->ElapsedTime + lead; }

GhostPlayer::Moment GhostPlayer::MomentAt(float time) const
{
    const int count = int(ghostData.size());
    int at;
    float progress;
    if (ghostDataWithoutFrameTime)
    {
        // With 50 records over 100 s, the time 41 gives place 20.5: halfway from record 20 to
        // record 21. At 100 s the place is 50, which is past the last index, so `at` is limited to
        // 49 and the pose stays at the last record.
        const float place = loadedGhostData->Time > 0 ? std::clamp(time / loadedGhostData->Time, 0.0f, 1.0f) * float(count) : 0;
        at = std::min(int(place), count - 1);
        progress = place - float(at);
    }
    else
    {
        // With records at 0, 0.1 and 0.2 s, the time 0.15 gives record 1 and a progress of 0.5. A
        // time before the first record shows the first one.
        at = std::max(Trevalo::CountUntil(count, time, [this](int i) { return ghostData[i]->FrameTime; }) - 1, 0);
        progress = at + 1 < count ? InverseLerp(ghostData[at]->FrameTime, ghostData[at + 1]->FrameTime, time) : 0;
    }
    return {*ghostData[at], *ghostData[std::min(at + 1, count - 1)], Clamp01(progress)};
}

void GhostPlayer::Show(const Moment& moment)
{
    const auto& [from, to, progress] = moment;
    bodyTrans->SetPose(Lerp(from.Position(), to.Position(), progress), Nlerp(from.Rotation(), to.Rotation(), progress));
    for (std::size_t i = 0; i < std::min(wheelsTrans.size(), mostWheels); ++i)
    {
        // A record holds one front and one rear rotation, which the first two wheels and the
        // others share. A wheel without a valid recorded rotation keeps the one it has.
        const std::size_t recorded = i < 2 ? 0 : 1;
        const std::optional<Quaternion> before = from.Wheel(recorded), after = to.Wheel(recorded);
        if (wheelsTrans[i] && before && after)
            wheelsTrans[i]->SetLocalRotation(Nlerp(*before, *after, progress));
    }
}

/// Whether the ghost is closer to the camera than the player's vehicle.
bool GhostPlayer::HidesPlayer() const
{
    const Handle<Camera> camera = Camera::Main();
    const auto away = [&](const Vector3& place) { return Distance(camera->Position(), place); };
    return camera && away(bodyTrans->Position()) < away(Trevalo::PlayersVehicle()->Position()) - 1;
}

void GhostPlayer::Fade()
{
    const GameManager& game = *GameManager::Instance();
    const Handle<Trevalo::Vehicle> vehicle = Trevalo::PlayersVehicle();
    if (!vehicle)
        return;
    const bool isOver = game.IsDecided();
    const float wanted = isOver || HidesPlayer()
                             ? 0
                             : GhostPresence(Distance(bodyTrans->Position(), vehicle->Position()), 2 * game.VehicleSize.cabBounds.extents.z,
                                             leadsBy > 0 ? 0 : game.ElapsedTime - EndTime()); // a leading ghost waits at the goal
    // A full fade takes fadeTime in real time, whatever the speed of the game. The old value is
    // kept to skip the materials when nothing changed, and to switch the renderers only when the
    // presence leaves or reaches 0.
    const float before = std::exchange(presence, MoveTowards(presence, wanted, GameTime().RealDelta() / fadeTime));
    if (presence == before)
        return;
    for (const std::shared_ptr<Material>& material : clearMaterials)
        material->SetColor(material->Color().WithAlpha((leadsBy > 0 ? leadersOpacity : opacity) * presence));
    if ((presence > 0) != (before > 0))
        ShowParts(presence > 0);
}

void GhostPlayer::ShowParts(bool shown) const
{
    for (const Handle<MeshRenderer>& part : FindAllBelow<MeshRenderer>(Including::Inactive))
        part->SetEnabled(shown);
}

void GhostPlayer::MakeTranslucent()
{
    std::map<std::shared_ptr<Material>, std::shared_ptr<Material>> made;
    for (const Handle<MeshRenderer>& part : FindAllBelow<MeshRenderer>(Including::Inactive))
    {
        std::vector<std::shared_ptr<Material>> materials = part->SharedMaterials();
        for (std::shared_ptr<Material>& material : materials)
        {
            // Parts that share a material also share its copy, so Fade() has one entry to recolour
            // for each, and the originals, which other objects may use, stay as they are.
            std::shared_ptr<Material>& clear = made[material];
            if (!clear)
            {
                clear = material ? material->Copy() : std::make_shared<Material>();
                clear->SetShader(*Shader::Find("Transparent/Diffuse"));
                clear->SetFloat("_Mode", float(SurfaceMode::Fade));
                if (!staysNear) // a rival is recognised by its colours
                    clear->SetColor("_EmissionColor", pale);
                clearMaterials.push_back(clear);
            }
            material = clear;
        }
        part->SetSharedMaterials(std::move(materials));
        part->castsShadows = false;
    }
    if (const Handle<RigidBody> body = Get<RigidBody>())
        body->SetDetectsCollisions(false);
    ShowParts(false); // until Fade() finds that it hides nothing
}
}
