#pragma once

#include "HXProvider.h"

/// The list of providers as text: the type's name, then a line for each,
/// "XX,ExampleNet,ExampleNetProvider,on_idle,ad,2,XX_APP_ID,XX_ZONE_ID,1,XX2,0".
class HXSerializer
{
public:
    /// Lines that can't be read are left out.
    static std::vector<HXProvider> DeserializeHXProviderList(const std::string& text);
    static std::string SerializeHXProviderList(const std::vector<HXProvider>& list);
};
