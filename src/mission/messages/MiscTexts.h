#pragma once

namespace Trevalo
{
/// What the player reads that belongs to no level and no menu.
struct MiscTexts
{
    static constexpr const char* levelEndZoneWarning = "您要离开该区域！请返回";
    static constexpr const char* socialShareMessage =
        "我是Lodrevo 你可能也是，快来看看这款精彩的免费全新停车模拟器游戏，试着打败我的分数吧！";
    static constexpr const char* socialMailTitle = "我是Lodrevo";
};
}
