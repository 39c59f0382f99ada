/*
 * Gives other code a static front to ExponeaProvider: calls are passed straight on, and news comes
 * back through the events, which the provider raises. Setting parameters also prompts the provider
 * to send the events that wait in its queue.
 */
#pragma once

#include "ExponeaProvider.h"

namespace HX
{
/// Access to the statistics for all other code, and their events.
class Exponea
{
public:
    static inline engine::Event<> SessionStartEvent;
    static inline engine::Event<> SessionEndEvent;
    static inline engine::Event<> FirstRunEvent;
    static inline engine::Event<> UpdateExponeaParametersEvent; ///< listeners should update their standard properties now
    static inline engine::Event<> ExponeaReadyEvent;            ///< once

    static void TrackEvent(const std::string& eventName) { ExponeaProvider::TrackEvent(eventName); }
    static void TrackEvent(const std::string& eventName, const engine::Json& properties)
    {
        ExponeaProvider::TrackEvent(eventName, properties);
    }
    static void Identify(const std::string& playerIdentity) { ExponeaProvider::Identify(playerIdentity); }
    static void UpdateExponeaParemeter(const std::string& paramKey, const engine::Json& paramValue)
    {
        // At most this starts a routine that waits for the end of the frame before it sends the
        // queue, so the value set next still reaches the waiting events.
        ExponeaProvider::AnyParametersWasSet();
        ExponeaProvider::UpdateExponeaParemeter(paramKey, paramValue);
    }
    static void UpdateExponeaParemeters(const engine::Json& exponeaParameters)
    {
        ExponeaProvider::AnyParametersWasSet();
        ExponeaProvider::UpdateExponeaParemeters(exponeaParameters);
    }
    static int GetSessionNumber() { return ExponeaProvider::GetSessionNumber(); }
};
}
