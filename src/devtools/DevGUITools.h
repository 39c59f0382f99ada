#pragma once

#include "engine/math/Rect.h"
#include "engine/object/Component.h"

#include <string_view>
#include <vector>

namespace Trevalo
{
/// Buttons for developers, opened by clicks in the screen's corners while the shop is open. The server's configuration sets the order of
/// the corners.
class DevGUITools : public engine::Component
{
public:
    static engine::Handle<DevGUITools> Instance();

    void Init();
    bool IsOpen() const { return isConsoleOpen; }

    /// "BL;TR;": squares in the corners, in pixels from the lower left. Empty if the text contains anything else.
    static std::vector<engine::Rect> Squares(std::string_view order, float screenWidth, float screenHeight);

protected:
    void OnCreate() override { Object().SurviveSceneLoads(); }
    void OnUpdate() override;
    void OnGui() override;

private:
    void ProcessTouch(engine::Vector2 position);
    void Clear();

    std::string order; ///< empty: the buttons can't be opened
    std::size_t nextSquare = 0;
    bool isConsoleOpen = false;
};
}
