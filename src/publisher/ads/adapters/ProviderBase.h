#pragma once

#include "base/util/TXLogger.h"
#include "engine/object/Component.h"
#include "publisher/common/Providers.h"

#include <functional>

/// Base class of all providers.
class ProviderBase : public engine::Component, public IProvider
{
public:
    using Text = const std::string&;

    void Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids) override;

protected:
    /// Value of the provider's parameter with this index, or empty if its record has fewer.
    Text Id(std::size_t number) const;

    /// Raises the event at the end of the frame: a network never answers during the call.
    template <class... Args, class... Values>
    void RaiseLater(const engine::Event<Args...>& event, const Values&... values)
    {
        StartRoutine(AtEndOfFrame([&event, values...] { event.Raise(values...); }));
    }
    /// Logs and raises one of the tracking events, with the provider's tag as its first value.
    template <class... Args>
    static void Report(const char* name, const engine::Event<Text, Args...>& event, Text tag, std::type_identity_t<Args>... values)
    {
        TXSDK::Utils::TXLogger::Info(std::string("-----> Reporting ") + name + " for: " + tag);
        event.Raise(tag, values...);
    }
    static bool IsDebugOn(); ///< for testers of the SDK

private:
    static engine::Routine AtEndOfFrame(std::function<void()> call);

    std::vector<std::string> ids;
};
