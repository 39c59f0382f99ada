#pragma once

#include "QualityLimits.h"
#include "engine/object/Event.h"

namespace AndroidTools
{
/// How far the device has been rated.
enum class FirstRunState
{
    FirstRun = 0,
    FirstRunNotInGame = 1, ///< the frame rate is being measured; still set at start-up if the program crashed meanwhile
    FirstRunDone = 2,
};

enum class ButtonQualityState
{
    notSet = -1,
    lowQuality = 0,
    hiQuality = 1,
};

/// Saves the performance class whenever it changes, and restores it at the next start.
class AndroidQualityChangeManager : public engine::Living
{
public:
    // Preferences
    static constexpr const char* QualitySelected = "QualitySelected"; ///< −1: none yet
    static constexpr const char* stringFirstRunFPSCheck = "FirstRunFPSCheck";
    static constexpr const char* lowQualityButtonState = "LowQualityButtonState";

    static AndroidQualityChangeManager& Instance();

    QualityLimits limits;
    bool doFPSMesurement = false; ///< measure the frame rate at every start
    bool forceFPSMeasure = false; ///< the same, set by the remote configuration
    bool isInitialized = false;
    bool isFirstChoice = false;         ///< there was no stored class
    engine::Event<> IsInitializedEvent; ///< the stored class is in effect, and the remote configuration's limits are known

    /// Call this once, at start-up.
    void Init();
    bool RunFPSMesurement() const;

    FirstRunState GetFirstRunState() const;
    void ChangeFirstRunState(FirstRunState state);
    ButtonQualityState GetLowQualityButtonState() const;
    void ChangeLowQualityButtonState(ButtonQualityState state);

private:
    void DevicePerformanceInitialized();
    void UpdateParameters();
    void PartInitialized(bool& part);
    void InitializeDone();

    bool initializationDevicePerformance = false;
    bool initializationHubrex = false;
};
}
