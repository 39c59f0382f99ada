/*
 * Plays the sounds of a car from the state of its drivetrain, wheels and contacts. OnStart creates
 * the audio sources; most loops then run silently, and the updates set their volume and pitch.
 * OnUpdate handles brakes, starter and reverse gear, the physics step handles shifts, engine and
 * tyres, and the contact callbacks handle crashes and scraping. Body contacts and bare rims share
 * one scraping source, with rimScraping telling them apart. After Finish, IsSilent holds back all
 * these updates.
 */
#include "SoundController.h"

#include "Axles.h"
#include "CarController.h"
#include "CarDynamics.h"
#include "Drivetrain.h"
#include "Wheel.h"
#include "audio/VehicleSounds.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/scene/Layers.h"
#include "mission/EndingShow.h"
#include "mission/GameManager.h"
#include "mission/performance/DevicePerformance.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<SoundController> registered;

// Leaves a running clip alone, so it can be called on every update.
void KeepPlaying(AudioSource& source)
{
    if (!source.IsPlaying())
        source.Play();
}

/// Soft obstacles cause no crash or scraping sound.
bool IsSoft(const Contact& contact) { return contact.collider && contact.collider->GivesWay(); }
}

void SoundController::Describe(Fields<SoundController>& fields)
{
    fields.Add<&SoundController::engineThrottle, &SoundController::engineThrottleVolume, &SoundController::engineThrottlePitchFactor,
               &SoundController::engineNoThrottle, &SoundController::engineNoThrottleVolume, &SoundController::engineNoThrottlePitchFactor,
               &SoundController::startEngine, &SoundController::startEngineVolume, &SoundController::startEnginePitch,
               &SoundController::engineStart, &SoundController::engineStop, &SoundController::enginePosition, &SoundController::pressure,
               &SoundController::brakeNoise, &SoundController::brakeNoiseVolume, &SoundController::skid, &SoundController::skidVolume,
               &SoundController::skidPitchFactor, &SoundController::crashHiSpeed, &SoundController::crashHighVolume,
               &SoundController::crashLowSpeed, &SoundController::crashLowVolume, &SoundController::scrapeNoise,
               &SoundController::scrapeNoiseVolume, &SoundController::shiftTrigger, &SoundController::shiftTriggerVolume,
               &SoundController::reverseSound, &SoundController::carHorn>();
}

void SoundController::OnStart()
{
    drivetrain = Get<Drivetrain>();
    axles = Get<Axles>();
    On(Performance::DevicePerformance::Instance().PerformanceClassChanged, &SoundController::HandlePerformanceClassChanged);
    if (const Handle<EndingShow> end = World::Current().Find<EndingShow>())
        On(end->AnimationFinished, &SoundController::Finish);

    // Engine sounds come from enginePosition if there is one, otherwise from the car's origin.
    const Vector3 front = enginePosition ? Object().PointToLocal(enginePosition->Position()) : Vector3{};
    reverseSource = CreateAudioSource(reverseSound, true, false);
    engineStartEndSource = CreateAudioSource(engineStart, false, true);
    carHornSource = CreateAudioSource(carHorn, false, false);
    engineThrottleSource = CreateAudioSource(engineThrottle, true, true, front);
    engineNoThrottleSource = CreateAudioSource(engineNoThrottle, true, true, front);
    brakeNoiseSource = CreateAudioSource(brakeNoise, true, true);
    startEngineSource = CreateAudioSource(startEngine, true, false, front);
    if (pressure)
        pressureSource = CreateAudioSource(pressure, false, false, front);
    // The starter loop was created with volume 0, and SoundStarter just plays and stops it, so its
    // volume has to be set here. The pressure source may not exist.
    for (const Source& source : {startEngineSource, pressureSource})
        if (source)
        {
            source->volume = startEngineVolume;
            source->pitch = startEnginePitch;
        }
    crashHiSpeedSource = CreateAudioSource(crashHiSpeed, false, false);
    crashLowSpeedSource = CreateAudioSource(crashLowSpeed, false, false);
    for (const Source& source : {crashHiSpeedSource, crashLowSpeedSource})
        source->ignoreListenerPause = source->ignoreListenerVolume = true; // a crash stays audible when it stops the game
    scrapeNoiseSource = CreateAudioSource(scrapeNoise, false, false);
    shiftTriggerSource = CreateAudioSource(shiftTrigger, false, false);
    shiftTriggerSource->volume = shiftTriggerVolume;
    // Adds the skid sources on a fast device. It needs axles, so it can't run before they are
    // looked up.
    HandlePerformanceClassChanged();
}

/// Called when the driver gets in again.
void SoundController::OnEnable()
{
    // Before OnStart there are no sources to resume, and after Finish the engine must stay off.
    if (sources.empty() || isFinished)
        return;
    for (const Source& source : {engineStartEndSource, engineThrottleSource, engineNoThrottleSource, brakeNoiseSource})
        source->Play();
    for (const Source& source : skidSource)
        source->Play();
}

