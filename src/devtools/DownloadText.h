#pragma once

#include "engine/object/Routine.h"

#include <functional>
#include <string>

namespace TXSDK::Testing
{
/// The text at an address, or why there is none.
struct DownloadedText
{
    std::string text;
    std::string error;
};

/// Bytes that can be parsed without a noticeable delay.
constexpr std::size_t largestConfig = 256 * 1024;

/// A server that doesn't answer counts as an error after the timeout of the SDK's configuration.
engine::Routine DownloadText(std::string url, std::size_t largest, std::function<void(const DownloadedText&)> end);
}
