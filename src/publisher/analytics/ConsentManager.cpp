/*
 * Runs the consent flow from the remote configuration to the stored answer. A configuration starts
 * it, and once the country is known it either loads a form to show or asks the server for an
 * earlier answer. The player's reply goes to the server first and comes back through the event
 * manager as JSON, which updates the same two maps as the server's own answer. HasConsent reads
 * these maps together with the region and the off switch. Listeners are told by the ready events,
 * which can come several times.
 */
#include "ConsentManager.h"

#include "HXConsentManager.h"
#include "HXLocalizationManager.h"
#include "base/util/TXLogger.h"
#include "engine/data/Digest.h"
#include "engine/data/Guid.h"
#include "engine/data/Json.h"
#include "engine/data/Number.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/SystemInfo.h"
#include "engine/data/Text.h"
#include "engine/data/Xml.h"
#include "engine/net/HttpClient.h"
#include "engine/net/HttpForm.h"
#include "engine/net/HttpRequest.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/RemoteConfig.h"
#include "publisher/common/support/NorvelExtension.h"

using engine::PercentEncode;
using engine::Preferences;
using HX::Utils::StringUtils;
using TXSDK::Params::ParameterKeys;
using TXSDK::Utils::TXLogger;
using enum ConsentManager::ConsentType;

namespace
{
const engine::Registered<ConsentManager> registered;

constexpr const char* firstStart = "HX_CONSENT_FIRST_START"; ///< 0 once the server has the player's answer, or if none is needed
// Leaves out multi, which selects a kind of form and is no consent that could be given or refused.
constexpr ConsentManager::ConsentType allKinds[] = {analytics, advertisements, iaps, multiplayer};

/// Unique id made at the first start. Only hashes of it leave the machine; the server stores the player's answers under one.
std::string ConsentSeed()
{
    // Made once and then kept, because the server finds the player's answers by a hash of it: with
    // a new seed, the earlier answers would no longer be found.
    if (!Preferences().Has("HX_CONSENT_ID"))
        Preferences().SetText("HX_CONSENT_ID", engine::ReplaceAll(engine::NewGuid(), "-", "").substr(0, 24));
    return Preferences().Text("HX_CONSENT_ID");
}

/// Sets all kinds in the server's list to true; unknown entries are skipped.
void SetListed(ConsentManager::Agreements& agreements, const engine::Json& kinds)
{
    // Only ever sets entries to true. A caller that wants the others false has to reset them
    // first, as ParseConsents does for the required kinds.
    for (const engine::Json& entry : kinds.AllItems())
        if (const std::optional<int> kind = engine::ParseInt(entry.ScalarText().value_or("")))
            if (const auto found = agreements.find(ConsentManager::ConsentType(*kind)); found != agreements.end())
                found->second = true;
}

engine::Json KindList(const ConsentManager::Agreements& agreements, bool onlyAgreed)
{
    // With analytics agreed and advertisements refused, the result is [0] if onlyAgreed is set and
    // [0, 3] otherwise.
    engine::Json kinds = engine::Json::Array();
    for (const auto& [kind, isAgreed] : agreements)
        if (isAgreed || !onlyAgreed)
            kinds.Add(int(kind));
    return kinds;
}
}

