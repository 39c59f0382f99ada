#pragma once

#include "HXProvider.h"
#include "engine/data/OrderedMap.h"
#include "engine/object/Component.h"
#include "publisher/common/Providers.h"

#include <map>

/// The running providers by tag, and the list of all known ones. Starts them one at a time, with a pause between them, outside gameplay and
/// only while the frame rate is good. Ad networks that no sequence names are not started.
class HXProvidersManager : public engine::Component
{
public:
    using Provider = engine::Handle<IProvider>;

    engine::Event<const std::string&, const HXProvider&> ProviderWanted; ///< time to start it: the platform layer creates the provider
    engine::Event<const std::string&, IProvider&> ProviderAdded;         ///< raised for each of the provider's tags

    /// Called with every new configuration, after its sequences are loaded: queues the providers to start.
    void HubrexIsStarted();
    /// Empty if the provider isn't running; a known one is then queued to start.
    Provider operator[](const std::string& tag);
    bool ContainsKey(const std::string& tag) { return bool((*this)[tag]); }
    /// Does nothing if the tag already has a provider.
    void Add(const std::string& tag, Provider provider);
    const std::map<std::string, Provider>& GetProviders() const { return providers; }
    const engine::OrderedMap<std::string, HXProvider>& GetProvidersData() const { return providersData; }

    void ExcludeProvider(const std::string& tag);
    /// These disable only one of the provider's services.
    void ExcludeAdProvider(const std::string& tag);
    void ExcludeVideoProvider(const std::string& tag);
    void ExcludeBannerProvider(const std::string& tag);

    /// For configurations that leave the start to the game: starts all queued providers at once, after the player has answered the consent
    /// form.
    void InitProvidersManually();

protected:
    void OnCreate() override;

private:
    using Tags = std::vector<std::string>;

    void LoadProvidersData();
    void PutInLine(HXProvider& record);
    void SortProvidersWaitingList();
    void RunInitializator();
    engine::Routine PluginsInitializator();
    bool CanStartNow(float fps);
    void StartNext();
    void ConsentChange();
    template <class Switch>
    void Exclude(const std::string& tag, bool HXProvider::* isWanted, Switch off);

    std::map<std::string, Provider> providers;
    engine::OrderedMap<std::string, HXProvider> providersData;
    Tags providerToInitOnStart;
    Tags providerToInit; ///< started after those in providerToInitOnStart
    engine::RunningRoutine initializator;
    float lastPluginInitialzation = 0;
    float timeOfPluginsInit = 1.5f; ///< seconds between two starts
};
