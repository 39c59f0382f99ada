#include "DynamicDpad.h"

using namespace engine;

namespace Trevalo
{
namespace
{
/// Shows a direction pad under the finger during a touch. Only scene files refer to this class.
class ExampleDpadRendering : public Component
{
public:
    Handle<DynamicDpad> dynamicDpad;
    Handle<SceneObject> dpad, dpadKnob; ///< the pictures to show

    static void Describe(Fields<ExampleDpadRendering>& fields)
    {
        fields.Add<&ExampleDpadRendering::dynamicDpad, &ExampleDpadRendering::dpad, &ExampleDpadRendering::dpadKnob>();
    }

protected:
    void OnLateUpdate() override
    {
        const bool isShown = dynamicDpad->HasTouch();
        dpad->SetActive(isShown);
        dpadKnob->SetActive(isShown);
        dpad->SetPosition(dynamicDpad->GetWorld(dpad->Position().z));
        dpadKnob->SetPosition(dynamicDpad->GetKnobWorld(dpadKnob->Position().z));
    }
};

const Registered<ExampleDpadRendering> registered;
}
}
