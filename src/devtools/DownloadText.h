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

/// As many keys as can be read without a hitch.
constexpr std::size_t largestConfig = 256 * 1024;

/// Whoever never answers counts as an error after the time that the SDK gives its configuration.
engine::Routine DownloadText(std::string url, std::size_t largest, std::function<void(const DownloadedText&)> end);
}
