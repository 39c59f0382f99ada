#pragma once

#include "Params.h"
#include "PlatformCalls.h"

/// Operations of the facade that the rest of the SDK needs too.
class HubrexBase : protected PlatformCalls
{
public:
    using Dictionary = PlatformBase::Dictionary;

    static constexpr std::string_view Version = TXSDK::SDKVersion::Version;

    static bool IsHubrexReady() { return To(&PlatformBase::IsHubrexReady); }
    static bool IsFirstSession() { return To(&PlatformBase::IsFirstSession); }
    static HXGameState GetGameState();
    static bool IsInGameplay() { return To(&PlatformBase::IsInGameplay); }

    /// These return an empty text for a missing key or value.
    static std::string GetRemoteParameter(const std::string& key);
    static std::string GetLocalParameter(const std::string& key);
    /// The remote parameter, or else the local one.
    static std::string GetParameter(const std::string& key);
    static std::string GetLocalParameterKey(const std::string& value);

    /// Whether this version is newer than the one in the store.
    static bool IsInReview() { return To(&PlatformBase::IsInReview); }
    static bool IsFunctionalityEnable(HXFunctionality functionality) { return To(&PlatformBase::IsFunctionalityEnable, functionality); }

    /// Answered by PopupButtonClickEvent.
    static void ShowPopup(const std::string& title, const std::string& message, const std::vector<std::string>& buttons)
    {
        To(&PlatformBase::ShowPopup, title, message, buttons);
    }
    static void ShowPopup(const std::string& title, const std::string& message, const std::string& button)
    {
        ShowPopup(title, message, std::vector{button});
    }

    static HXDeviceType GetDeviceType() { return To(&PlatformBase::GetDeviceType); }
    static std::string GetDeviceTypeString() { return To(&PlatformBase::GetDeviceTypeString); }
    static bool IsOpenGL2Enabled() { return To(&PlatformBase::IsOpenGL2Enabled); }
    static std::string GetDeviceLocalization() { return To(&PlatformBase::GetDeviceLocalization); }
};
