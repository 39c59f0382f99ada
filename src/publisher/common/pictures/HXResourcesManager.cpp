#include "HXResourcesManager.h"

#include "base/util/TXLogger.h"
#include "engine/data/Log.h"
#include "engine/data/ResourceStore.h"
#include "engine/net/Download.h"
#include "engine/object/World.h"
#include "engine/render/Texture.h"
#include "publisher/common/PlatformBase.h"
#include "publisher/common/XmlLoader.h"

using TXSDK::Utils::TXLogger;

namespace
{
const engine::Registered<HXResourcesManager> registered;
}

HXResourcesManager& HXResourcesManager::Instance()
{
    engine::World& world = engine::World::Current();
    if (const engine::Handle<HXResourcesManager> found = world.Find<HXResourcesManager>())
        return *found;
    const engine::Handle<PlatformBase> sdk = world.Find<PlatformBase>();
    return *world.New<HXResourcesManager>("HXResourcesManager", sdk ? engine::Handle(&sdk->Object()) : nullptr);
}

HXResourcesManager::Picture HXResourcesManager::GetResource(HXResourceType type, Text tag)
{
    const Table& table = Instance().tables[type];
    const auto found = table.find(tag);
    return found == table.end() ? nullptr : found->second;
}

void HXResourcesManager::ClearResource(HXResourceType type, Text tag) { Instance().tables[type].erase(tag); }
void HXResourcesManager::ClearResources(HXResourceType type) { Instance().tables[type].clear(); }
void HXResourcesManager::ClearResources() { Instance().tables.clear(); }

void HXResourcesManager::TryLoadResourceFromUrl(HXResourceType type, Text tag, Text url)
{
    if (HaveResource(type, tag))
        HXResorcesLoadedEvent.Raise(type, tag);
    else
        Instance().StartRoutine(Instance().Load(type, tag, url));
}

engine::Routine HXResourcesManager::Load(HXResourceType type, std::string tag, std::string url)
{
    TXLogger::Info("DOwnload icon=" + url);
    if (const Picture picture = co_await engine::PictureFrom(url, XmlLoader::Timeout()))
        co_return Keep(type, tag, picture);
    engine::Log().Warning("WARNING HXResourcesManager : problem with connections");
    FailToLoadUrlHXResourceEvent.Raise(type, tag);
}

void HXResourcesManager::TryLoadResourceFromPath(HXResourceType type, Text tag, Text path)
{
    if (HaveResource(type, tag))
        HXResorcesLoadedEvent.Raise(type, tag);
    else if (Picture picture = engine::Resources().Load<engine::Texture>(path))
        Instance().Keep(type, tag, std::move(picture));
    else
        FailToLoadHXResourceEvent.Raise(type, tag);
}

/// If the tag already has a picture, that one stays.
void HXResourcesManager::Keep(HXResourceType type, Text tag, Picture picture)
{
    tables[type].try_emplace(tag, std::move(picture));
    HXResorcesLoadedEvent.Raise(type, tag);
}
