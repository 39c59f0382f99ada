/*
 * Computes MD5 digests as text, converts bytes to and from Base64, and checks RSA signatures
 * through OpenSSL. The functions keep no state between calls. OpenSSL's objects are held by owning
 * pointers that free them on every path, and a key is rebuilt from its two numbers for each
 * signature check.
 */
#include "Digest.h"

#include <array>
#include <memory>

#include <openssl/core_names.h>
#include <openssl/evp.h>
#include <openssl/param_build.h>

namespace engine
{
namespace
{
constexpr std::string_view digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

// Turns a C free function into a deleter type without state, so that an Owned pointer needs no
// stored function pointer.
template <auto Free>
struct Freer
{
    template <class T>
    void operator()(T* thing) const
    {
        Free(thing);
    }
};
template <class T, auto Free>
using Owned = std::unique_ptr<T, Freer<Free>>;

const unsigned char* Plain(std::span<const std::byte> bytes) { return reinterpret_cast<const unsigned char*>(bytes.data()); }

// Null when OpenSSL can't build the key; the caller has to test for that.
Owned<EVP_PKEY, EVP_PKEY_free> MakeKey(const RsaKey& key)
{
    const Owned<BIGNUM, BN_free> modulus(BN_bin2bn(Plain(key.modulus), int(key.modulus.size()), nullptr));
    const Owned<BIGNUM, BN_free> exponent(BN_bin2bn(Plain(key.exponent), int(key.exponent.size()), nullptr));
    // The builder only refers to the two numbers until OSSL_PARAM_BLD_to_param copies them, so
    // they have to live at least that long.
    const Owned<OSSL_PARAM_BLD, OSSL_PARAM_BLD_free> builder(OSSL_PARAM_BLD_new());
    OSSL_PARAM_BLD_push_BN(builder.get(), OSSL_PKEY_PARAM_RSA_N, modulus.get());
    OSSL_PARAM_BLD_push_BN(builder.get(), OSSL_PKEY_PARAM_RSA_E, exponent.get());
    const Owned<OSSL_PARAM, OSSL_PARAM_free> parameters(OSSL_PARAM_BLD_to_param(builder.get()));
    const Owned<EVP_PKEY_CTX, EVP_PKEY_CTX_free> context(EVP_PKEY_CTX_new_from_name(nullptr, "RSA", nullptr));
    EVP_PKEY* made = nullptr;
    if (EVP_PKEY_fromdata_init(context.get()) == 1)
        EVP_PKEY_fromdata(context.get(), &made, EVP_PKEY_PUBLIC_KEY, parameters.get());
    return Owned<EVP_PKEY, EVP_PKEY_free>(made);
}
}

std::string Md5(std::span<const std::byte> bytes)
{
    std::array<unsigned char, 16> digest{};
    EVP_Digest(bytes.data(), bytes.size(), digest.data(), nullptr, EVP_md5(), nullptr);
    std::string text;
    for (const unsigned char byte : digest)
        text.append({"0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]});
    return text;
}

std::string Md5(std::string_view text) { return Md5(std::as_bytes(std::span(text))); }

std::string ToBase64(std::span<const std::byte> bytes)
{
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (std::size_t i = 0; i < bytes.size(); i += 3)
    {
        // Bytes past the end count as 0, which fills up the last group. The single byte 0x4D gives
        // the group 0x4D0000 and the digits "TQAA"; the two that carry no data are then
        // overwritten, giving "TQ==".
        const auto byte = [&](std::size_t k) { return i + k < bytes.size() ? unsigned(bytes[i + k]) : 0u; };
        const unsigned group = byte(0) << 16 | byte(1) << 8 | byte(2);
        text.append({digits[group >> 18], digits[group >> 12 & 63], digits[group >> 6 & 63], digits[group & 63]});
    }
    const std::size_t missing = (3 - bytes.size() % 3) % 3;
    return text.replace(text.size() - missing, missing, missing, '=');
}

std::optional<std::vector<std::byte>> FromBase64(std::string_view text)
{
    if (text.size() % 4 != 0)
        return std::nullopt;
    const std::size_t missing = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    std::vector<std::byte> bytes;
    bytes.reserve(text.size() / 4 * 3);
    unsigned group = 0;
    for (std::size_t i = 0; i < text.size(); ++i)
    {
        // Padding counts as the digit 0. An equals sign anywhere else isn't among the digits and
        // makes the text invalid.
        const std::size_t digit = i < text.size() - missing ? digits.find(text[i]) : 0;
        if (digit == std::string_view::npos)
            return std::nullopt;
        // Older digits are shifted up and never cleared; the mask with 255 below keeps them out of
        // the bytes.
        group = group << 6 | unsigned(digit);
        if (i % 4 == 3)
            for (const int shift : {16, 8, 0})
                bytes.push_back(std::byte(group >> shift & 255));
    }
    // Gives each byte sequence just one accepted text: "TQ==" ends in the group 0x4D0000 and
    // passes, while "TR==" ends in 0x4D1000, has a bit set in the low 16 and is refused.
    if (group & ((1u << 8 * missing) - 1)) // the unused bits must be 0
        return std::nullopt;
    bytes.resize(bytes.size() - missing);
    return bytes;
}

bool IsSignedBy(const RsaKey& key, std::span<const std::byte> data, std::span<const std::byte> signature)
{
    const Owned<EVP_PKEY, EVP_PKEY_free> made = MakeKey(key);
    const Owned<EVP_MD_CTX, EVP_MD_CTX_free> context(EVP_MD_CTX_new());
    // OpenSSL returns 0 for a wrong signature and may return negative numbers for other errors, so
    // only exactly 1 counts as success.
    return made && EVP_DigestVerifyInit(context.get(), nullptr, EVP_sha256(), nullptr, made.get()) == 1 &&
           EVP_DigestVerify(context.get(), Plain(signature), signature.size(), Plain(data), data.size()) == 1;
}
}
