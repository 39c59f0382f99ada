#include "audio/VehicleSounds.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/object/World.h"
#include "engine/physics/Contact.h"

using namespace engine;

// Only templates refer to this class.
namespace Trevalo
{
namespace
{
/// Plays a sound when the hull hits something, louder for harder hits.
class HullSound : public Component
{
public:
    Handle<AudioSource> source; ///< ignores the listener's pause and volume, so that a crash stays audible when it stops the game

    static void Describe(Fields<HullSound>& fields) { fields.Add<&HullSound::source>(); }

protected:
    void OnContactBegin(const Contact& contact) override
    {
        const AudioMixer& listener = World::Current().Get<AudioMixer>();
        if (contact.pointCount == 0 || listener.IsPaused() || source->IsPlaying())
            return;
        source->volume = CrashStrength(contact.relativeVelocity, contact.points[0].normal) * listener.Volume();
        source->Play();
    }
};

const Registered<HullSound> registered;
}
}
