#pragma once

#include "engine/object/Component.h"

#include <string>

/// Receives the answers of the platform's own consent window, if it has one, and of ours.
class HXConsentManager : public engine::Component
{
public:
    engine::Event<> ConsentCloseEvent;
    engine::Event<> NativeConsentCloseEvent; ///< closing that window means agreeing to everything
    engine::Event<> ConsentLoadFailEvent;
    engine::Event<const std::string&> UserChooseConsentEvent;

    void ConsentClose();
    void NativeConsentClose();
    void LoadConsentFail();
    void UserChooseConsent(const std::string& json);
};
