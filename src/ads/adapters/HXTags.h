#pragma once

#include "sdk/support/TXLogger.h"

#include <string>

/// Ad tags by way of a phone's native side. There is none here: no tag ever gets ready.
struct HXTagsBinding
{
    using Text = const std::string&;

    static void LoadTag(Text, Text) { TXSDK::Utils::TXLogger::Info("HXTagsBinding LoadInterstitial"); }
    static void ShowTag(Text) { TXSDK::Utils::TXLogger::Info("HXTagsBinding ShowInterstitial"); }
    static bool IsTagReady(Text) { return false; }
};

/// The same in a web view.
struct HXWKTagsBinding
{
    using Text = const std::string&;

    static void LoadTag(Text url, Text type) { TXSDK::Utils::TXLogger::Info("HXWKTagsBinding LoadInterstitial: " + url + " : " + type); }
    static void ShowTag(Text type) { TXSDK::Utils::TXLogger::Info("HXWKTagsBinding ShowTag: " + type); }
    static bool IsTagReady(Text) { return false; }
};
