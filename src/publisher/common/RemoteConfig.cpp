/*
 * Reads the configuration as a chain of files and raises events as it goes. A read starts with
 * BeginRead; then LoadNext asks XmlLoader for an address, and the loader's events lead back to
 * ApplyNewConfig or ConfigXmlReadFail. ApplyNewConfig stores the file, announces its contents and
 * lets LoadCampaign request the next one. When no further file follows,
 * AllConfigXmlsInterpretationEvent tells listeners that LoadAllConfigsFromStack can merge what has
 * been collected. The read counts as finished only after SetXmlWasRead.
 */
#include "RemoteConfig.h"

#include "Campaigns.h"
#include "HubrexBase.h"
#include "PlistLocalConfig.h"
#include "XmlLoader.h"
#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/SystemInfo.h"
#include "engine/object/World.h"
#include "publisher/common/support/NorvelExtension.h"

using engine::Preferences;
using HX::Utils::StringUtils;
using TXSDK::Params::PrefStoreKeys;
using TXSDK::Utils::TXLogger;

// The loader is dereferenced at once, so it must be in the world before this object is built.
RemoteConfig::RemoteConfig() : LastConfigRefresh(engine::DateTime::Now())
{
    XmlLoader& loader = *XmlLoader::Instance();
    loader.XmlLoadEvent.Add(this, &RemoteConfig::ApplyNewConfig);
    loader.XmlLoadFailEvent.Add(this, &RemoteConfig::ConfigXmlReadFail);
    loader.XmlDownloadFailEvent.Add([this] { IsConfigDownloaded = false; });
    loader.XmlDownloadSuccessEvent.Add([this] { IsConfigDownloaded = true; });
}

RemoteConfig& RemoteConfig::Instance() { return engine::World::Current().Get<RemoteConfig>(); }

void RemoteConfig::InitLoadXml()
{
    TXLogger::Info("InitLoadXml at " + engine::DateTime::Now().Text());
    // A tester's address wins over XmlUrl and then replaces it, so even a one-time address stays
    // in use for later reads of this run.
    InitLoadXmlFromUrl(PlistLocalConfig::TakeStartConfigForTest().value_or(XmlUrl));
}

void RemoteConfig::InitLoadXmlFromUrl(const std::string& configUrl)
{
    TXLogger::Info("InitLoadXmlFromUrl at " + engine::DateTime::Now().Text() + ": " + configUrl);
    BeginRead();
    XmlUrl = configUrl;
    LoadNext(configUrl);
}

// False from BeginRead until SetXmlWasRead. The methods that start a read don't ask this
// themselves, so callers should: a second start would empty the lists of a chain that is still
// loading.
bool RemoteConfig::CanRefreshConfig() const
{
    if (reading)
        TXLogger::Info("RefreshConfig not available at this moment, try later");
    return !reading;
}

// Takes the place of the main file only: XmlUrl stays as it is, and a campaign that the given
// entries name is still loaded.
void RemoteConfig::ApplyConfig(const Dictionary& config)
{
    BeginRead();
    ApplyNewConfig(config);
}

void RemoteConfig::BeginRead()
{
    LastConfigRefresh = engine::DateTime::Now();
    reading = true;
    configs.clear();
    // Otherwise LoadNext would take the main address of a refresh for a repeated one and load
    // nothing.
    addresses.clear();
}

void RemoteConfig::SetXmlWasRead()
{
    reading = false;
    // Stays true from now on, so that a later failure no longer brings back the default values.
    XmlWasRead = true;
}

