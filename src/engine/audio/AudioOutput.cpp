#include "AudioOutput.h"

#include "AudioClip.h"
#include "AudioListener.h"
#include "AudioMixer.h"
#include "AudioSource.h"
#include "engine/data/Log.h"
#include "engine/object/World.h"

#include <AL/al.h>
#include <AL/alc.h>

#include <unordered_map>

namespace engine
{
struct AudioOutput::Device
{
    struct Channel
    {
        ALuint source = 0;
        int frame = 0; ///< in which it was last wanted
        bool held = false;
    };
    struct Buffer
    {
        std::weak_ptr<const AudioClip> clip;
        ALuint number = 0;
    };
    static constexpr std::size_t mostChannels = 200;

    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    std::unordered_map<std::uint64_t, Channel> channels; ///< by the voice's number
    std::unordered_map<const AudioClip*, Buffer> buffers;
    std::unordered_map<const AudioSource*, Vector3> lastPositions;
    Vector3 lastListener;

    ~Device()
    {
        for (auto& [number, channel] : channels)
            alDeleteSources(1, &channel.source);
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
        alBufferData(buffer.number, clip->channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, clip->samples.data(),
                     ALsizei(clip->samples.size() * sizeof(std::int16_t)), clip->rate);
        return buffer.number;
    }

    /// Right-handed: z is turned round at this border.
    static void Set3(ALuint source, ALenum what, const Vector3& v) { alSource3f(source, what, v.x, v.y, -v.z); }

    void PlaceListener(float seconds)
    {
        const Handle<AudioListener> listener = World::Current().Find<AudioListener>();
        if (!listener)
            return;
        const Vector3 at = listener->Position();
        const Vector3 speed = seconds > 0 ? (at - lastListener) / seconds : Vector3{};
        lastListener = at;
        const Vector3 forward = listener->Object().Forward();
        const Vector3 up = listener->Object().Up();
        const float orientation[] = {forward.x, forward.y, -forward.z, up.x, up.y, -up.z};
        alListener3f(AL_POSITION, at.x, at.y, -at.z);
        alListener3f(AL_VELOCITY, speed.x, speed.y, -speed.z);
        alListenerfv(AL_ORIENTATION, orientation);
    }

    void Begin(Channel& channel, const AudioSource& source, const Voice& voice)
    {
        alGenSources(1, &channel.source);
        alSourcei(channel.source, AL_BUFFER, ALint(BufferOf(voice.clip)));
        alSourcei(channel.source, AL_SOURCE_RELATIVE, !source.is3D);
        alSourcef(channel.source, AL_SEC_OFFSET, voice.position);
        alSourcePlay(channel.source);
    }

    void Update(const AudioSource& source, const Voice& voice, const Vector3& at, const Vector3& speed, float master)
    {
        if (!channels.contains(voice.number) && (channels.size() >= mostChannels || voice.held || !voice.clip->IsReady()))
            return;
        Channel& channel = channels[voice.number];
        if (!channel.source)
            Begin(channel, source, voice);
        channel.frame = GameTime().Frame();
        const ALuint number = channel.source;
        const bool held = voice.held || source.pitch == 0;
        if (held != channel.held)
            held ? alSourcePause(number) : alSourcePlay(number);
        channel.held = held;
        alSourcef(number, AL_GAIN, source.volume * voice.volume * (source.ignoreListenerVolume ? 1 : master));
        if (source.pitch != 0)
            alSourcef(number, AL_PITCH, std::abs(source.pitch));
        alSourcei(number, AL_LOOPING, source.loop && &voice == &source.Voices().front());
        alSourcef(number, AL_REFERENCE_DISTANCE, source.minDistance);
        alSourcef(number, AL_MAX_DISTANCE, source.maxDistance);
        if (source.is3D)
        {
            Set3(number, AL_POSITION, at);
            Set3(number, AL_VELOCITY, speed * source.dopplerLevel);
        }
    }

    void RemoveUnseen()
    {
        std::erase_if(channels, [](const auto& entry) {
            if (entry.second.frame == GameTime().Frame())
                return false;
            alDeleteSources(1, &entry.second.source);
            return true;
        });
        std::erase_if(buffers, [](const auto& entry) {
            if (!entry.second.clip.expired())
                return false;
            alDeleteBuffers(1, &entry.second.number);
            return alGetError() == AL_NO_ERROR; // still in use: next time
        });
    }
};

AudioOutput::AudioOutput() : device(std::make_unique<Device>())
{
    device->device = alcOpenDevice(nullptr);
    device->context = device->device ? alcCreateContext(device->device, nullptr) : nullptr;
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

void AudioOutput::OnDraw()
{
    if (!device)
        return;
    const float seconds = GameTime().RealDelta();
    const float master = World::Current().Get<AudioMixer>().Volume();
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
        const Vector3 speed = last != device->lastPositions.end() && seconds > 0 ? (at - last->second) / seconds : Vector3{};
        for (const Voice& voice : source.Voices())
            device->Update(source, voice, at, speed, master);
    }
    device->lastPositions = std::move(positions);
    device->RemoveUnseen();
}
}
