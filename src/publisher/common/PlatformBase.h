#pragma once

#include "HubrexEvents.h"
#include "base/util/StringUtils.h"
#include "engine/object/Component.h"
#include "publisher/common/support/HXDeviceType.h"

#include <array>

/// Where the player is, as the game reports it.
enum class HXGameState
{
    gameplay,
    main_menu,
    store,
};
void Describe(engine::Names<HXGameState>& names);

/// Parts of the SDK that the configuration switches on and off.
enum class HXFunctionality
{
    banners,
    interestitials,
    videos,
    more_games,
    offer_walls,
    interactive_icons,
    game_center,
    facebook,
    Count
};

/// Interface of the platform layer for all parts of the SDK. The platform layer derives from it.
class PlatformBase : public engine::Component, public HubrexEvents
{
public:
    using Dictionary = HX::Utils::StringUtils::Dictionary;

    static inline Event<> ConfigurationWasChangedEvent; ///< new values are in place

    /// The first call starts the SDK. Null once the SDK has been destroyed. Defined in Hubrex.cpp.
    static engine::Handle<PlatformBase> Instance();

    Dictionary LocalParameters;

    /// Initialized, and the configuration has been read or has failed to load.
    bool IsHubrexReady() const;
    bool IsInitialized() const { return isInitialized; }
    float TimePlayed() const { return sessionTime + GameTime().RealNow() - sessionStartTime; } ///< seconds, of all sessions
    bool IsFirstSession() const { return firstSession; }
    bool IsFirstLaunch() const { return firstFirstLaunch; } ///< since the installation
    bool IsInReview() const;
    bool IsFunctionalityEnable(HXFunctionality functionality) const { return functionalityMatrix[int(functionality)]; }
    HXGameState GetGameState() const { return gameState; }
    bool IsInGameplay() const { return inGameplay; } ///< the player is busy: nothing may cover the screen

    virtual void ShowPopup(const std::string& title, const std::string& message, const std::vector<std::string>& buttons) = 0;

    /// For the testers' tools, which share a single lock.
    static void DisableTouchesforTesterGUI();
    static void EnableTouchesforTesterGUI();

    HXDeviceType GetDeviceType() const;
    std::string GetDeviceTypeString() const;
    bool IsOpenGL2Enabled() const;
    std::string GetDeviceLocalization() const { return {}; }

protected:
    bool isInitialized = false;
    bool firstFirstLaunch = false;
    bool firstSession = true;
    bool inGameplay = false;
    HXGameState gameState = HXGameState::main_menu;
    std::array<bool, int(HXFunctionality::Count)> functionalityMatrix{};
    float sessionTime = 0; ///< seconds in the foreground, of all sessions
    float sessionStartTime = 0;

private:
    bool hasTouchLock = false;
};
