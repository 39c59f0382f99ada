/*
 * Shows one of two objects at a time and swaps them every 16 frames, in an endless routine started
 * on each enable.
 */
#include "base/util/Util.h"
#include "engine/object/Component.h"

using namespace engine;

namespace Trevalo
{
namespace
{
/// Two lights that blink alternately. Only scenes name this class.
class DeluxeLightAnim : public Component
{
public:
    Handle<SceneObject> lightOff;
    Handle<SceneObject> lightOn;
    bool state = false;

    static void Describe(Fields<DeluxeLightAnim>& fields)
    {
        fields.Add<&DeluxeLightAnim::lightOff, &DeluxeLightAnim::lightOn, &DeluxeLightAnim::state>();
    }

protected:
    void OnEnable() override
    {
        // Leaves one loop running; two would share and flip the same state.
        StopRoutines();
        StartRoutine(Blink());
    }

private:
    Routine Blink()
    {
        // The wait comes after the body, so the first swap happens at once.
        for (;; co_await Util::WaitForFrames(16))
        {
            lightOff->SetActive(state);
            lightOn->SetActive(!state);
            state = !state;
        }
    }
};
const Registered<DeluxeLightAnim> registered;
}
}