void ConsentManager::OnCreate()
{
    userConsentId = engine::Md5(ConsentSeed());
    endpoint = HubrexBase::GetLocalParameter("HX_CONSENT_ENDPOINT");
    // Both maps need an entry for each kind from the start, since SetListed and SendConsentReply
    // change existing entries only. Until the server says otherwise, everything is required and
    // nothing is given.
    for (const ConsentType kind : allKinds)
    {
        consents[kind] = false;
        consentsRequired[kind] = true;
    }
    On(PlatformBase::ConfigurationWasChangedEvent, [this] {
        const std::string style = HubrexBase::GetRemoteParameter("HX_CONSENT_STYLE");
        styles = style.empty() ? "styles" : style;
    });
    On(RemoteConfig::Instance().ApplyConsentsEvent, &ConsentManager::ApplyConfig);
    const engine::Handle<HXConsentManager> eventManager = engine::World::Current().New<HXConsentManager>("HXConsentManager", &Object());
    // A failed load still reports readiness, so listeners aren't left waiting. The consents
    // themselves stay as they were.
    On(eventManager->ConsentLoadFailEvent, [this] {
        TXLogger::Info("ConsentManager :: OnConsentFail");
        OnConsentReady();
    });
    On(eventManager->ConsentCloseEvent, [] { TXLogger::Info("ConsentManager :: OnConsentClosed"); });
    On(eventManager->NativeConsentCloseEvent, &ConsentManager::OnNativeConsentClosed);
    On(eventManager->UserChooseConsentEvent, &ConsentManager::OnUserChoosedConsent);
    // Outside the region no answer is needed, so the events can be raised as soon as the
    // localization is ready. Inside it, they wait for the server or the player.
    NowOrOnce(HXLocalizationManager::IsReady(), HXLocalizationManager::LocalizationManagerReadyEvent, [this] {
        if (!IsUE())
            OnConsentReady();
    });
}

bool ConsentManager::IsUE() const { return HXLocalizationManager::IsInEu(); }
bool ConsentManager::IsCountryKnown() const { return !consentOn || HXLocalizationManager::IsCountryKnown(); }
engine::Handle<HXConsentManager> ConsentManager::GetConsentManager() { return engine::World::Current().Find<HXConsentManager>(); }

bool ConsentManager::IsConsentRequired(ConsentType kind) const
{
    const auto found = consentsRequired.find(kind);
    return IsUE() && consentOn && found != consentsRequired.end() && found->second;
}

bool ConsentManager::HasConsent(ConsentType kind) const
{
    // Analytics and multiplayer are allowed if the server doesn't list them as required.
    // Advertisements and iaps get no such exemption: even when not required, they need an entry
    // set to true in consents.
    if (!IsUE() || !consentOn || ((kind == analytics || kind == multiplayer) && !IsConsentRequired(kind)))
        return true;
    const auto found = consents.find(kind);
    return found != consents.end() && found->second;
}

void ConsentManager::ApplyConfig(const StringUtils::Dictionary& config)
{
    // Once the flow is past its wait, a later configuration changes neither the endpoint nor the
    // off switch.
    if (consentStart)
        return;
    const std::string off = StringUtils::GetString(config, TXSDK::Params::RemoteParameterKeys::HX_CONSENT_OFF);
    TXLogger::Info("Get remote parameter HX_CONSENT_OFF: " + off);
    if (off == "TRUE")
        return TurnConsentOff();
    // True here means that the country is known and lies outside the region, so no flow has to
    // start.
    if (ConsentsStart())
        return;
    RemoteConfig::Instance().WaitForConsentsEvent.Raise();
    ConsentStart(StringUtils::GetString(config, "HX_CONSENT_ENDPOINT"), StringUtils::GetString(config, "HX_CONSENT_TIMOEUT"),
                 StringUtils::GetString(config, "HX_CONSENT_COUNTRIES"), StringUtils::GetString(config, "HX_CONSENT_STYLE"));
}

// The second condition matters: before the country is known, IsUE alone could be false and would
// look like a player who needs no consent.
bool ConsentManager::ConsentsStart() const { return consentStart || (!IsUE() && HXLocalizationManager::IsReadyForConsent()); }

void ConsentManager::ConsentStart(const std::string& newEndpoint, const std::string& newTimeout, const std::string& newEUCountries,
                                  const std::string& newStyles)
{
    // An empty endpoint or country list keeps the earlier value, and so does a timeout that can't
    // be read as a number. An empty style is different: it goes back to "styles".
    if (!newEndpoint.empty())
        endpoint = newEndpoint;
    timeout = engine::ParseFloat(newTimeout).value_or(timeout);
    if (!newEUCountries.empty())
        euCountries = NorvelExtension::StringExtensions::Split(newEUCountries, ";");
    styles = newStyles.empty() ? "styles" : newStyles;
    if (!consentStart)
        StartRoutine(StartWhenCountryIsKnown(), "start"); // named, so that only the latest one keeps waiting
}

