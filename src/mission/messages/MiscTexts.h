#pragma once

namespace Trevalo
{
/// The game's texts in Chinese, which are the keys of their English translations in content/texts.json. Vehicles' names are in
/// content/vehicles/fleet.json.
struct MiscTexts
{
    // Crashes and rewinding
    static constexpr const char* canRewind = "可倒带!";
    static constexpr const char* wantToRewind = "想要倒带吗?";
    static constexpr const char* anotherGo = "再来一次!";
    static constexpr const char* outOfTime = "没时间了!";
    static constexpr const char* crashed = "撞了!";

    // On the way
    static constexpr const char* finishCourseFirst = "先完成课程";
    static constexpr const char* turnAround = "转身！";
    static constexpr const char* levelEndZoneWarning = "您要离开该区域！请返回";
    static constexpr const char* stopForEmergency = "停！紧急警报！";
    static constexpr const char* extraTime = "奖励时间： +";
    static constexpr const char* seconds = " 秒钟";
    static constexpr const char* go = "冲!";
    static constexpr const char* land = "降落";
    static constexpr const char* landSlowly = "着陆速度必须低于170公里/小时";

    // Following others
    static constexpr const char* seenTooClose = "太近了，他们发现你了";
    static constexpr const char* gotAway = "太远了 他们逃走了!!!";
    static constexpr const char* gettingTooClose = "你靠得太近了";
    static constexpr const char* fallingBehind = "你走得太远了";
    static constexpr const char* gotTooClose = "你靠得太近了!";
    static constexpr const char* fellTooFarBehind = "你离得太远了!";

    // The comfort of the ride
    static constexpr const char* doorsClosed = "关闭的门";
    static constexpr const char* doorLeftOpen = "车门未关";
    static constexpr const char* greenLight = "绿灯";
    static constexpr const char* redLight = "红灯";
    static constexpr const char* goodSpeed = "速度良好";
    static constexpr const char* tooFast = "驾驶速度过快";
    static constexpr const char* roadSign = "路标";
    static constexpr const char* roadSignMissed = "错过路标";
    static constexpr const char* brakedTooHard = "制动过快";
    static constexpr const char* crash = "撞车";
    static constexpr const char* onTime = "按时";
    static constexpr const char* late = "迟到";
    static constexpr const char* seatBelt = "安全带";
    static constexpr const char* indicators = "闪光灯";
    static constexpr const char* doubleLine = "双行";
    static constexpr const char* headlights = "前大灯";
    static constexpr const char* wipers = "雨刮器";

    // The first lesson
    static constexpr const char* welcome = "欢迎前进";
    static constexpr const char* followGreenMarkers = "跟随绿色标记完成关卡>>>";
    static constexpr const char* goLeft = "< < < 往左";
    static constexpr const char* stopHere = "< < <  停在这里";

    // On the end screen
    static constexpr const char* mission = "任务";

    // For sharing
    static constexpr const char* socialShareMessage =
        "我是Lodrevo 你可能也是，快来看看这款精彩的免费全新停车模拟器游戏，试着打败我的分数吧！";
    static constexpr const char* socialMailTitle = "我是Lodrevo";
};
}
