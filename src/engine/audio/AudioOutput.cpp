#include "AudioOutput.h"

#include "AudioClip.h"
#include "AudioListener.h"
#include "AudioMixer.h"
#include "AudioSource.h"
#include "engine/data/Log.h"
#include "engine/math/Approach.h"
#include "engine/object/World.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <AL/efx.h>

namespace engine
{
namespace
{
/// Metres per second. A teleport within one frame counts as no movement.
Vector3 Speed(const Vector3& from, const Vector3& to, float seconds)
{
    const Vector3 way = to - from;
    return Length(way) < 100 * seconds ? way / seconds : Vector3{};
}
}

struct AudioOutput::Device
{
    struct Channel
    {
        std::shared_ptr<const AudioClip> clip;
        Handle<const AudioSource> owner;
        ALuint source = 0;
        std::unique_ptr<AudioStream> music; ///< of a packed clip
        float wanted = 0;                   ///< target volume
        float volume = -1;                  ///< current volume, which follows `wanted`; −1: not yet set
        float volumeSpeed = 0;
        float fade = 1; ///< from 0 to 1, multiplies `volume`
        int frame = 0;  ///< the last frame in which a source played it
        bool held = false;
        bool loops = false;
        bool isPlaying = false;

        bool IsWanted() const { return frame == GameTime().Frame(); }
        /// Smooths the volume, since a key opens the throttle all at once. A one-shot, such as a crash, starts at full volume; a loop may
        /// start in the middle of a wave and would click.
        void FollowVolume(float seconds)
        {
            volume = volume < 0 ? (loops ? 0 : wanted) : SmoothDamp(volume, wanted, volumeSpeed, 0.04f, seconds);
        }
        /// In seconds. A short fade avoids the click of a sound that is cut off. If the source is gone, such as a wreck or a button of the
        /// last scene, a one-shot rings out. Music fades slowly.
        float FadeTime() const { return music ? 0.7f : owner || loops ? 0.08f : 1; }
    };
    struct Buffer
    {
        std::weak_ptr<const AudioClip> clip;
        ALuint number = 0;
    };
    static constexpr std::size_t mostChannels = 200;
    static constexpr ALint secondsAhead = 8; ///< of queued music; no frame takes as long, not even when a mission loads

    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    std::unordered_map<std::uint64_t, Channel> channels; ///< key: Voice::number
    std::unordered_map<const AudioClip*, Buffer> buffers;
    std::unordered_map<const AudioSource*, Vector3> lastPositions;
    Vector3 lastListener;
    Vector3 listenerSpeed;

    ~Device()
    {
        for (auto& [number, channel] : channels)
            End(channel);
        for (auto& [clip, buffer] : buffers)
            alDeleteBuffers(1, &buffer.number);
        alcMakeContextCurrent(nullptr);
        if (context)
            alcDestroyContext(context);
        if (device)
            alcCloseDevice(device);
    }

    ALuint BufferOf(const std::shared_ptr<const AudioClip>& clip)
    {
        Buffer& buffer = buffers[clip.get()];
        if (!buffer.clip.expired())
            return buffer.number;
        if (!buffer.number)
            alGenBuffers(1, &buffer.number);
        buffer.clip = clip;
        Fill(buffer.number, *clip, clip->samples);
        return buffer.number;
    }

