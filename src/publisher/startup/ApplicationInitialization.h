#pragma once

#include "base/preferences/NativeDataStorage.h"
#include "engine/object/Component.h"

#include <set>

namespace Trevalo
{
/// Starts the SDK and the player's storage. As soon as either is ready, it sets up the game's services and moves from the loading scene to
/// the menu; for the second one it sets them up again. Other components wait for it: `NowOrOnce(ApplicationInitialization::IsInitialized(),
/// ApplicationInitialization::InitializedEvent, …)`.
class ApplicationInitialization : public engine::Component
{
public:
    static inline engine::Event<> InitializedEvent; ///< raised twice: for the SDK and for the storage
    static inline engine::Event<> Refresh;          ///< the SDK has read its configuration

    /// Creates the component if there is none.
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
    void HandleSignIn();
    void HandleDataStorageStateChange(NativeDataStorage::SystemState newState);
    void OnPartInitialize(InitializationPart part);
    static void LeaveLoadingScene();

    NativeDataStorage::SystemState currentSaveState{};
    std::set<InitializationPart> completed;
    bool isInitialized = false;
};
}
