#pragma once

#include <cstddef>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
/// 32 lower-case hexadecimal digits.
std::string Md5(std::span<const std::byte> bytes);
std::string Md5(std::string_view text);

std::string ToBase64(std::span<const std::byte> bytes);
/// None for anything but whole groups of four with the right padding.
std::optional<std::vector<std::byte>> FromBase64(std::string_view text);

/// Both numbers are big-endian.
struct RsaKey
{
    std::vector<std::byte> modulus;
    std::vector<std::byte> exponent;
};

/// Whether the signature (PKCS #1 v1.5) of the data's SHA-256 digest was made with the matching private key.
bool IsSignedBy(const RsaKey& key, std::span<const std::byte> data, std::span<const std::byte> signature);
}
