#pragma once

#include "VersionNumber.h"
#include "base/util/StringUtils.h"
#include "engine/data/DateTime.h"
#include "engine/object/Event.h"

#include <set>
#include <vector>

/// The downloaded configuration: a main file, the campaign file that it names for this device, the next one that this names, and so on.
/// Merged, they are the remote parameters; if several files have a key, the earliest one counts.
class RemoteConfig
{
public:
    using Dictionary = HX::Utils::StringUtils::Dictionary;

    RemoteConfig();
    static RemoteConfig& Instance();
    static std::string CampaignFolder(); ///< where campaign files are that the configuration names without an address

    engine::Event<> AllConfigXmlsInterpretationEvent;   ///< the last file has been read: time to merge them
    engine::Event<const Dictionary&> GotNewConfigEvent; ///< a file has arrived
    engine::Event<> RefreshConfigFailEvent;             ///< a file could not be read
    engine::Event<> InitDefaultXmlParamsEvent;
    engine::Event<const Dictionary&> LoadSequencesEvent;
    engine::Event<const std::vector<std::string>&> BlockProvidersEvent;
    engine::Event<> TryShowFirstCPEvent;                  ///< the cross-promotion file has the same address as before
    engine::Event<const std::string&> NewCrossPromoEvent; ///< the cross-promotion file has this new address
    engine::Event<const Dictionary&> ApplyConsentsEvent;  ///< a file has arrived, which may have rules for consents
    engine::Event<> WaitForConsentsEvent;                 ///< the player is about to be asked for consent

    std::string XmlUrl;
    Dictionary RemoteParameters;
    bool IsConfigDownloaded = false;
    bool XmlWasRead = false; ///< the configuration has been read, or has failed to load, at least once
    engine::DateTime LastConfigRefresh;

    // When and how ads may appear, for the ad mediation.
    VersionNumber ActualVersionOnAppstore;
    engine::DateTime TimeOfChangeVersion;
    float DelayBetweenAds = 0; ///< seconds
    float DelayBeforeFirstAd = 0;
    float DelayBeforeFirstAdInFirstSession = 0;
    bool NoAdsInFirstSession = false;
    bool DoubleAdsOn = false;
    std::string UpdateString;

    void InitLoadXml();
    void InitLoadXmlFromUrl(const std::string& configUrl);
    bool CanRefreshConfig() const;
    /// Applies this configuration instead of a downloaded main file.
    void ApplyConfig(const Dictionary& config);

    /// Merges the files of the current read into new remote parameters.
    void LoadAllConfigsFromStack();
    void SetXmlWasRead();
    void UpdateConfigWithDiff(const Dictionary& diff);

private:
    void BeginRead();
    void ApplyNewConfig(const Dictionary& config);
    void KeepCrossPromoStart(const Dictionary& config);
    bool TryReviewCampaign(const Dictionary& config);
    void ApplyCrossPromo(const Dictionary& config);
    void LoadCampaign(const Dictionary& config);
    void LoadXmlWithName(const std::string& xmlName);
    void LoadNext(const std::string& address);
    void ConfigXmlReadFail(const std::string& address);
    void InitDefaultXmlParams();

    std::vector<Dictionary> configs; ///< files of the current read, the main one first
    std::set<std::string> addresses; ///< of the current read; a repeated address ends the chain, as does an eleventh one
    bool reading = false;
};