    /// Queues one more second of music per frame until there is enough.
    static void ReadOn(Channel& channel)
    {
        DropHeard(channel);
        ALint queued = 0, state = 0;
        alGetSourcei(channel.source, AL_BUFFERS_QUEUED, &queued);
        if (queued >= secondsAhead)
            return;
        const std::vector<std::int16_t> samples = channel.music->Read(channel.loops);
        if (samples.empty())
            return;
        ALuint piece = 0;
        alGenBuffers(1, &piece);
        Fill(piece, *channel.clip, samples);
        alSourceQueueBuffers(channel.source, 1, &piece);
        alGetSourcei(channel.source, AL_SOURCE_STATE, &state);
        if (state == AL_STOPPED)
            channel.isPlaying = false; // the queue ran dry: PlayChannels starts it again
    }
    static void DropHeard(const Channel& channel)
    {
        ALint heard = 0;
        alGetSourcei(channel.source, AL_BUFFERS_PROCESSED, &heard);
        for (ALuint piece = 0; heard > 0; --heard)
        {
            alSourceUnqueueBuffers(channel.source, 1, &piece);
            alDeleteBuffers(1, &piece);
        }
    }
    static void End(const Channel& channel)
    {
        if (channel.music)
        {
            alSourceStop(channel.source); // marks all its buffers as processed
            DropHeard(channel);
        }
        alDeleteSources(1, &channel.source);
    }
    static void Fill(ALuint buffer, const AudioClip& clip, const std::vector<std::int16_t>& samples)
    {
        alBufferData(buffer, clip.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                     ALsizei(samples.size() * sizeof(std::int16_t)), clip.rate);
    }

    /// OpenAL is right-handed, the engine left-handed: flips z.
    static void Set3(ALuint source, ALenum what, const Vector3& v) { alSource3f(source, what, v.x, v.y, -v.z); }

    void PlaceListener(float seconds)
    {
        const Handle<AudioListener> listener = World::Current().Find<AudioListener>();
        if (!listener)
            return;
        const Vector3 at = listener->Position();
        listenerSpeed = Speed(lastListener, at, seconds);
        lastListener = at;
        const Vector3 forward = listener->Object().Forward();
        const Vector3 up = listener->Object().Up() * (listener->isMirrored ? -1.0f : 1.0f); // an inverted up axis swaps left and right
        const float orientation[] = {forward.x, forward.y, -forward.z, up.x, up.y, -up.z};
        alListener3f(AL_POSITION, at.x, at.y, -at.z);
        alListener3f(AL_VELOCITY, listenerSpeed.x, listenerSpeed.y, -listenerSpeed.z);
        alListenerfv(AL_ORIENTATION, orientation);
    }

    Channel& ChannelOf(const AudioSource& source, const Voice& voice)
    {
        Channel& channel = channels[voice.number];
        if (channel.source)
            return channel;
        channel.clip = voice.clip;
        channel.owner = &source;
        alGenSources(1, &channel.source);
        alSourcei(channel.source, AL_SOURCE_RELATIVE, !source.is3D);
        if (voice.clip->IsPacked())
            channel.music = std::make_unique<AudioStream>(voice.clip, voice.position);
        else
            alSourcei(channel.source, AL_BUFFER, ALint(BufferOf(voice.clip)));
        if (voice.position > 0 && !channel.music)
            alSourcef(channel.source, AL_SEC_OFFSET, voice.position);
        return channel;
    }

    void Update(const AudioSource& source, const Voice& voice, const Vector3& at, const Vector3& speed, float master)
    {
        if (!channels.contains(voice.number) && (channels.size() >= mostChannels || voice.held))
            return;
        Channel& channel = ChannelOf(source, voice);
        const ALuint number = channel.source;
        channel.frame = GameTime().Frame();
        channel.held = voice.held || source.pitch == 0;
        if (!channel.held) // a pause restores the volume after its fade-out: following that would be heard as a burst
            channel.wanted = source.volume * voice.volume * (source.ignoreListenerVolume ? 1 : master);
        if (source.pitch != 0)
            alSourcef(number, AL_PITCH, std::abs(source.pitch));
        channel.loops = source.loop && &voice == &source.Voices().front();
        alSourcei(number, AL_LOOPING, channel.loops && !channel.music);
        if (channel.music)
            ReadOn(channel);
        alSourcef(number, AL_REFERENCE_DISTANCE, source.minDistance);
        alSourcef(number, AL_MAX_DISTANCE, source.maxDistance);
        if (source.is3D)
        {
            Set3(number, AL_POSITION, at);
            Set3(number, AL_VELOCITY, LerpUnclamped(listenerSpeed, speed, source.dopplerLevel)); // no Doppler effect while both move alike
        }
    }

