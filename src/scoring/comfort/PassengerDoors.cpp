#include "ComfortPoints.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/math/Approach.h"
#include "engine/object/Component.h"
#include "mission/recording/GameStateRecorder.h"
#include "vehicles/GuestSeats.h"

using namespace engine;

namespace Trevalo
{
namespace
{
/// The rear doors, through which passengers get off at a stop, and people who are picked up get in.
class PassengerDoors : public Component
{
public:
    Handle<SceneObject> left, right;
    float openAngle = 115; ///< degrees
    float speed = 160;     ///< degrees a second
    Handle<AudioSource> sound;
    std::shared_ptr<AudioClip> latch, slam; ///< as they open, and once they are shut

    static void Describe(Fields<PassengerDoors>& fields)
    {
        fields.Add<&PassengerDoors::left, &PassengerDoors::right, &PassengerDoors::openAngle, &PassengerDoors::speed,
                   &PassengerDoors::sound, &PassengerDoors::latch, &PassengerDoors::slam>();
    }

protected:
    void OnStart() override { guests = FindBelow<GuestSeats>(); }

    void OnUpdate() override
    {
        const Handle<Scoring::ComfortPoints> comfort = Scoring::ComfortPoints::Instance();
        const float wanted = (comfort && comfort->DoorsOpened) || (guests && guests->AreClimbingIn()) ? openAngle : 0;
        if (angle == wanted)
            return;
        const bool isTurningBack = GameStateRecorder::IsTurningBack(); // then they jump open or shut, without a sound
        if (angle == 0 && !isTurningBack)
            sound->PlayOnce(latch);
        angle = isTurningBack ? wanted : MoveTowards(angle, wanted, speed * GameTime().Delta());
        left->SetLocalRotation(Quaternion::Euler(0, -angle, 0));
        right->SetLocalRotation(Quaternion::Euler(0, angle, 0));
        if (angle == 0 && !isTurningBack)
            sound->PlayOnce(slam);
    }

private:
    Handle<GuestSeats> guests;
    float angle = 0;
};

const Registered<PassengerDoors> registered;
}
}
