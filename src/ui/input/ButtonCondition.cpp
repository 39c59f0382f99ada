/*
 * Describes the priority by which a ConditionalButton sorts its conditions.
 */
#include "ButtonCondition.h"

namespace Trevalo
{
void ButtonCondition::Describe(engine::Fields<ButtonCondition>& fields) { fields.Add<&ButtonCondition::conditionPriority>(); }
}