void RemoteConfig::ApplyNewConfig(const Dictionary& config)
{
    LastConfigRefresh = engine::DateTime::Now();
    TXLogger::Info("ApplyNewConfig at " + LastConfigRefresh.Text());
    configs.push_back(config);
    // Comes before the review check, so these settings are saved even if the file is left early
    // for the review campaign.
    KeepCrossPromoStart(config);
    // The file stays in the list and is merged later, but its cross-promotion, consents, blocked
    // providers and own campaign are passed over.
    if (TryReviewCampaign(config))
        return;
    // Only the main file may name the cross-promotion; a campaign file is at least the second in
    // the list.
    if (configs.size() == 1)
        ApplyCrossPromo(config);
    ApplyConsentsEvent.Raise(config);
    TXLogger::Info("HX Try Block Ad: HX_BLOCK_AD_API_");
    if (config.contains("HX_BLOCK_AD_API_"))
    {
        TXLogger::Info("HX Block Ad: " + config.at("HX_BLOCK_AD_API_"));
        BlockProvidersEvent.Raise(NorvelExtension::StringExtensions::Split(config.at("HX_BLOCK_AD_API_"), ";"));
    }
    GotNewConfigEvent.Raise(config); // first, since the merge after the last file may show the picture of the start
    LoadCampaign(config);
}

void RemoteConfig::KeepCrossPromoStart(const Dictionary& config)
{
    // Any other value, or none, leaves the stored entry unchanged.
    if (StringUtils::GetString(config, "HX_CP_START_ON") == "FALSE")
        Preferences().SetText("HX_CP_START_ON", "FALSE");
    if (config.contains("HX_CP_START_IS_VIDEO"))
        Preferences().SetText("HX_CP_START_IS_VIDEO", config.at("HX_CP_START_IS_VIDEO") == "TRUE" ? "TRUE" : "FALSE");
    // A missing or unreadable number keeps the one from an earlier run.
    if (const std::optional<int> start = engine::ParseInt(StringUtils::GetString(config, "HX_CP_AFTER_WHICH_START")))
        Preferences().SetInt("HX_CP_AFTER_WHICH_START", *start);
}

/// While the store is still reviewing this version of the program, it gets a campaign of its own.
bool RemoteConfig::TryReviewCampaign(const Dictionary& config)
{
    if (!config.contains("ACTUAL_VERSION_ON_APPSTORE"))
        return false;
    const std::string& text = config.at("ACTUAL_VERSION_ON_APPSTORE");
    // An empty text counts as version 0.0, lower than any other version that Parse returns; an
    // unreadable one gives no version and so no review campaign.
    const std::optional<VersionNumber> version = text.empty() ? VersionNumber() : VersionNumber::Parse(text);
    if (version && !text.empty() && configs.size() == 1)
        ActualVersionOnAppstore = *version;
    // With "2.88" in the store and 2.89 running, the review campaign is loaded; once the store has
    // "2.89", the normal one is.
    if (!version || *version >= PlistLocalConfig::Instance().ActualAppVersion || !config.contains("REVIEW_CAMPAIGN"))
        return false;
    LoadXmlWithName(config.at("REVIEW_CAMPAIGN"));
    return true;
}

void RemoteConfig::ApplyCrossPromo(const Dictionary& config)
{
    if (!config.contains("HX_CROSS_PROMO_CONFIG"))
        return;
    const std::string& address = config.at("HX_CROSS_PROMO_CONFIG");
    // The stored address is only compared here, not updated; that is left to others.
    if (Preferences().Has("HX_CP_CONF") && Preferences().Text("HX_CP_CONF") == address)
        TryShowFirstCPEvent.Raise();
    else
        NewCrossPromoEvent.Raise(address);
}

void RemoteConfig::LoadCampaign(const Dictionary& config)
{
    // Memory, device type and localization decide the choice. Without a matching campaign the
    // chain ends here and the files can be merged.
    const std::optional<Campaign> campaign = ChooseCampaign(config, {.memoryMb = engine::Machine().memoryMb,
                                                                     .typeText = HubrexBase::GetDeviceTypeString(),
                                                                     .typeName = engine::NameOf(HubrexBase::GetDeviceType()),
                                                                     .localization = HubrexBase::GetDeviceLocalization()});
    if (!campaign)
        AllConfigXmlsInterpretationEvent.Raise();
    else if (campaign->isAddress)
    {
        TXLogger::Info("Load XML Campaign from url");
        LoadNext(campaign->name);
    }
    else
        LoadXmlWithName(campaign->name);
}

