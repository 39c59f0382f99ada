#pragma once

#include "HXProvider.h"

/// The provider list as text: the type name, then one line per provider,
/// "XX,ExampleNet,ExampleNetProvider,on_idle,ad,2,XX_APP_ID,XX_ZONE_ID,1,XX2,0".
class HXSerializer
{
public:
    /// Skips lines that can't be read.
    static std::vector<HXProvider> DeserializeHXProviderList(const std::string& text);
    static std::string SerializeHXProviderList(const std::vector<HXProvider>& list);
};
