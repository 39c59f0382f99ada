/*
 * Offers the platform's statistics as static calls, so that callers need no AnalyticsServices
 * object. Each function hands a pointer to the matching member and its arguments to To, inherited
 * from PlatformCalls, and returns nothing. No state is kept and no argument is checked here.
 * Protected inheritance hides To from callers.
 */
#pragma once

#include "AnalyticsServices.h"
#include "publisher/common/PlatformCalls.h"

/// The facade's operations for the platform's own statistics.
class HubrexAnalytics : protected PlatformCalls
{
public:
    using Text = AnalyticsServices::Text;
    using Texts = AnalyticsServices::Texts;
    using Dictionary = AnalyticsServices::Dictionary;

    // Default values have to be declared here, because a pointer to a member function carries none
    // and To needs the full list of arguments.
    static void LogEvent(Text eventName, const Dictionary& parameters = {}) { To(&AnalyticsServices::LogEvent, eventName, parameters); }
    static void LogGAEvent(const Texts& parameters) { To(&AnalyticsServices::LogGAEvent, parameters); }
    // Has a differently named target because a pointer to an overloaded member could be ambiguous.
    static void LogGAEvent(const Texts& parameters, float value) { To(&AnalyticsServices::LogGAEventWithValue, parameters, value); }
    static void LogGAProgressionEvent(GAProgressionStatus status, Text progression1, Text progression2, Text progression3,
                                      std::optional<int> score = {})
    {
        // The score stays optional on its way, so "no score" remains distinct from a score of 0.
        To(&AnalyticsServices::LogGAProgressionEvent, status, progression1, progression2, progression3, score);
    }
    static void LogGAResourcessEvent(GAResourceFlowType flowType, Text currency, int amount, Text itemType, Text itemId)
    {
        To(&AnalyticsServices::LogGAResourcessEvent, flowType, currency, amount, itemType, itemId);
    }
    /// A purchase with real money.
    static void LogGABusinessEvent(Text currency, int amount, Text itemType, Text itemId)
    {
        To(&AnalyticsServices::LogGABusinessEvent, currency, amount, itemType, itemId);
    }
    static void SetGADimension1(GADimensionDef1 value) { To(&AnalyticsServices::SetGADimension1, value); }
    static void SetGADimension2(GADimensionDef2 value) { To(&AnalyticsServices::SetGADimension2, value); }
    static void SetGADimension3(GADimensionDef3 value) { To(&AnalyticsServices::SetGADimension3, value); }
    static void LogFiksuEvent(Text eventName) { To(&AnalyticsServices::LogFiksuEvent, eventName); }
    static void SendView(Text appScreen) { To(&AnalyticsServices::SendView, appScreen); }
    static void SendEvent(Text category, Text action, Text label, std::int64_t value = 0, Text key = {}, Text val = {})
    {
        // A call with only category, action and label passes the value 0 and two empty texts.
        To(&AnalyticsServices::SendEvent, category, action, label, value, key, val);
    }
    static void SendTiming(Text category, std::int64_t intervalInMilliseconds)
    {
        // The interval is in milliseconds, so one and a half seconds is 1500.
        To(&AnalyticsServices::SendTiming, category, intervalInMilliseconds);
    }
    static void SetKey(Text key, Text value) { To(&AnalyticsServices::SetKey, key, value); }
    static void EnableAdvertisingIdCollection() { To(&AnalyticsServices::EnableAdvertisingIdCollection); }
    static void ClearKey(Text key) { To(&AnalyticsServices::ClearKey, key); }
    static void SetDryRun(bool mode) { To(&AnalyticsServices::SetDryRun, mode); }
    static void CreateTransaction(Text transactionId, Text affiliation, float revenue, float tax, float shipping, Text currencyCode)
    {
        To(&AnalyticsServices::CreateTransaction, transactionId, affiliation, revenue, tax, shipping, currencyCode);
    }
    static void CreateItem(Text transactionId, Text name, Text sku, Text category, float price, int quantity, Text currencyCode)
    {
        // The transaction's id is passed on as given; nothing here checks that CreateTransaction
        // was called with it.
        To(&AnalyticsServices::CreateItem, transactionId, name, sku, category, price, quantity, currencyCode);
    }
};
