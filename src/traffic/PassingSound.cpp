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
/// Makes a car that drives by itself heard by who is near: its tyres, louder and higher the faster it is.
class PassingSound : public Component
{
public:
    float pitch = 1; ///< at full speed

    static void Describe(Fields<PassingSound>& fields) { fields.Add<&PassingSound::pitch>(); }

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
        const float speed = way < fastest * 2 * seconds ? way / seconds : 0; // else it was put elsewhere
        const float nearness = 1 - InverseLerp(farthest / 2, farthest, Distance(last, listener->Position()));
        source->volume = Clamp01(speed / fastest) * nearness;
        source->pitch = pitch * Lerp(0.6f, 1.0f, speed / fastest);
        if (source->volume < 0.02f)
            source->Stop();
        else if (!source->IsPlaying())
            source->Play();
    }

private:
    static constexpr float fastest = 12;  ///< metres a second
    static constexpr float farthest = 50; ///< metres

    Handle<AudioSource> source;
    Handle<AudioListener> listener;
    Vector3 last;
};

const Registered<PassingSound> registered;
}
}
