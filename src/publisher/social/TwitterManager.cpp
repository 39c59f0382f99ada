/*
 * Registers the Twitter components with the engine and gives the desktop provider its working
 * parts: it hangs itself under the object that initializes it, and hands out a picture folder
 * inside the persistent data path.
 */
#include "TwitterManager.h"
#include "KeltoFacebookSDKPlugin.h"

#include "base/util/TXLogger.h"
#include "engine/data/File.h"
#include "engine/data/FileStore.h"
#include "engine/data/Path.h"
#include "publisher/common/PartOfSdk.h"

using TXSDK::Utils::TXLogger;

namespace
{
// The Facebook plugin's header is included for this registration alone.
const engine::Registered<TwitterManager, MacOSTwitterProvider, KeltoFacebookSDKPlugin> registered;
}

void TwitterManager::noop() { PartOfSdk<TwitterManager>("TwitterManager"); }

void MacOSTwitterProvider::Initialize(engine::SceneObject& parent, const std::vector<std::string>&)
{
    TXLogger::Info("Start Twitter Initialization");
    Object().SetParent(&parent);
    TXLogger::Info("Finish Twitter Initialization");
}

std::string MacOSTwitterProvider::GetResourcesDirectoryPath()
{
    const std::string folder = engine::JoinPath(engine::Files().persistentData, "Twitter");
    engine::CreateFolder(folder);
    return folder;
}
