/*
 * Holds the switch between throwing the framework's errors and logging them after raising
 * WouldThrow.
 */
#include "Exceptions.h"

#include "PropertyTree.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"

namespace Velmora
{
void Exceptions::Initialize(const PropertyTree* diagnostics)
{
    const std::string* value = diagnostics ? diagnostics->GetProperty("throwExceptions") : nullptr;
    // A missing setting means throwing; any text other than "true", in upper or lower case, means
    // logging only.
    throwExceptions = !value || engine::EqualIgnoringCase(*value, "true");
}

void Exceptions::Tell(const std::exception& error)
{
    WouldThrow.Raise(error);
    engine::Log().Error(std::string("Exception has not been thrown! ") + error.what());
}
}
