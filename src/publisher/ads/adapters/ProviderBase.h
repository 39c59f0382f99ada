#pragma once

#include "base/util/TXLogger.h"
#include "engine/object/Component.h"
#include "publisher/common/Providers.h"

#include <functional>

/// What all providers are made of.
class ProviderBase : public engine::Component, public IProvider
{
public:
    using Text = const std::string&;

    void Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids) override;

protected:
    /// Empty when its record doesn't give it.
    Text Id(std::size_t number) const;

    /// At the end of the frame, as a network would answer.
    template <class... Args, class... Values>
    void RaiseLater(const engine::Event<Args...>& event, const Values&... values)
    {
        StartRoutine(AtEndOfFrame([&event, values...] { event.Raise(values...); }));
    }
    /// One of the events that are counted; the first value is the provider's tag.
    template <class... Args>
    static void Report(const char* name, const engine::Event<Text, Args...>& event, Text tag, std::type_identity_t<Args>... values)
    {
        TXSDK::Utils::TXLogger::Info(std::string("-----> Reporting ") + name + " for: " + tag);
        event.Raise(tag, values...);
    }
    static bool IsDebugOn(); ///< for those who test the SDK

private:
    static engine::Routine AtEndOfFrame(std::function<void()> call);

    std::vector<std::string> ids;
};
