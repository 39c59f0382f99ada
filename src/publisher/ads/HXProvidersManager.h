#pragma once

#include "HXProvider.h"
#include "engine/data/OrderedMap.h"
#include "engine/object/Component.h"
#include "publisher/common/Providers.h"

#include <map>

/// The providers that run, by tag, and the list of those that could. It starts them one at a time, far enough apart, never
/// during play and only while the picture runs smoothly. Advertisers that no sequence names are not started.
class HXProvidersManager : public engine::Component
{
public:
    using Provider = engine::Handle<IProvider>;

    engine::Event<const std::string&, const HXProvider&> ProviderWanted; ///< its turn has come: the platform layer makes it
    engine::Event<const std::string&, IProvider&> ProviderAdded;         ///< for each of its tags

    /// With every new configuration, after its sequences: puts in line what is to be started.
    void HubrexIsStarted();
    /// Empty when none runs. One that could run is started soon.
    Provider operator[](const std::string& tag);
    bool ContainsKey(const std::string& tag) { return bool((*this)[tag]); }
    /// The first one of a tag stays.
    void Add(const std::string& tag, Provider provider);
    const std::map<std::string, Provider>& GetProviders() const { return providers; }
    const engine::OrderedMap<std::string, HXProvider>& GetProvidersData() const { return providersData; }

    void ExcludeProvider(const std::string& tag);
    /// These switch off one of its services alone.
    void ExcludeAdProvider(const std::string& tag);
    void ExcludeVideoProvider(const std::string& tag);
    void ExcludeBannerProvider(const std::string& tag);

    /// Where the configuration leaves the start to the game: all at once, when the player has answered.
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
    Tags providerToInit; ///< after those
    engine::RunningRoutine initializator;
    float lastPluginInitialzation = 0;
    float timeOfPluginsInit = 1.5f; ///< seconds between two starts
};
