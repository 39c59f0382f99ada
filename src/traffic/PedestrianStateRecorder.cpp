// Rewinds a pedestrian. Belongs on the pedestrian's parent, which stays active while the pedestrian is in the pool. Only files in content/
// use it.
#include "engine/animation/Animator.h"
#include "mission/recording/IntervalFrameRecorder.h"
#include "traffic/people/PedestrianManager.h"
#include "traffic/town/TrafficLineGroup.h"

using namespace engine;
using namespace Trevalo::Traffic_v2;

namespace Trevalo::GameStateRecording
{
namespace
{
// Records a pedestrian's active flag, walking state, lying state, animation and pose through the
// base recorder. A rewind is bracketed by two calls to the pedestrian: OnStartTimeRewind before it
// and InitAfterTimeRewind after it. Each is made only if the pedestrian is there at that moment,
// so one that appears or vanishes through the rewind gets just one of them.
class PedestrianStateRecorder : public IntervalFrameRecorder
{
public:
    void StartRewind(float time) override
    {
        IntervalFrameRecorder::StartRewind(time);
        if (IsThere())
            person->OnStartTimeRewind();
    }
    void StopRewind(float time) override
    {
        IntervalFrameRecorder::StopRewind(time);
        // The manager is told in either case, so that it also learns of a pedestrian who is
        // inactive after the rewind. This comes before the pedestrian itself resumes.
        if (const Handle<PedestrianManager> manager = PedestrianManager::Instance())
            manager->UpdatePedestrianStatus(*person, person->Object().IsActiveSelf());
        if (IsThere())
            person->InitAfterTimeRewind();
    }

protected:
    // Includes inactive objects, as the pedestrian may still be in the pool when the recorder is
    // created.
    void OnCreate() override { person = FindBelow<PedestrianBehaviour>(Including::Inactive); }
    bool IsThere() const override { return person->Object().IsActiveSelf() && person->Initialized; }
    void ListValues() override
    {
        Changes([this] { return person->Object().IsActiveSelf(); }, [this](bool active) { person->Object().SetActive(active); });
        Changes<&PedestrianBehaviour::Initialized, &PedestrianBehaviour::Crashed, &PedestrianBehaviour::Velocity,
                &PedestrianBehaviour::InvisibleStartTime, &PedestrianBehaviour::NextGroup, &PedestrianBehaviour::CurrentGroup,
                &PedestrianBehaviour::CurrentPoint, &PedestrianBehaviour::NextPoint>(*person);
        // Goes through SetLies when put back, unlike the plain fields above.
        Changes<&PedestrianBehaviour::Lies, &PedestrianBehaviour::SetLies>(*person);
        const Handle<Animator> animator = person->Get<Animator>();
        // The animation is kept as a state and the time within it. Play takes the two in the same
        // order as the pair holds them.
        Changes(
            [animator] {
                const AnimatorMoment now = animator->Current();
                return std::pair(now.path, now.normalizedTime);
            },
            [animator](const std::pair<std::uint32_t, float>& moment) { animator->Play(moment.first, moment.second); });
        Frames(LiveState(person->Object()));
    }

private:
    Handle<PedestrianBehaviour> person;
};

const Registered<PedestrianStateRecorder> registered;
}
}
