/*
 * Requests a partner interstitial whenever the shared button event is raised.
 */
#include "QDSdk.h"

#include "ui/input/Button.h"

namespace QD
{
namespace
{
const engine::Subscription presses = Trevalo::Button::Pressed.Add([] { Sdk::showInter(); });
}
}
