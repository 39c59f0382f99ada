#pragma once

#include "AnalyticsServices.h"

/// The way to a second statistics service on phones. Nothing stands behind it here.
class GameAnalyticsBinding
{
public:
    using Text = const std::string&;

    static void GameAnalyticsInitializeWithGameKey(Text, Text) {}
    static void GameAnalyticsSendCustomEvent(Text, std::optional<float> = {}) {}
    static void GameAnalyticsSendProgressEventWithProgressionStatus(GAProgressionStatus, Text, Text, Text, std::optional<int> = {}) {}
    static void GameAnalyticsSendResourcessEvent(GAResourceFlowType, Text, int, Text, Text) {}
    static void GameAnalyticsConfigureDimensions(Text, Text, Text) {}
    static void GameAnalyticsSetDimension1(Text) {}
    static void GameAnalyticsSetDimension2(Text) {}
    static void GameAnalyticsSetDimension3(Text) {}
    static void GameAnalyticsConfigureCurrency(Text, Text) {}
};
