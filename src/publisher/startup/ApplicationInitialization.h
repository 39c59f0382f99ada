#pragma once

#include "base/preferences/NativeDataStorage.h"
#include "engine/object/Component.h"

#include <set>

namespace Trevalo
{
/// Starts the SDK and the player's storage. Whenever one of the two is there, it sets up the game's services; the first time
/// it then leaves the loading scene for the menu. Other components wait for it:
/// `NowOrOnce(ApplicationInitialization::IsInitialized(), ApplicationInitialization::InitializedEvent, …)`.
class ApplicationInitialization : public engine::Component
{
public:
    static inline engine::Event<> InitializedEvent; ///< comes twice
    static inline engine::Event<> Refresh;          ///< the SDK's configuration was read again

    /// Makes one in a scene that has none.
    static void InitInstance() { Instance(); }
    static bool IsInitialized() { return Instance()->isInitialized; }

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    using NativeDataStorage = Tarvex::SDK::NativeDataStorage;
    enum class InitializationPart
    {
        HX,   ///< the SDK is ready
        SAVE, ///< the storage can be used, or can't be reached
    };

    static engine::Handle<ApplicationInitialization> Instance();
    void OpenStorage();
    void HandleDataStorageStateChange(NativeDataStorage::SystemState newState);
    void OnPartInitialize(InitializationPart part);
    static void LeaveLoadingScene();

    NativeDataStorage::SystemState currentSaveState{};
    std::set<InitializationPart> completed;
    bool isInitialized = false;
};
}
