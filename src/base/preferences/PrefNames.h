/*
 * Gives the game's preferences fixed names in two groups, by the type of their values. The
 * enumerator's name becomes the key through PrefKey: after a renaming, values saved under the old
 * key are no longer found, whereas a new order doesn't affect them.
 */
#pragma once

#include "engine/object/EnumNames.h"

/// Names of preferences that hold floats and texts.
enum class PrefNames
{
    Default,
    CameraPosition,
    GridSize,
    SteeringSensitivity,
    LevelName,
    Sound,
    Music,
    CameraYaw,
    CameraPitch,
    CameraHeight,
    CameraDistance,
    LastCarSettingsName,
    AlwaysSkipVideoAdQuestion,
    LastRateMeDate,
};
void Describe(engine::Names<PrefNames>& names);

/// Names of preferences that hold whole numbers and switches.
enum class PrefNamesInt
{
    Default,
    GameMode,
    GameDifficulty,
    PenalizeCollisions,
    GearBoxState,
    ManualGearBox,
    CameraSetting,
    CarType,
    CameraType,
    WasHelpOpened,
    RunsCount,
    AutoLoadCarSettings,
    StarCount,
    CrashCountSincePopup,
    CrashCountSinceAd,
    RetryCountSinceModePopup,
    WasPromptDisplayed,
    WasCrossPromoDisplayed,
    SteeringHand,
    SteeringType,
    RateMeCompleted,
    CrashCountSinceAdPopup,
    UseAdPopupInterval,
    BannerAdvertIconInterval,
    OutOfTimeCountSincePopup,
    OutOfTimeCountSinceAd,
    WasMenuSkipped,
    FirstModeSelectLogged,
    WasCloudInfoDisplayed,
    IsTwitterFollowed,
    IsFacebookLiked,
    EndGameBuyNextVehiclePopupSkippedCount,
    WasRatePopupDisplayed,
    // The one preference here that PrefKey keeps on the device, so it isn't shared through the
    // cloud save.
    WasAppRated,
};
void Describe(engine::Names<PrefNamesInt>& names);
