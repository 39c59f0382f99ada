#pragma once

#include "engine/object/Component.h"

#include <map>
#include <memory>

namespace engine
{
class Texture;
}

/// Pictures by tag, kept in memory only. HXNewResourceManager also caches them on disk.
class HXResourcesManager : public engine::Component
{
public:
    enum class HXResourceType
    {
        bubbles,
        resources,
    };
    using enum HXResourceType;
    using Text = const std::string&;
    using Picture = std::shared_ptr<engine::Texture>;

    // Each load ends with one of these events, perhaps during the call.
    static inline engine::Event<HXResourceType, Text> HXResorcesLoadedEvent;
    static inline engine::Event<HXResourceType, Text> FailToLoadUrlHXResourceEvent;
    static inline engine::Event<HXResourceType, Text> FailToLoadHXResourceEvent;

    static Picture GetResource(Text tag) { return GetResource(resources, tag); }
    static Picture GetResource(HXResourceType type, Text tag);
    static bool HaveResource(Text tag) { return HaveResource(resources, tag); }
    static bool HaveResource(HXResourceType type, Text tag) { return bool(GetResource(type, tag)); }
    static void ClearResource(Text tag) { ClearResource(resources, tag); }
    static void ClearResource(HXResourceType type, Text tag);
    static void ClearResources(HXResourceType type);
    static void ClearResources();
    static void TryLoadResourceFromUrl(Text tag, Text url) { TryLoadResourceFromUrl(resources, tag, url); }
    static void TryLoadResourceFromUrl(HXResourceType type, Text tag, Text url);
    static void TryLoadResourceFromPath(Text tag, Text path) { TryLoadResourceFromPath(resources, tag, path); }
    static void TryLoadResourceFromPath(HXResourceType type, Text tag, Text path);

private:
    using Table = std::map<std::string, Picture, std::less<>>;

    static HXResourcesManager& Instance();
    engine::Routine Load(HXResourceType type, std::string tag, std::string url);
    void Keep(HXResourceType type, Text tag, Picture picture);

    std::map<HXResourceType, Table> tables;
};
