/*
 * Checks which store the agent uses: the player's remote one while it is available, otherwise the
 * device's preferences. The test puts a fake into the static wrapper, flips its availability and
 * then looks into both stores to see where the values went. WasAppRated is the exception that
 * stays on the device.
 */
#include "base/preferences/RemotePrefsAgent.h"

#include "engine/TestServices.h"

#include <gtest/gtest.h>

using PluginAgents::RemotePrefsAgent;
using enum PrefNamesInt;

namespace
{
struct Cloud : RemotePrefs::IRemotePrefsNative
{
    bool available = false;
    int synchronized = 0;
    engine::PreferenceStore values;

    bool isAvailable() const override { return available; }
    void Synchronize() override { ++synchronized; }
    void ResetAllValues() override { values.DeleteAll(); }
    void SetInt(const std::string& key, int value) override { values.SetInt(key, value); }
    void SetString(const std::string& key, const std::string& value) override { values.SetText(key, value); }
    void SetFloat(const std::string& key, float value) override { values.SetFloat(key, value); }
    int GetInt(const std::string& key, int defaultValue) override { return values.Int(key, defaultValue); }
    std::string GetString(const std::string& key, const std::string& defaultValue) override { return values.Text(key, defaultValue); }
    float GetFloat(const std::string& key, float defaultValue) override { return values.Float(key, defaultValue); }
};
}

TEST(RemotePrefsAgent, WritesToOneStoreAlone)
{
    engine::TestServices services;
    auto made = std::make_unique<Cloud>();
    // The agent takes ownership below; this reference stays valid until the reset at the end.
    Cloud& cloud = *made;
    RemotePrefsAgent::remotePrefsWrapper = std::move(made);

    RemotePrefsAgent::SetInt(RunsCount, 3);
    EXPECT_EQ(services.preferences->Int("RunsCount"), 3);

    cloud.available = true;
    // A key absent from the remote store falls back to the device's 3 before the default 7 counts.
    EXPECT_EQ(RemotePrefsAgent::GetInt(RunsCount, 7), 3) << "the player's store has none yet";
    RemotePrefsAgent::SetInt(RunsCount, 4);
    RemotePrefsAgent::SetInt(WasAppRated, 1);
    EXPECT_EQ(RemotePrefsAgent::GetInt(RunsCount), 4);
    // The remote write of 4 left the device's older value alone.
    EXPECT_EQ(services.preferences->Int("RunsCount"), 3);
    EXPECT_EQ(services.preferences->Int("WasAppRated"), 1) << "rated on this device";
    EXPECT_FALSE(cloud.values.Has("WasAppRated"));

    cloud.available = false;
    RemotePrefsAgent::DeleteAll();
    EXPECT_EQ(RemotePrefsAgent::GetInt(RunsCount), 0);
    EXPECT_EQ(cloud.values.Int("RunsCount"), 4) << "out of reach, so out of danger";
    EXPECT_EQ(cloud.synchronized, 0);

    // The wrapper is static and would otherwise carry this fake into later tests.
    RemotePrefsAgent::remotePrefsWrapper.reset();
}
