#pragma once

namespace Trevalo
{
/// The order in which services are initialised at start-up.
enum class StartupStep
{
    BeforeSdk, ///< once, before the SDK starts; the rest when a part of start-up has completed
    Scenes,
    GameDifficulty,
    DevicePerformance,
    Wallet,
    InstalledApps,
    StatsTracking,
    VideoAds,
    AdvertIcons,
    CustomPluginAgent,
    AdManager,
    DevGUITools,
    Statistics,
    GameStateAgent,
    SocialAgent,
    ControllerMenuSupport,
    AsyncMultiplayer,
};

/// Registers a service for initialisation at start-up, in the service's source file: `const StartupService service(StartupStep::Statistics,
/// [] { StatisticsManager::Instance().Init(); });` Start-up has two parts that complete independently, so this is called twice: subscribe
/// only the first time.
class StartupService
{
public:
    using Init = void (*)();

    StartupService(StartupStep step, Init init);

    /// An error in one is logged, and the others follow.
    static void InitBeforeSdk();
    static void InitAll();
};
}
