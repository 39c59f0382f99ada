#include "HXNativeUtils.h"

#include "NorvelExtension.h"
#include "engine/data/Digest.h"
#include "engine/data/SystemInfo.h"

std::string HXNativeUtils::GetTarvexId()
{
    const std::string& application = engine::Machine().applicationId;
    const std::vector<std::string> parts = NorvelExtension::StringExtensions::SplitWithoutEmpty(application, '.');
    const std::string prefix = parts.size() >= 2 ? parts[0] + "." + parts[1] : application;
    return engine::Md5(prefix + engine::Md5(application + GetAdvertisingId()));
}
