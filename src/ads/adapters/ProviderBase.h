#pragma once

#include "ads/mediation/Providers.h"
#include "engine/object/Component.h"

#include <functional>

/// What all providers are made of.
class ProviderBase : public engine::Component, public IProvider
{
public:
    void Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids) override;

protected:
    /// Empty when its record doesn't give it.
    const std::string& Id(std::size_t number) const;

    /// At the end of the frame, as a network would answer.
    template <class... Args, class... Values>
    void RaiseLater(const engine::Event<Args...>& event, const Values&... values)
    {
        StartRoutine(AtEndOfFrame([&event, values...] { event.Raise(values...); }));
    }

private:
    static engine::Routine AtEndOfFrame(std::function<void()> call);

    std::vector<std::string> ids;
};
