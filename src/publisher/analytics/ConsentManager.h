#pragma once

#include "base/util/StringUtils.h"
#include "engine/object/Component.h"
#include "engine/object/EnumNames.h"
#include "engine/object/World.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace engine
{
class Json;
class XmlNode;
}
class HXConsentManager;

/// What the player lets the SDK do with their data. Where the law asks for it, the player is asked at the first start; later
/// the publisher's server knows the answer. Elsewhere, and once the configuration turns consents off, all is allowed.
class ConsentManager : public engine::Component
{
public:
    enum class ConsentType
    {
        analytics = 0,
        iaps = 1,
        multiplayer = 2,
        advertisements = 3,
        multi = 100, ///< a form that asks for all kinds
    };
    using Agreements = std::map<ConsentType, bool>;

    /// Empty before the SDK has started.
    static engine::Handle<ConsentManager> Instance() { return engine::World::Current().Find<ConsentManager>(); }

    engine::Event<> ConsentsReadyEvent; ///< the answers hold; comes again with every change
    engine::Event<bool> ConsentForMultiplayerEvent;
    /// The form has come: it, whether it also asks to accept the privacy policy, and the kinds that it asks for. Whoever shows
    /// it ends with SendReply.
    engine::Event<const engine::XmlNode&, bool, const std::vector<ConsentType>&> consentXMLReadyEvent;

    bool HasConsent(ConsentType kind) const;
    bool IsConsentRequired(ConsentType kind) const;
    /// The player, or the server for them, has said no. Before there is an answer, nothing is allowed and nothing refused.
    bool IsRefused(ConsentType kind) const { return isAnswered && !HasConsent(kind); }
    /// False until the player, or the server for them, has said yes or no where the law asks for it. ConsentsReadyEvent comes then.
    bool IsAnswerKnown() const { return isAnswered || !consentOn || !IsUE(); }
    const Agreements& GetConsents() const { return consents; }
    /// The player is where the law asks for consent.
    bool IsUE() const;
    /// Nobody has to wait for it: who starts earlier hears of the answer by ConsentsReadyEvent.
    bool ConsentsReady() const { return true; }
    engine::Handle<HXConsentManager> GetConsentManager() const { return eventManager; }

    /// From the configuration. Until the flow has started, every configuration starts it.
    bool ConsentsStart() const;
    void ConsentStart(const std::string& newEndpoint, const std::string& newTimeout, const std::string& newEUCountries,
                      const std::string& newStyles);
    void TurnConsentOff() { consentOn = false; }

    /// Asks the player, for the first time or again.
    void ShowConsent(bool changeConsents);
    void ShowConsent(ConsentType kind);
    /// The form that the player hasn't answered yet, if there is one.
    const std::shared_ptr<const engine::XmlNode>& OpenForm() const { return openForm; }
    /// The player has left the form without an answer: the last one holds. Who has given none is asked again.
    void LeaveForm() { openForm = isAnswered ? nullptr : openForm; }
    /// The player's answer for every kind of the form. What isn't agreed to is refused.
    void SendReply(const Agreements& agreements);

    /// A name for the player that leads to no one: 32 hexadecimal digits, others for every seed.
    static std::string GetUserConsentId(int seed);

    // For the windows that ask.
    float timeout = 15; ///< seconds
    std::string styles = "styles";
    std::vector<std::string> euCountries;

protected:
    void OnCreate() override;

private:
    void ApplyConfig(const HX::Utils::StringUtils::Dictionary& config);
    engine::Routine StartWhenCountryIsKnown();
    engine::Routine CheckConsents();
    void Show(ConsentType form);
    engine::Routine WaitForConsentReady();
    engine::Routine GetConsentXML(ConsentType form);
    void ReadForm(const std::string& text, bool privacyPolicy);
    engine::Routine SendConsentReply(Agreements agreements);
    void OnNativeConsentClosed();
    void OnUserChoosedConsent(const std::string& json);
    void ParseConsentsInfo(const std::string& body);
    void ParseConsents(const engine::Json& required, const engine::Json& given);
    void OnConsentReady();

    bool consentStart = false;
    bool consentOn = true;
    bool isAnswered = false;
    std::shared_ptr<const engine::XmlNode> openForm;
    std::string userConsentId;
    std::string endpoint;                               ///< without a slash at its end
    std::map<std::string, ConsentType> consentsIdsDict; ///< what the forms of this run ask for
    Agreements consents;
    Agreements consentsRequired;
    engine::Handle<HXConsentManager> eventManager;
};

void Describe(engine::Names<ConsentManager::ConsentType>& names);
