/*
 * Lists the enumerators of both enums for the engine's names, in the order of the header. PrefKey
 * turns an enumerator into the stored key with engine::NameOf(), so names, not numbers, tie saved
 * values to the code.
 */
#include "PrefNames.h"

void Describe(engine::Names<PrefNames>& names)
{
    // A new enumerator belongs here too, so that the list stays complete.
    names.Add<PrefNames::Default, PrefNames::CameraPosition, PrefNames::GridSize, PrefNames::SteeringSensitivity, PrefNames::LevelName,
              PrefNames::Sound, PrefNames::Music, PrefNames::CameraYaw, PrefNames::CameraPitch, PrefNames::CameraHeight,
              PrefNames::CameraDistance, PrefNames::LastCarSettingsName, PrefNames::AlwaysSkipVideoAdQuestion, PrefNames::LastRateMeDate>();
}

void Describe(engine::Names<PrefNamesInt>& names)
{
    // Default is in both lists. A PrefKey holds only a name and a store, not the enum, so both
    // lead to the same key in the player's store.
    names.Add<PrefNamesInt::Default, PrefNamesInt::GameMode, PrefNamesInt::GameDifficulty, PrefNamesInt::PenalizeCollisions,
              PrefNamesInt::GearBoxState, PrefNamesInt::ManualGearBox, PrefNamesInt::CameraSetting, PrefNamesInt::CarType,
              PrefNamesInt::CameraType, PrefNamesInt::WasHelpOpened, PrefNamesInt::RunsCount, PrefNamesInt::AutoLoadCarSettings,
              PrefNamesInt::StarCount, PrefNamesInt::CrashCountSincePopup, PrefNamesInt::CrashCountSinceAd,
              PrefNamesInt::RetryCountSinceModePopup, PrefNamesInt::WasPromptDisplayed, PrefNamesInt::WasCrossPromoDisplayed,
              PrefNamesInt::SteeringHand, PrefNamesInt::SteeringType, PrefNamesInt::RateMeCompleted, PrefNamesInt::CrashCountSinceAdPopup,
              PrefNamesInt::UseAdPopupInterval, PrefNamesInt::BannerAdvertIconInterval, PrefNamesInt::OutOfTimeCountSincePopup,
              PrefNamesInt::OutOfTimeCountSinceAd, PrefNamesInt::WasMenuSkipped, PrefNamesInt::FirstModeSelectLogged,
              PrefNamesInt::WasCloudInfoDisplayed, PrefNamesInt::IsTwitterFollowed, PrefNamesInt::IsFacebookLiked,
              PrefNamesInt::EndGameBuyNextVehiclePopupSkippedCount, PrefNamesInt::WasRatePopupDisplayed, PrefNamesInt::WasAppRated>();
}
