/*
 * Extracts an RSA public key from Base64 text and checks signatures with it. GetPublicKey leads a
 * DerReader through the nested parts: outer sequence, algorithm, bit string, inner sequence,
 * modulus and exponent. Each step consumes the bytes it has read, so the order of the calls is the
 * order of the format. A key that can't be read yields no value, and verification then returns
 * false.
 */
#include "HXSecurityUtils.h"

#include "TXLogger.h"

#include <algorithm>

namespace HX::Utils
{
namespace
{
constexpr int sequence = 0x30;
constexpr int bitString = 0x03;
constexpr int integer = 0x02;

/// Reads the parts of a key in DER form one by one. Returns none for a part that is too short or of another kind.
class DerReader
{
public:
    explicit DerReader(std::span<const std::byte> rest) : rest(rest) {}

    /// Length of the part that begins here. Supports only the long forms, since no real key is short enough for the short one.
    std::optional<std::size_t> Begin(int tag)
    {
        // Four bytes are required up front because the wide form reads rest[3].
        if (rest.size() < 4 || rest[0] != std::byte(tag) || (rest[1] != std::byte(0x81) && rest[1] != std::byte(0x82)))
            return std::nullopt;
        const bool isWide = rest[1] == std::byte(0x82);
        // 0x81 announces one length byte and 0x82 two, high byte first: 30 82 01 22 means 0x0122 =
        // 290 bytes. Only the header is consumed, so the content comes next.
        const std::size_t length = isWide ? std::size_t(rest[2]) << 8 | std::size_t(rest[3]) : std::size_t(rest[2]);
        rest = rest.subspan(isWide ? 4 : 3);
        return length <= rest.size() ? std::optional(length) : std::nullopt;
    }
    // Moves on only if the bytes match; otherwise the position stays.
    bool Take(std::span<const std::byte> wanted)
    {
        if (rest.size() < wanted.size() || !std::ranges::equal(rest.first(wanted.size()), wanted))
            return false;
        rest = rest.subspan(wanted.size());
        return true;
    }
    // The count must not exceed what is left; Modulus and Exponent check that before calling.
    std::vector<std::byte> Take(std::size_t count)
    {
        const std::vector<std::byte> taken(rest.begin(), rest.begin() + count);
        rest = rest.subspan(count);
        return taken;
    }
    std::optional<std::vector<std::byte>> Modulus()
    {
        const std::optional<std::size_t> length = Begin(integer);
        // An empty number is refused because its first byte is read below.
        if (!length || !*length)
            return std::nullopt;
        std::vector<std::byte> number = Take(*length);
        // A 2048-bit modulus with its top bit set takes 257 bytes here and 256 without the zero.
        if (number[0] == std::byte(0)) // padding that keeps the number positive
            number.erase(number.begin());
        return number;
    }
    // Unlike the other parts, the exponent is short enough for a single length byte: 65537 is
    // stored as 02 03 01 00 01. The size is tested first, so that the subtraction can't wrap
    // around.
    std::optional<std::vector<std::byte>> Exponent()
    {
        if (rest.size() < 2 || rest[0] != std::byte(integer) || std::size_t(rest[1]) > rest.size() - 2)
            return std::nullopt;
        const std::size_t length = std::size_t(rest[1]);
        rest = rest.subspan(2);
        return Take(length);
    }

private:
    std::span<const std::byte> rest;
};

/// "This is an RSA key."
constexpr unsigned char algorithm[] = {0x30, 0x0D, 0x06, 0x09, 0x2A, 0x86, 0x48, 0x86, 0xF7, 0x0D, 0x01, 0x01, 0x01, 0x05, 0x00};
}

std::optional<engine::RsaKey> HXSecurityUtils::GetPublicKey(std::string_view keyText)
{
    // Logs the number of the step that failed, which tells where in the key reading stopped.
    const auto fail = [](const char* where) {
        TXSDK::Utils::TXLogger::Info(std::string("RSACryptoServiceProvider GetPublicKey ") + where);
        return std::nullopt;
    };
    // Text that isn't Base64 becomes an empty list, which fails at step "1". The reader only views
    // these bytes, so they have to outlive it.
    const std::vector<std::byte> bytes = engine::FromBase64(keyText).value_or(std::vector<std::byte>());
    constexpr std::byte noPadding[] = {std::byte(0)};
    DerReader reader(bytes);
    if (!reader.Begin(sequence))
        return fail("1");
    if (!reader.Take(std::as_bytes(std::span(algorithm))))
        return fail("1.5");
    if (!reader.Begin(bitString))
        return fail("2");
    // A bit string's content begins with the number of unused bits at its end, which has to be 0
    // here.
    if (!reader.Take(noPadding))
        return fail("3");
    if (!reader.Begin(sequence))
        return fail("4");
    const auto modulus = reader.Modulus();
    if (!modulus)
        return fail("5");
    const auto exponent = reader.Exponent();
    if (!exponent)
        return fail("6");
    return engine::RsaKey{*modulus, *exponent};
}

bool HXSecurityUtils::VerifyRSADataWithSHA256(Bytes data, Bytes signature, std::string_view keyText)
{
    const std::optional<engine::RsaKey> key = GetPublicKey(keyText);
    return key && engine::IsSignedBy(*key, data, signature);
}

// Arrays of different lengths are unequal, two empty ones are equal.
bool HXSecurityUtils::CompareBytearrays(Bytes a, Bytes b) { return std::ranges::equal(a, b); }
}
