/*
 * Passes a press of the door button to the comfort score, if there is one.
 */
#include "ChangeDoorCommand.h"

#include "ComfortPoints.h"

namespace Trevalo
{
namespace
{
const engine::Registered<ChangeDoorCommand> registered;
}

void ChangeDoorCommand::HandlePressed(Button&)
{
    if (const auto comfort = Scoring::ComfortPoints::Instance())
        comfort->ChangeDoors();
}
}
