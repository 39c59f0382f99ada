#pragma once

#include "engine/gui/GuiSkin.h"
#include "engine/object/Component.h"

#include <string>
#include <vector>

namespace TXSDK::Testing
{
/// A long text below the testers' buttons, to be read, copied or opened in a browser.
class TextDisplayGUI : public engine::Component
{
public:
    void Show(const std::string& title, const std::string& url, const std::string& text);
    void Hide();

protected:
    void OnGui() override;

private:
    /// Measures the height of each piece of text, once for each width.
    void Measure(float width, const engine::GuiStyle& style);

    bool show = false;
    std::string headerValue = "Cross Promo Config url";
    std::string sourceUrl;
    std::string fullText;
    std::vector<std::string> textToDisplay;
    std::vector<float> heights;
    float measuredWidth = 0;
    float scrollPosition = 0;
    engine::GuiStyle backgroundStyle;
};
}
