/*
 * Names the platforms that the SDK's helpers tell apart, including an unknown one.
 */
#pragma once

namespace TXSDK::Utils::Enums
{
enum class PlatformEnum
{
    IOS,
    Android,
    Amazon,
    AppleTV,
    Editor,
    MacOS,
    StandaloneWindows,
    Unknown,
};
}
