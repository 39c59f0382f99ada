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

/// The player's consent to the use of their data. Where the law requires it, the player is asked at the first start, and the publisher's
/// server remembers the answer. Elsewhere, or if the configuration turns consents off, everything is allowed.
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

    engine::Event<> ConsentsReadyEvent; ///< the consents are known; raised again with every change
    engine::Event<bool> ConsentForMultiplayerEvent;
    /// The form has arrived. Passes the form, whether it also asks to accept the privacy policy, and the kinds of consent it asks for. The
    /// listener that shows it ends with SendReply or LeaveForm.
    engine::Event<const engine::XmlNode&, bool, const std::vector<ConsentType>&> consentXMLReadyEvent;

    bool HasConsent(ConsentType kind) const;
    bool IsConsentRequired(ConsentType kind) const;
    /// Whether the player has refused, now or in an answer that the server remembers. Without any answer, consent is neither given nor
    /// refused.
    bool IsRefused(ConsentType kind) const { return isAnswered && !HasConsent(kind); }
    /// False while an answer that the law requires is missing. ConsentsReadyEvent follows once it is known.
    bool IsAnswerKnown() const { return isAnswered || !consentOn || !IsUE(); }
    /// Whether the player's country has been found, or doesn't matter since consents are turned off. Before that, HasConsent allows
    /// everything, even what the player has refused at an earlier start.
    bool IsCountryKnown() const;
    const Agreements& GetConsents() const { return consents; }
    /// Whether the player is in a country where the law requires consent.
    bool IsUE() const;
    /// Always true: nothing has to wait, since ConsentsReadyEvent reports later answers.
    bool ConsentsReady() const { return true; }
    static engine::Handle<HXConsentManager> GetConsentManager();

    /// Whether the consent flow has started or isn't needed. Until then, every new configuration starts it.
    bool ConsentsStart() const;
    void ConsentStart(const std::string& newEndpoint, const std::string& newTimeout, const std::string& newEUCountries,
                      const std::string& newStyles);
    void TurnConsentOff() { consentOn = false; }

    /// Asks the player, for the first time or again.
    void ShowConsent(bool changeConsents);
    void ShowConsent(ConsentType kind);
    /// The form that the player hasn't answered yet, if there is one.
    const std::shared_ptr<const engine::XmlNode>& OpenForm() const { return openForm; }
    /// Called when the player leaves the form unanswered: an earlier answer stays valid; without one, the player is asked again.
    void LeaveForm() { openForm = isAnswered ? nullptr : openForm; }
    /// The player's answers to the form. Any kind that isn't agreed to is refused.
    void SendReply(const Agreements& agreements);

    /// Anonymous id of the player: 32 hexadecimal digits, different for every seed.
    static std::string GetUserConsentId(int seed);

    // For the consent windows.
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
    std::string endpoint;                               ///< without a trailing slash
    std::map<std::string, ConsentType> consentsIdsDict; ///< kinds by consent id, from all forms since the start
    Agreements consents;
    Agreements consentsRequired;
};

void Describe(engine::Names<ConsentManager::ConsentType>& names);