engine::Routine ConsentManager::StartWhenCountryIsKnown()
{
    co_await engine::Until([] { return HXLocalizationManager::IsReadyForConsent(); });
    // Set only after the wait. Until then ApplyConfig still accepts a newer configuration, whose
    // endpoint is then the one used below.
    consentStart = true;
    // A missing value counts as 1, so a new player is asked. After 0 the server is expected to
    // know the answer, and it is enough to check there.
    if (Preferences().Int(firstStart, 1) == 1)
        ShowConsent(false);
    else
        StartRoutine(CheckConsents(), "check");
}

/// Asks the server for the player's earlier answer. If that fails twice in a row, asks the player again.
engine::Routine ConsentManager::CheckConsents()
{
    const std::string address =
        endpoint + "/rest/consent/user/required/" + PercentEncode(HubrexBase::GetParameter(ParameterKeys::AppId)) + "/" + userConsentId;
    // Only a request error leads to the second try. The first reply without an error ends the
    // routine, whatever it contains, because ParseConsentsInfo deals with its content.
    for (const bool secondTry : {false, true})
    {
        const std::shared_ptr<engine::HttpRequest> request = engine::Http().Get(address);
        co_await engine::Answer(request);
        if (request->Error().empty())
        {
            TXLogger::Warning("ConsentsManager :: CheckConsents :: " + request->ShortText());
            co_return ParseConsentsInfo(request->ShortText());
        }
        TXLogger::Warning("WARNING problem with Check Consents, is second try=" + engine::ToText(secondTry));
    }
    ShowConsent(false);
}

void ConsentManager::ShowConsent(bool)
{
    // Notes that no answer is needed, but only if nothing is stored yet. A stored 1 can mean that
    // a reply never reached the server, and overwriting it with 0 would keep the next start from
    // asking.
    if ((!IsUE() || !consentOn) && !Preferences().Has(firstStart)) // a reply that the server still lacks stays marked
        Preferences().SetInt(firstStart, 0);
    Show(multi);
}

void ConsentManager::ShowConsent(ConsentType kind) { Show(kind); }

/// A consent window of the platform's own would answer through the event manager; there is none here.
void ConsentManager::Show(ConsentType form)
{
    // Without a need for consent, no form is loaded and the listeners are just told to go on.
    if (!IsUE() || !consentOn)
        StartRoutine(WaitForConsentReady(), "ready");
    else if (engine::Upper(HubrexBase::GetParameter("NATIVE_CONSENT_WINDOW")) != "TRUE" &&
             engine::Upper(HubrexBase::GetParameter("CUSTOM_CONSENT_WINDOW")) == "TRUE")
        StartRoutine(GetConsentXML(form), "form");
}

engine::Routine ConsentManager::WaitForConsentReady()
{
    // Lets the caller finish its work in this frame before the listeners run. As the routine is
    // named, several calls within one frame lead to a single report.
    co_await engine::EndOfFrame();
    OnConsentReady();
}

engine::Routine ConsentManager::GetConsentXML(ConsentType form)
{
    // The form for all kinds is requested with "formType=multi", the one for advertisements with
    // "formType=single&consentType=3".
    const std::string type = form == multi ? "formType=multi" : "formType=single&consentType=" + engine::ToText(int(form));
    const std::shared_ptr<engine::HttpRequest> request = engine::Http().Get(
        endpoint + "/rest/consent/getxml?" + type + "&appID=" + PercentEncode(HubrexBase::GetParameter(ParameterKeys::AppId)) +
        "&userID=" + userConsentId + "&lang=" + PercentEncode(engine::Machine().language) + "&os=Android");
    co_await engine::Answer(request);
    // After an error nothing is raised and the stored mark stays untouched, so the next start
    // decides anew from the same value.
    if (request->Error().empty())
        ReadForm(request->ShortText(), form == multi);
}

