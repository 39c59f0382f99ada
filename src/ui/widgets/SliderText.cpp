#include "engine/data/Number.h"
#include "engine/object/Component.h"
#include "engine/sprite/TextSprite.h"
#include "ui/input/DragSlider.h"

using namespace engine;

namespace Trevalo
{
namespace
{
/// Shows the value of the slider above it as text. Only scenes name this class.
class SliderText : public Component
{
protected:
    void OnStart() override
    {
        mySlider = FindAbove<DragSlider>();
        myText = Get<TextSprite>();
        if (!mySlider || !myText)
            return;
        On(mySlider->ValueChanged, [this](float value) { Show(value); });
        Show(mySlider->Value());
    }

private:
    void Show(float value) { myText->SetText(ToText(value)); }

    Handle<DragSlider> mySlider;
    Handle<TextSprite> myText;
};
const Registered<SliderText> registered;
}
}
