/*
 * Logs a report under the runtime class name of the manager, then raises the given event with the
 * placement.
 */
#include "HXTags.h"

#include "engine/data/StackTrace.h"

namespace
{
const engine::Registered<HXTagsManager, HXWKTagsManager> registered;
}

void HXTagsReports::Tell(Text what, Text placement, const engine::Event<Text>& event) const
{
    TXSDK::Utils::TXLogger::Info(engine::ClassName(typeid(*this)) + " : " + what + " : " + placement);
    event.Raise(placement);
}
