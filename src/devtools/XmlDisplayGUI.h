/*
 * Declares a table screen that keeps its own sorted copy of the entries and draws only between
 * Show and Hide.
 */
#pragma once

#include "base/util/StringUtils.h"
#include "engine/data/Text.h"
#include "engine/gui/GuiSkin.h"
#include "engine/object/Component.h"

#include <map>

namespace TXSDK::Testing
{
/// A table of keys and values, sorted by key, below the testers' buttons.
class XmlDisplayGUI : public engine::Component
{
public:
    using Dictionary = HX::Utils::StringUtils::Dictionary;

    void Show(const Dictionary& dict, const std::string& newHeaderKey, const std::string& newHeaderValue);
    // Keeps the headers now in place, KEY and VALUE at first. They go in as copies, so the
    // parameters don't refer to the fields being assigned.
    void Show(const Dictionary& dict) { Show(dict, std::string(headerKey), std::string(headerValue)); }
    void Hide();

protected:
    void OnGui() override;

private:
    bool show = false;
    std::string headerKey = "KEY";
    std::string headerValue = "VALUE";
    std::map<std::string, std::string, engine::NameOrder> sortedDictionary;
    float scrollPosition = 0;
    engine::GuiStyle backgroundStyle;
};
}
