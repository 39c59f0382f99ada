/*
 * Registers the medal list component and describes its medals as a field.
 */
#include "StarsVisualization.h"

#include "ui/tweens/StageObjectAnimation.h"

namespace Trevalo
{
namespace
{
const engine::Registered<StarsVisualization> registered;
}

void StarsVisualization::Describe(engine::Fields<StarsVisualization>& fields) { fields.Add<&StarsVisualization::medals>(); }
}