void ConsentManager::ReadForm(const std::string& text, bool privacyPolicy)
{
    TXLogger::Info("ConsentsManager :: custom window xml loaded");
    const std::optional<engine::XmlNode> document = engine::XmlNode::Parse(text);
    // Ids and types are separate lists, paired by position: the third id belongs to the third
    // type. A text that can't be parsed leaves both empty and fails the check below.
    const std::vector<const engine::XmlNode*> ids = document ? document->FindAll("id") : std::vector<const engine::XmlNode*>();
    const std::vector<const engine::XmlNode*> types = document ? document->FindAll("type") : ids;
    // Collected apart from consentsIdsDict, so that a form rejected below leaves no traces there.
    std::map<std::string, ConsentType> asked;
    std::size_t read = 0; // not asked.size(): an id may appear twice
    for (std::size_t i = 0; i < ids.size() && i < types.size(); ++i)
        if (const std::optional<int> kind = engine::ParseInt(types[i]->InnerText()))
            asked[ids[i]->InnerText()] = ConsentType(*kind), ++read;
    // One unusable pair rejects the whole form: with four ids and only three numeric types, read
    // is 3 and nothing is shown. Showing the rest would leave a question out unnoticed.
    if (read == 0 || read < ids.size())
        return TXLogger::Info("Exception during Read XML From file: this is no form of consents");
    for (const auto& [id, kind] : asked)
        consentsIdsDict[id] = kind;
    std::vector<ConsentType> kinds;
    // Takes in the ids of earlier forms too, and a kind appears twice if two ids share it.
    for (const auto& [id, kind] : consentsIdsDict)
        kinds.push_back(kind);
    // Kept before the event is raised, because a listener may fetch the form later through
    // OpenForm, and a window created after the event finds it there as well.
    openForm = std::make_shared<engine::XmlNode>(*document);
    consentXMLReadyEvent.Raise(*openForm, privacyPolicy, kinds);
}

void ConsentManager::SendReply(const Agreements& agreements)
{
    // Cleared at once rather than after the request, so that a form already answered isn't opened
    // again in the meantime.
    openForm = nullptr;
    StartRoutine(SendConsentReply(agreements), "reply");
}

/// Refusals take effect at once, agreements only when the server has stored them.
engine::Routine ConsentManager::SendConsentReply(Agreements agreements)
{
    // The parameter is a copy because the routine outlives the call: the caller's map may be gone
    // before the request has been answered.
    Agreements answer;
    engine::Json agreed = engine::Json::Array(), refused = engine::Json::Array(), all = engine::Json::Array();
    // Agreed ids are collected first, then refused ones. With the ids "a" for analytics and "b"
    // for advertisements and an agreement to analytics alone, agreed is [a], refused is [b] and
    // all is [a, b]. A kind missing from agreements counts as refused.
    for (const bool wanted : {true, false})
        for (const auto& [id, kind] : consentsIdsDict)
            if (const auto given = agreements.find(kind); (given != agreements.end() && given->second) == wanted)
            {
                answer[kind] = wanted;
                // A form may name a kind that this program doesn't know. It is still sent to the
                // server, but gets no entry in consents.
                if (!wanted && consents.contains(kind))
                    consents[kind] = false;
                (wanted ? agreed : refused).Add(id);
                all.Add(id);
            }
    engine::Json reply = engine::Json::Object();
    reply.Set("userID", userConsentId);
    reply.Set("appID", HubrexBase::GetParameter(ParameterKeys::AppId));
    reply.Set("consentIDs", agreed);
    reply.Set("removedIDs", engine::Json::Array());
    reply.Set("changedIDs", all);
    reply.Set("notAgreed", refused);
    reply.Set("acceptedPrivacyPolicy", true);
    Preferences().SetInt(firstStart, 1); // until the server has this reply, its stored answer is outdated: the next start has to ask again
    const std::shared_ptr<engine::HttpRequest> request =
        engine::Http().Post(endpoint + "/rest/consent/saveuser", engine::HttpForm{.fields = {{"data", reply.Write()}}},
                            {{"content-type", "application/vnd.custom-type"}});
    co_await engine::Answer(request);
    // After an error the mark stays 1 and the agreements aren't applied, while the refusals made
    // above remain in force. No ready event follows from here.
    if (!request->Error().empty())
        co_return TXLogger::Info("error while sending reply: " + request->Error());
    // These two keys are what OnUserChoosedConsent reads. All kinds that were asked are listed as
    // required, so a refused one is required but not given.
    engine::Json choice = engine::Json::Object();
    choice.Set("consentTypes", KindList(answer, true));
    choice.Set("requiredConsents", KindList(answer, false));
    GetConsentManager()->UserChooseConsent(choice.Write());
}

