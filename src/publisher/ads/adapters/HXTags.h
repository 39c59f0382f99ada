#pragma once

#include "base/util/TXLogger.h"
#include "engine/data/SystemInfo.h"
#include "engine/object/Component.h"

#include <string>

/// Binding to ad tags that a phone's native code loads. There is no such code here, so no tag is ever ready.
struct HXTagsBinding
{
    using Text = const std::string&;

    static void LoadTag(Text, Text) { TXSDK::Utils::TXLogger::Info("HXTagsBinding LoadInterstitial"); }
    static void ShowTag(Text) { TXSDK::Utils::TXLogger::Info("HXTagsBinding ShowInterstitial"); }
    static bool IsTagReady(Text) { return false; }
};

/// The same for tags in a web view.
struct HXWKTagsBinding
{
    using Text = const std::string&;

    static void LoadWebView(Text url) { engine::OpenAddress(url); }
    static void LoadTag(Text url, Text type) { TXSDK::Utils::TXLogger::Info("HXWKTagsBinding LoadInterstitial: " + url + " : " + type); }
    static void ShowTag(Text type) { TXSDK::Utils::TXLogger::Info("HXWKTagsBinding ShowTag: " + type); }
    static bool IsTagReady(Text) { return false; }
};

/// Receives the native code's reports about tags. Each event carries the placement.
class HXTagsReports : public engine::Component
{
public:
    using Text = const std::string&;

protected:
    void Tell(Text what, Text placement, const engine::Event<Text>& event) const;
};

class HXTagsManager : public HXTagsReports
{
public:
    engine::Event<Text> HXTagsLoadSuccesEvent;
    engine::Event<Text> HXTagsLoadFailEvent;
    engine::Event<Text> HXTagsDisplayDidSucceddEvent;

    void TagLoadDidSucceed(Text placement) { Tell("TagLoadDidSucceed", placement, HXTagsLoadSuccesEvent); }
    void LoadTagDidFail(Text placement) { Tell("LoadTagDidFail", placement, HXTagsLoadFailEvent); }
    void TagDisplayDidSuccedd(Text placement) { Tell("TagDisplayDidSuccedd", placement, HXTagsDisplayDidSucceddEvent); }
};

class HXWKTagsManager : public HXTagsReports
{
public:
    engine::Event<Text> HXWKTagsLoadSuccesEvent;
    engine::Event<Text> HXWKTagsLoadFailEvent;
    engine::Event<Text> HXWKTagsDisplayDidSucceedEvent;

    void TagLoadDidSucceed(Text placement) { Tell("TagLoadDidSucceed", placement, HXWKTagsLoadSuccesEvent); }
    void LoadTagDidFail(Text placement) { Tell("LoadTagDidFail", placement, HXWKTagsLoadFailEvent); }
    void TagDisplayDidSucceed(Text placement) { Tell("TagDisplayDidSucceed", placement, HXWKTagsDisplayDidSucceedEvent); }
};
