/*
 * Finds the title for an app id in the list held by the current world's instance, and falls back
 * to the id itself if there is no entry.
 */
#include "HXMGAppList.h"

#include "engine/object/World.h"

#include <algorithm>

HXMGAppList& HXMGAppList::Instance() { return engine::World::Current().Get<HXMGAppList>(); }

std::string HXMGAppList::TitleOf(const std::string& appId)
{
    const std::vector<HXMGAppInfo>& apps = Instance().mgAppList;
    const auto found = std::ranges::find(apps, appId, &HXMGAppInfo::appId);
    return found == apps.end() ? appId : found->title;
}
