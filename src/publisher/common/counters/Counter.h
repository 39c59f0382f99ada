#pragma once

#include "engine/gui/GuiSkin.h"
#include "engine/math/Rect.h"
#include "engine/object/Component.h"
#include "engine/object/EnumNames.h"

namespace TXSDK
{
namespace Utils
{
namespace Enums
{
/// Row by row from the top.
enum class DisplayPositionEnum
{
    TopLeft,
    TopCenter,
    TopRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    BottomLeft,
    BottomCenter,
    BottomRight,
};
/// By their codes in the configuration: "TLEFT", …
void Describe(engine::Names<DisplayPositionEnum>& names);
}
namespace ScreenInput
{
class TouchArea;
}
}

namespace Testing::Counters
{
/// Settings in which the counters differ.
struct CounterSettings
{
    const char* showKey; ///< remote parameters
    const char* positionKey;
    Utils::Enums::DisplayPositionEnum defaultPosition;
    int lines;
    float width; ///< fraction of the screen's width
};

/// A box with measurements for testers. The configuration decides whether and where it is shown; a tap resets it.
class Counter : public engine::Component
{
public:
    bool IsShown() const { return show; }
    virtual void Show();
    void Hide();
    virtual void Reset() = 0;

protected:
    explicit Counter(const CounterSettings& settings) : settings(settings), position(settings.defaultPosition) {}

    void OnCreate() override;
    void OnGui() override;
    virtual void UpdateParameters();

    std::string displayString;

private:
    Utils::Enums::DisplayPositionEnum ReadPosition() const;
    engine::Rect Place() const;

    const CounterSettings settings;
    Utils::Enums::DisplayPositionEnum position;
    engine::GuiStyle style;
    engine::Handle<Utils::ScreenInput::TouchArea> touchArea;
    bool show = false;
};
}
}
