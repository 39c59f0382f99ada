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
/// How one counter differs from others.
struct CounterSettings
{
    const char* showKey; ///< remote parameters
    const char* positionKey;
    Utils::Enums::DisplayPositionEnum defaultPosition;
    int lines;
    float width; ///< of the screen's
};

/// A box for testers with figures in it. The configuration says whether it shows, and where; a tap starts it anew.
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
