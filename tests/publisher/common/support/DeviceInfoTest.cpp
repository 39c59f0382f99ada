/*
 * Checks small device services of the publisher's code: the test for weak devices, the vibration
 * switch, the country and language tables, and the frame rate counter. The counter needs a world
 * and a started Hubrex, and it appears once the configuration asks for it.
 */
#include "publisher/common/support/DeviceInfo.h"

#include "engine/TestWorld.h"
#include "engine/gui/Gui.h"
#include "engine/render/Screen.h"
#include "publisher/common/counters/FPSCounter.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/CountryCodes.h"
#include "publisher/sdk/platform/PlatformHubrex.h"

#include <gtest/gtest.h>

using namespace engine;
using TXSDK::Utils::Device::DeviceInfo;

TEST(DeviceInfo, TellsWeakDevices)
{
    TestWorld world;
    struct Case
    {
        int cores, memory, graphics;
        bool good;
    };
    // The first case sits exactly on all three limits and passes. Each of the others misses one
    // limit by one, and plenty of the rest does not make up for it.
    for (const Case& c : {Case{4, 1500, 200, true}, {3, 9000, 900, false}, {8, 1499, 900, false}, {8, 9000, 199, false}})
    {
        DeviceInfo::GetDeviceInfoData().ProcessorCores = c.cores;
        DeviceInfo::GetDeviceInfoData().SystemMemorySize = c.memory;
        DeviceInfo::GetDeviceInfoData().GraphicsMemorySize = c.graphics;
        EXPECT_EQ(DeviceInfo::IsGoodDevice(false), c.good);
    }
}

TEST(Vibration, TheGameCanSwitchItOff)
{
    using enum TXSDK::Utils::Enums::VibrationLevel;
    using TXSDK::Utils::Device::Vibration;
    Hubrex::Vibrate(High);
    Hubrex::DisableOnDemandVibration();
    Hubrex::Vibrate(Highest);
    // The level keeps the last vibration let through, so Highest, asked for while the switch was
    // off, leaves High in place.
    EXPECT_EQ(Vibration::selectedLevel, High);
    Hubrex::EnableOnDemandVibration();
    Hubrex::Vibrate(Low);
    EXPECT_EQ(Vibration::selectedLevel, Low);
}

TEST(CountryCodes, KnowTheSdksCountriesAndLanguages)
{
    EXPECT_EQ(ConvertISO3ToISO2("deu"), "DE");
    EXPECT_EQ(ConvertISO3ToISO2("ZWE"), "ZW");
    // A real country code that the table lacks falls back to US.
    EXPECT_EQ(ConvertISO3ToISO2("TJK"), "US");
    EXPECT_EQ(ConvertCountryToISOCode("SerboCroatian"), "sh");
    // Language names are not matched in lower case, unlike the codes above, so this gets the
    // fallback en instead of de.
    EXPECT_EQ(ConvertCountryToISOCode("german"), "en");
}

TEST(FPSCounter, MeasuresAndShowsWhereTheConfigurationSays)
{
    TestWorld world;
    Hubrex::StartHubrex();
    const Handle<TXSDK::FPSCounter> counter = TXSDK::FPSCounter::Instance();
    // Three seconds of 0.02 give 50 frames per second, then one second of 0.1 gives 10.
    world.Run(3, 0.02f);
    world.Run(1, 0.1f);
    EXPECT_NEAR(counter->MaxFPS(), 50, 2);
    EXPECT_NEAR(counter->MinFPS(), 10, 2);
    EXPECT_FALSE(counter->IsShown());

    Hubrex::Instance()->platformHubrex->UpdateConfiguration({{"HX_SHOW_FPS", "true"}, {"HX_FPS_POS", "mright"}});
    world.Frame();
    world.Frame();
    ASSERT_EQ(world.Get<Gui>().Commands().size(), 1u);
    const Rect at = world.Get<Gui>().Commands()[0].at;
    // The position mright puts the text against the right edge at half the height.
    EXPECT_FLOAT_EQ(at.Right(), float(Screen::Current().width));
    EXPECT_FLOAT_EQ(at.Center().y, float(Screen::Current().height) / 2);
}
