#pragma once

#include "VersionNumber.h"
#include "base/util/StringUtils.h"
#include "engine/data/DateTime.h"
#include "engine/object/Event.h"

#include <set>
#include <vector>

/// The downloaded configuration: a main file, the campaign that it names for this device, the one that this names, and so
/// on. Merged they are the remote parameters; a key has the value of the earliest file.
class RemoteConfig
{
public:
    using Dictionary = HX::Utils::StringUtils::Dictionary;

    RemoteConfig();
    static RemoteConfig& Instance();

    engine::Event<> AllConfigXmlsInterpretationEvent;   ///< the chain of files has ended: time to merge them
    engine::Event<const Dictionary&> GotNewConfigEvent; ///< a file was applied
    engine::Event<> RefreshConfigFailEvent;             ///< one of them could not be read
    engine::Event<> InitDefaultXmlParamsEvent;
    engine::Event<const Dictionary&> LoadSequencesEvent;
    engine::Event<const std::vector<std::string>&> BlockProvidersEvent;
    engine::Event<> TryShowFirstCPEvent;                  ///< the list of other games is where it was
    engine::Event<const std::string&> NewCrossPromoEvent; ///< it is at this address now
    engine::Event<const Dictionary&> ApplyConsentsEvent;  ///< a file has come that may have rules for consents
    engine::Event<> WaitForConsentsEvent;                 ///< the player is about to be asked

    std::string XmlUrl;
    Dictionary RemoteParameters;
    bool IsConfigDownloaded = false;
    bool XmlWasRead = false; ///< a read has ended at least once
    engine::DateTime LastConfigRefresh;

    // When and how ads may come, for the ad mediation.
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
    /// In place of a download; begins a read of its own.
    void ApplyConfig(const Dictionary& config);

    /// The files of this read become the remote parameters.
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

    std::vector<Dictionary> configs; ///< of this read, the main one first
    std::set<std::string> addresses; ///< of this read; a file that names an earlier one ends the chain, as do too many
    bool reading = false;
};