std::string RemoteConfig::CampaignFolder()
{
    // LoadXmlWithName appends the file name directly, so the folder must end with its separator.
    const std::string folder = HubrexBase::GetLocalParameter(TXSDK::Params::ParameterKeys::FtpUrl);
    return folder.empty() ? TXSDK::Params::ParameterValues::FtpUrlDefault : folder;
}

void RemoteConfig::LoadXmlWithName(const std::string& xmlName)
{
    TXLogger::Info("LoadXmlWithName: " + xmlName);
    const std::string address = CampaignFolder() + xmlName;
    // Saved before the request, so that ConfigXmlReadFail can recognize the address and delete it
    // if the file can't be had.
    Preferences().SetText(PrefStoreKeys::HXLoadedCampaign, address);
    LoadNext(address);
}

void RemoteConfig::LoadNext(const std::string& address)
{
    constexpr std::size_t longestChain = 10;
    // The size is tested first, so an eleventh address isn't even inserted. A main file that names
    // itself as campaign fails the second test. In both cases the files read so far are merged.
    if (addresses.size() < longestChain && addresses.insert(address).second)
        XmlLoader::Instance()->LoadXml(address);
    else
        AllConfigXmlsInterpretationEvent.Raise();
}

// Called when neither the server nor the saved copy gave a usable file. Before the first completed
// read it falls back to defaults; after that, RemoteParameters keep their values and only the
// failure is announced.
void RemoteConfig::ConfigXmlReadFail(const std::string& address)
{
    TXLogger::Info("Fail to load XML from server: " + address);
    if (Preferences().Text(PrefStoreKeys::HXLoadedCampaign) == address)
        Preferences().Delete(PrefStoreKeys::HXLoadedCampaign);
    if (!XmlWasRead)
    {
        InitDefaultXmlParams();
        // Not even the main file arrived, so there is nothing to merge and the sequences are
        // loaded from an empty dictionary.
        if (configs.empty())
        {
            TXLogger::Info("TryGetLocalXml", TXSDK::Utils::Enums::HXLogLevel::LOW);
            TXLogger::Info("Exception while parsing local XML: Local version of XML don't exist ");
            LoadSequencesEvent.Raise({});
            Preferences().SetInt("HAVE_XML_FROM_SERVER", 0);
        }
        else // a campaign file is missing; the files before it count
            AllConfigXmlsInterpretationEvent.Raise();
    }
    RefreshConfigFailEvent.Raise();
}

// Takes the ad timing from the preferences. Where nothing is stored, ads are 5 seconds apart and
// the version counts as changed just now.
void RemoteConfig::InitDefaultXmlParams()
{
    TXLogger::Info("InitDefaultXmlParams");
    const engine::DateTime now = engine::DateTime::Now();
    TimeOfChangeVersion = engine::DateTime::Parse(Preferences().Text("timeOfChangeVersion")).value_or(now);
    DelayBetweenAds = Preferences().Float("delayBetweenAds", 5);
    DelayBeforeFirstAdInFirstSession = Preferences().Float("delayBeforeFirstAdInFirstSession");
    DelayBeforeFirstAd = Preferences().Float("delayBeforeFirstAd");
    NoAdsInFirstSession = Preferences().Int("noAdsInFirstSession") == 1;
    UpdateString = Preferences().Text("updateString", "Bug fix");
    DoubleAdsOn = Preferences().Int("doubleAdsOn") == 1;
    InitDefaultXmlParamsEvent.Raise();
}

// The main file comes first and try_emplace keeps what is there: if it has a key as "1" and a
// campaign has it as "2", the result is "1". Call this once for each read, since the list is
// emptied at the end and a second call would leave no parameters.
void RemoteConfig::LoadAllConfigsFromStack()
{
    RemoteParameters.clear();
    for (const Dictionary& config : configs)
        for (const auto& [key, value] : config)
            RemoteParameters.try_emplace(key, value);
    configs.clear();
}

// Here the new value wins, unlike in the merge. The changes last until the next merge, which
// starts from an empty dictionary.
void RemoteConfig::UpdateConfigWithDiff(const Dictionary& diff)
{
    for (const auto& [key, value] : diff)
        RemoteParameters[key] = value;
}
