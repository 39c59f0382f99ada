#include "engine/data/Number.h"
#include "engine/sprite/TextSprite.h"
#include "vehicles/driver/InputControll.h"

#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
/// Shows the names and values that a control on the screen reports.
class ControlReadout : public Component
{
public:
    Handle<SceneObject> control;

    static void Describe(Fields<ControlReadout>& fields) { fields.Add<&ControlReadout::control>(); }

protected:
    void OnUpdate() override
    {
        std::string text;
        for (const Handle<InputControll>& each : control->FindAllBelow<InputControll>())
            text += (text.empty() ? "" : "\n") + each->Name() + " " + ToText(std::round(each->Value() * 100) / 100);
        Get<TextSprite>()->SetText(text);
    }
};

const Registered<ControlReadout> registered;
}
}
