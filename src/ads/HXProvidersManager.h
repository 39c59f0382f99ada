#pragma once

#include "Providers.h"
#include "engine/object/Component.h"

#include <map>

/// The providers that run, by tag. So far none is started from a list.
class HXProvidersManager : public engine::Component
{
public:
    bool ContainsKey(const std::string& tag) const { return providers.contains(tag); }
    /// Empty when there is none.
    engine::Handle<IProvider> operator[](const std::string& tag) const;
    /// The first one of a tag stays.
    void Add(const std::string& tag, engine::Handle<IProvider> provider) { providers.try_emplace(tag, provider); }

    void ExcludeProvider(const std::string& tag) { providers.erase(tag); }
    /// These switch off one of its services alone.
    void ExcludeAdProvider(const std::string& tag);
    void ExcludeVideoProvider(const std::string& tag);
    void ExcludeBannerProvider(const std::string& tag);

protected:
    void OnCreate() override;

private:
    std::map<std::string, engine::Handle<IProvider>> providers;
};