void ConsentManager::OnNativeConsentClosed()
{
    Preferences().SetInt("HX_NATIVE_CONSENT_CLOSED", 1);
    // Closing the native window counts as agreement to all four kinds and takes the same way to
    // the server as the answers of a form.
    Agreements all;
    for (const ConsentType kind : allKinds)
        all[kind] = true;
    SendReply(all);
    TXLogger::Info("ConsentManager :: OnNativeConsentClosed");
}

void ConsentManager::OnUserChoosedConsent(const std::string& json)
{
    TXLogger::Info("ConsentManager :: OnUserChoosedConsent :: " + json);
    // The choice is passed on only after the server has stored the reply, so from now on the next
    // start can rely on the server's answer.
    Preferences().SetInt(firstStart, 0);
    const engine::Json choice = engine::Json::Parse(json);
    ParseConsents(choice["requiredConsents"], choice["consentTypes"]);
    OnConsentReady();
}

void ConsentManager::ParseConsentsInfo(const std::string& body)
{
    const engine::Json answer = engine::Json::Parse(body);
    const engine::Json& info = answer["obj"];
    // The server wants a new answer, so its lists are ignored and no ready event is raised here.
    // That happens once the player has replied.
    if (engine::Upper(info["askForConsent"].ScalarText().value_or("")) == "TRUE")
        return ShowConsent(false);
    if (!info.IsObject())
        TXLogger::Warning("WARNING Problem with parsing consent info :: there is none");
    ParseConsents(info["requiredConsents"], info["userActiveGivenTypes"]);
    OnConsentReady();
}

void ConsentManager::ParseConsents(const engine::Json& required, const engine::Json& given)
{
    // A list replaces the earlier one: [0, 3] makes analytics and advertisements required and the
    // other two not. Without a list, the earlier requirements stay.
    if (required.IsArray())
    {
        for (auto& [kind, isRequired] : consentsRequired)
            isRequired = false;
        SetListed(consentsRequired, required);
    }
    // Agreements are only added here. Withdrawn ones have already been set to false in
    // SendConsentReply.
    SetListed(consents, given);
    // An empty list is an answer too: the player agreed to nothing, which IsRefused has to tell
    // apart from not having been asked. Once set, this stays true until the program ends.
    isAnswered = isAnswered || given.IsArray();
}

void ConsentManager::OnConsentReady()
{
    // Call this only after the maps are up to date, since listeners ask HasConsent right away.
    // They must cope with being called repeatedly.
    ConsentsReadyEvent.Raise();
    ConsentForMultiplayerEvent.Raise(HasConsent(multiplayer));
}

std::string ConsentManager::GetUserConsentId(int seed)
{
    const std::string number = engine::ToText(seed);
    // For the seed 7 and a stored id "abc", this hashes "7_abc_7". The result is therefore not
    // userConsentId, which hashes the stored id alone.
    return engine::Md5(number + "_" + ConsentSeed() + "_" + number);
}

void Describe(engine::Names<ConsentManager::ConsentType>& names)
{
    using enum ConsentManager::ConsentType;
    names.Add<analytics, iaps, multiplayer, advertisements, multi>();
}