    /// Fades out channels that are held or no longer wanted. Starts the others all at once, which keeps an engine's loops in sync.
    void PlayChannels(float seconds)
    {
        std::vector<ALuint> begin;
        for (auto& [number, channel] : channels)
        {
            const bool isHeard = channel.IsWanted() && !channel.held;
            const bool isFaded = channel.fade == 0;
            channel.fade = MoveTowards(channel.fade, isHeard ? 1.0f : 0.0f, std::min(seconds / channel.FadeTime(), 0.25f));
            channel.FollowVolume(seconds);
            alSourcef(channel.source, AL_GAIN, channel.volume * channel.fade);
            if (isHeard && !channel.isPlaying)
                begin.push_back(channel.source);
            else if (channel.isPlaying && !isHeard && isFaded)
                alSourcePause(channel.source);
            channel.isPlaying = isHeard || !isFaded;
        }
        alSourcePlayv(ALsizei(begin.size()), begin.data());
    }

    void RemoveUnwanted()
    {
        std::erase_if(channels, [](const auto& entry) {
            const Channel& channel = entry.second;
            if (channel.IsWanted() || channel.isPlaying)
                return false;
            End(channel);
            return true;
        });
        std::erase_if(buffers, [](const auto& entry) {
            if (!entry.second.clip.expired())
                return false;
            alDeleteBuffers(1, &entry.second.number);
            return true;
        });
    }
};

AudioOutput::AudioOutput() : AudioOutput(alcOpenDevice(nullptr), {}) {}

AudioOutput::AudioOutput(ALCdevice* output, std::vector<int> attributes) { Use(output, std::move(attributes)); }

void AudioOutput::Use(ALCdevice* output, std::vector<int> attributes)
{
    device = std::make_unique<Device>();
    attributes.insert(attributes.end(), {ALC_MAX_AUXILIARY_SENDS, 0, 0}); // else every source reserves memory for effects
    device->device = output;
    device->context = output ? alcCreateContext(output, attributes.data()) : nullptr;
    if (device->context)
    {
        alcMakeContextCurrent(device->context);
        alDistanceModel(AL_INVERSE_DISTANCE_CLAMPED);
        return;
    }
    Log().Warning("No sound device: the game is silent");
    device.reset();
}

AudioOutput::~AudioOutput() = default;

/// A device that was unplugged or whose sound server has ended stays silent for good. Tries once a second to open another.
void AudioOutput::FindLostDevice()
{
    ALCint isThere = 0;
    alcGetIntegerv(device->device, ALC_CONNECTED, 1, &isThere);
    if (isThere || GameTime().RealNow() < nextSearch)
        return;
    nextSearch = GameTime().RealNow() + 1;
    if (ALCdevice* const next = alcOpenDevice(nullptr))
    {
        device.reset();
        Use(next, {});
    }
}

void AudioOutput::OnDraw()
{
    if (device)
        FindLostDevice();
    if (!device)
        return;
    const float seconds = GameTime().RealDelta();
    const float master = World::Current().Get<AudioMixer>().Volume();
    alcSuspendContext(device->context); // applies all changes of the frame at once
    device->PlaceListener(seconds);
    std::unordered_map<const AudioSource*, Vector3> positions;
    for (const Handle<AudioSource>& handle : World::Current().FindAll<AudioSource>())
    {
        const AudioSource& source = *handle;
        if (source.Voices().empty())
            continue;
        const Vector3 at = source.Position();
        positions[&source] = at;
        const auto last = device->lastPositions.find(&source);
        const Vector3 speed = last != device->lastPositions.end() ? Speed(last->second, at, seconds) : Vector3{};
        for (const Voice& voice : source.Voices())
            device->Update(source, voice, at, speed, master);
    }
    device->lastPositions = std::move(positions);
    device->PlayChannels(seconds);
    device->RemoveUnwanted();
    alcProcessContext(device->context);
}
}
