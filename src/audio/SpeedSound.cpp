#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/math/Approach.h"
#include "engine/object/World.h"

using namespace engine;

// Only templates name this class.
namespace Trevalo
{
namespace
{
/// The sound of something moving, heard nearby: tyres on a road, water along a hull. Louder and higher the faster it is.
class SpeedSound : public Component
{
public:
    float fastest = 12; ///< metres per second at which `volume` and `pitch` are reached
    float volume = 1;
    float pitch = 1;

    static void Describe(Fields<SpeedSound>& fields) { fields.Add<&SpeedSound::fastest, &SpeedSound::volume, &SpeedSound::pitch>(); }

protected:
    void OnStart() override { source = Get<AudioSource>(); }
    void OnUpdate() override
    {
        const float seconds = GameTime().Delta();
        const float way = Distance(Position(), std::exchange(last, Position()));
        if (!listener || !listener->IsActiveAndEnabled())
            listener = World::Current().Find<AudioListener>();
        if (seconds <= 0 || !listener)
            return;
        if (way < fastest * 2 * seconds)                              // otherwise it was teleported
            speed = Lerp(speed, way / seconds, Clamp01(seconds * 8)); // smoothed, since rigid bodies don't move in every frame
        const float nearness = 1 - InverseLerp(farthest / 2, farthest, Distance(last, listener->Position()));
        source->pitch = pitch * Lerp(0.6f, 1.0f, speed / fastest);
        source->PlayAt(Clamp01(speed / fastest) * volume * nearness);
    }

private:
    static constexpr float farthest = 50; ///< metres

    Handle<AudioSource> source;
    Handle<AudioListener> listener;
    Vector3 last;
    float speed = 0;
};

const Registered<SpeedSound> registered;
}
}