// Loops start at volume 0 and wait for an update to raise it; single sounds start at 1. Each
// source gets a child object of its own and is entered in sources, through which StopAll reaches
// it.
SoundController::Source SoundController::CreateAudioSource(const Clip& clip, bool loop, bool playAtOnce, const Vector3& position)
{
    const Source source = World::Current().New<AudioSource>("audio", &Object());
    source->Object().SetLocalPosition(position);
    source->clip = clip;
    source->playOnCreate = false;
    source->loop = loop;
    source->volume = loop ? 0 : 1;
    source->minDistance = 10;
    source->dopplerLevel = 0;
    if (playAtOnce)
        source->Play();
    sources.push_back(source);
    return source;
}

// Runs once from OnStart and again whenever the performance class changes. Devices that aren't
// Fast do without skid sounds, which saves one source for each wheel.
void SoundController::HandlePerformanceClassChanged()
{
    limitedSound = Performance::DevicePerformance::Instance().PerformanceClass() != Performance::DevicePerformanceClass::Fast;
    if (!limitedSound)
        return AddSoundSourcesToWheels();
    for (const Source& source : skidSource)
        source->Object().Destroy();
    skidSource.clear();
}

// Follows the order of allWheels, because SoundWheels uses one index for both lists.
void SoundController::AddSoundSourcesToWheels()
{
    for (const Handle<Wheel>& wheel : axles->allWheels)
        skidSource.push_back(CreateAudioSource(skid, true, true, wheel->Object().LocalPosition()));
}

bool SoundController::IsSilent() const { return !IsEnabled() || isFinished || World::Current().Get<AudioMixer>().IsPaused(); }

// Keeps the sign, so wheels turning in opposite directions cancel out. The car must have at least
// one wheel.
float SoundController::AverageWheelVelo() const
{
    float sum = 0;
    for (const Handle<Wheel>& wheel : axles->allWheels)
        sum += wheel->wheelTireVelo;
    return sum / float(axles->allWheels.size());
}

void SoundController::OnUpdate()
{
    if (IsSilent())
        return;
    // With full brakes an average wheel speed of 5 gives half of brakeNoiseVolume, and 10 or more
    // gives all of it. Slow motion lowers it further.
    if (carController)
        brakeNoiseSource->volume =
            Clamp01(carController->brake * std::abs(AverageWheelVelo()) * 0.1f) * brakeNoiseVolume * GameTime().Scale();
    SoundAirBrake();
    SoundStarter();
    SoundReverse();
}

void SoundController::SoundAirBrake()
{
    // The moment in which it comes to a stop.
    const float velo = drivetrain->velo;
    const bool stops = CarDynamics::RoundTo(velo, 0) == 0 && CarDynamics::RoundTo(velo, 1) != 0;
    if (pressureSource && carController && carController->brakeKey && stops)
        KeepPlaying(*pressureSource);
}

// The starter is heard while startEngine is set and the engine hasn't reached minRPM.
void SoundController::SoundStarter()
{
    if (drivetrain->startEngine && drivetrain->rpm < drivetrain->minRPM)
        KeepPlaying(*startEngineSource);
    else
        startEngineSource->Stop();
}

// Starts above engageRPM but doesn't stop merely because the revs fall below it: the car must also
// be standing nearly still, or have left gear 0. Otherwise the sound would break off while moving
// away.
void SoundController::SoundReverse()
{
    const Handle<GameManager> game = GameManager::Instance();
    const bool inPlay = !game || (game->IsGameStarted && !game->IsPaused());
    const bool backwards = drivetrain->gear == 0;
    const bool movesOff = std::abs(drivetrain->velo) > 0.1f; // the clutch pulls the revs down when moving off
    if (!reverseSource->IsPlaying())
    {
        if (backwards && drivetrain->rpm > drivetrain->engageRPM && inPlay)
        {
            reverseSource->volume = 1;
            reverseSource->Play();
        }
    }
    else if (!backwards || (drivetrain->rpm < drivetrain->engageRPM && !movesOff))
        reverseSource->Stop();
}

void SoundController::OnPhysicsStep()
{
    if (IsSilent())
        return;
    // Takes the signal from Drivetrain and confirms it with soundPlayed. Without that,
    // DoGearShifting would raise shiftTriggered again in the same shift and the clip would repeat.
    if (drivetrain->shiftTriggered)
    {
        shiftTriggerSource->Play();
        drivetrain->shiftTriggered = false;
        drivetrain->soundPlayed = true;
    }
    SoundEngine();
    if (!limitedSound)
        SoundWheels();
}

