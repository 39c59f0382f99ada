#include "engine/input/PrintedLetter.h"
#include "engine/object/Component.h"
#include "engine/sprite/TextSprite.h"

namespace Trevalo
{
namespace
{
/// Makes its text name keys as they are printed on the player's keyboard. Only scenes name this class.
class PrintedKeys : public engine::Component
{
protected:
    void OnStart() override
    {
        engine::TextSprite& text = *Get<engine::TextSprite>();
        text.SetText(engine::WithPrintedLetters(text.Text()));
    }
};
const engine::Registered<PrintedKeys> registered;
}
}
