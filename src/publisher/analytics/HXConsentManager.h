#pragma once

#include "engine/object/Component.h"

#include <string>

/// Takes the answers of the platform's own consent window, where there is one; ours answers the same way.
class HXConsentManager : public engine::Component
{
public:
    engine::Event<> ConsentCloseEvent;
    engine::Event<> NativeConsentCloseEvent; ///< closing it means agreeing
    engine::Event<> ConsentLoadFailEvent;
    engine::Event<const std::string&> UserChooseConsentEvent;

    void ConsentClose();
    void NativeConsentClose();
    void LoadConsentFail();
    void UserChooseConsent(const std::string& json);
};
