#pragma once

#include "engine/object/World.h"

#include <string>

/// What the player lets the SDK do with their data. So far nobody is asked, so nothing is allowed unless the configuration
/// turns consents off.
class ConsentManager : public engine::Component
{
public:
    enum class ConsentType
    {
        analytics = 0,
        advertisements = 3,
    };

    static engine::Handle<ConsentManager> Instance() { return engine::World::Current().Find<ConsentManager>(); }

    engine::Event<> ConsentsReadyEvent;

    /// The player is where the law asks for consent. Nobody has found out yet.
    bool IsUE() const { return false; }
    bool ConsentsReady() const { return true; }
    bool ConsentsStart() const { return isStarted; }
    bool HasConsent(ConsentType) const { return isOff; }
    void ConsentStart(const std::string&, const std::string&, const std::string&, const std::string&) { isStarted = true; }
    void TurnConsentOff()
    {
        isOff = true;
        ConsentsReadyEvent.Raise();
    }

private:
    bool isStarted = false;
    bool isOff = false;
};
