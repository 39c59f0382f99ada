/*
 * Accepts the calls of a statistics service and drops their arguments, so that callers need no
 * platform checks of their own. There is no state, and the calls may come in any order.
 */
#pragma once

#include "AnalyticsServices.h"

/// Binding to a second statistics service, which exists only on phones. These calls do nothing.
class GameAnalyticsBinding
{
public:
    using Text = const std::string&;

    static void GameAnalyticsInitializeWithGameKey(Text, Text) {}
    // Without a value, the optional is empty, which keeps "no value" distinct from 0.
    static void GameAnalyticsSendCustomEvent(Text, std::optional<float> = {}) {}
    static void GameAnalyticsSendProgressEventWithProgressionStatus(GAProgressionStatus, Text, Text, Text, std::optional<int> = {}) {}
    static void GameAnalyticsSendResourcessEvent(GAResourceFlowType, Text, int, Text, Text) {}
    static void GameAnalyticsConfigureDimensions(Text, Text, Text) {}
    static void GameAnalyticsSetDimension1(Text) {}
    static void GameAnalyticsSetDimension2(Text) {}
    static void GameAnalyticsSetDimension3(Text) {}
    static void GameAnalyticsConfigureCurrency(Text, Text) {}
};
