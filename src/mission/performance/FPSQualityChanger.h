#pragma once

#include "FrameRateMean.h"
#include "engine/object/Component.h"

#include <string>

namespace AndroidTools
{
/// Rates a device that has not been rated yet: by its memory, then by the frame rate in the menu and in the first level. It also
/// initialises the AndroidQualityChangeManager. Start-up creates it, and it survives scene loads.
class FPSQualityChanger : public engine::Component
{
public:
    std::string qualityChangeMenuName; ///< offers lower quality on a slow device; empty: lowered without asking
    float frequency = 0.5f;            ///< real seconds between samples

    // Samples of this measurement
    float AverageFPS = 0;
    float MinFPS = 0;
    float MaxFPS = 0;

    static void Describe(engine::Fields<FPSQualityChanger>& fields);

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnPause(bool) override;
    void OnDestroy() override;

private:
    using Test = engine::Routine (FPSQualityChanger::*)();

    void Initialize();
    void HandleLoadSceneFinished(const std::string& sceneName);
    void HandleGameStarted();
    void Begin(Test begun);
    engine::Routine StartMemuTest();
    engine::Routine StartGameTest();
    engine::Routine Measure();
    engine::Routine FPS();
    void AddSample(float fps);
    void ResetCount();

    Performance::FrameRateMean rate;
    int secondsCounter = 0; ///< number of samples
    bool mesureFPS = true;
    Test test = nullptr; ///< the test in progress, if any
};
}