// Blends two loops by throttle. At 3000 of 6000 rpm, half throttle and normal time, revs is 0.5:
// the loop without throttle gets 0.25 and the one with throttle 0.35, each times its volume
// setting. When idling, the first stays at 0.1 with pitch 0.5 and the second is silent.
void SoundController::SoundEngine()
{
    const bool idles = SoundsIdle();
    const float revs = idles ? 0 : drivetrain->rpm / drivetrain->maxRPM * GameTime().Scale();
    const float throttle = drivetrain->throttle;
    engineNoThrottleSource->volume = idles ? 0.1f : Clamp01(revs * (1 - throttle) * engineNoThrottleVolume);
    engineNoThrottleSource->pitch = revs * engineNoThrottlePitchFactor + 0.5f;
    engineThrottleSource->volume = Clamp01(revs * (throttle + 0.2f) * engineThrottleVolume);
    engineThrottleSource->pitch = revs * engineThrottlePitchFactor + 0.5f;
}

void SoundController::SoundWheels()
{
    // Found anew in each step, because OnContactEnd uses it to decide whether the scraping may
    // stop.
    rimScraping = false;
    for (std::size_t i = 0; i < axles->allWheels.size(); ++i)
    {
        const Wheel& wheel = *axles->allWheels[i];
        if (wheel.rimScraping)
            SoundRim(wheel);
        else
            scrapeNoiseSource->loop = false;
        skidSource[i]->pitch = skidPitchFactor * GameTime().Scale();
        skidSource[i]->volume = SkidVolume(wheel.slipVelo, skidVolume);
    }
}

// An angularVelocity of 30 and a slipVelo of 10 give 0.3 + 0.35 = 0.65 of scrapeNoiseVolume.
void SoundController::SoundRim(const Wheel& wheel)
{
    rimScraping = true;
    scrapeNoiseSource->volume = Clamp01(std::abs(wheel.angularVelocity) * 0.01f + std::abs(wheel.slipVelo) * 0.035f) * scrapeNoiseVolume;
    scrapeNoiseSource->pitch = GameTime().Scale();
    scrapeNoiseSource->loop = true;
    KeepPlaying(*scrapeNoiseSource);
}

void SoundController::OnContactBegin(const Contact& contact)
{
    if (contact.pointCount == 0 || IsSilent() || IsSoft(contact))
        return;
    const ContactPoint& first = contact.points[0];
    // Wheels touch the ground all the time, so their contacts mustn't sound like a crash. The
    // first contact point decides.
    if (first.own && Has(Layers::Current().Mask({"Wheel", "Wheels"}), first.own->Object().Layer()))
        return;
    const float strength = CrashStrength(contact.relativeVelocity, first.normal);
    // A clip that is still playing isn't restarted by further hits. The mixer's volume is
    // multiplied in by hand, because OnStart made the crash sources ignore the listener's volume.
    const auto crash = [&](AudioSource& source, float volume) {
        if (source.IsPlaying())
            return;
        source.volume = Clamp01(strength * volume) * World::Current().Get<AudioMixer>().Volume();
        source.Play();
    };
    // A strength above 0.9 plays the high-speed clip in addition to the low-speed one below.
    if (strength > 0.9f)
        crash(*crashHiSpeedSource, crashHighVolume);
    crash(*crashLowSpeedSource, crashLowVolume);
    // A first touch scrapes once with factor 1; if the contact lasts, OnContactStay turns it into
    // a loop with factor 10.
    if (!scrapeNoiseSource->IsPlaying())
        Scrape(contact, 1, false);
}

void SoundController::OnContactStay(const Contact& contact)
{
    if (!IsSilent() && !IsSoft(contact))
        Scrape(contact, 10, true);
}

void SoundController::OnContactEnd(const Contact&)
{
    // The source is shared, so the end of a body contact mustn't silence a rim that still scrapes.
    if (rimScraping || IsSilent())
        return;
    scrapeNoiseSource->volume = 0;
    scrapeNoiseSource->loop = false;
}

// Without contact points the volume is 0, but the source keeps running.
void SoundController::Scrape(const Contact& contact, float factor, bool goesOn)
{
    scrapeNoiseSource->volume =
        contact.pointCount > 0 ? ScrapeVolume(contact.relativeVelocity, contact.points[0].normal, factor, scrapeNoiseVolume) : 0;
    scrapeNoiseSource->loop = goesOn;
    KeepPlaying(*scrapeNoiseSource);
}

void SoundController::Finish()
{
    if (std::exchange(isFinished, true))
        return; // already finished at the goal
    // Has to come before the engineStop clip, which plays on one of the sources stopped here.
    StopAll();
    if (!engineStop)
        return;
    engineStartEndSource->clip = engineStop;
    engineStartEndSource->Play();
}

void SoundController::StopAll()
{
    // Skid sources destroyed after a change of performance class remain in this list, hence the
    // test.
    for (const Source& source : sources)
        if (source)
            source->Stop();
}

// Silences the loops by volume and leaves them running, so that the next physics step can bring
// the engine back without a new start. The crash clips are stopped, as nothing adjusts their
// volume while they play.
void SoundController::ClearAudio()
{
    if (sources.empty())
        return;
    crashHiSpeedSource->Stop();
    crashLowSpeedSource->Stop();
    for (const Source& source : {engineThrottleSource, engineNoThrottleSource, scrapeNoiseSource})
        source->volume = 0;
}
}
