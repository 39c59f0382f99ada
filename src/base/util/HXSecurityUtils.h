#pragma once

#include "engine/data/Digest.h"

namespace HX::Utils
{
/// Checks that data come from the owner of a key.
class HXSecurityUtils
{
public:
    using Bytes = std::span<const std::byte>;

    /// The key that comes with the program: none.
    static std::string GetPubKey() { return {}; }
    /// An RSA signature (PKCS #1 v1.5) of the data's SHA-256 digest. False when the text is no key.
    static bool VerifyRSADataWithSHA256(Bytes data, Bytes signature, std::string_view keyText);
    /// Reads an X.509 public key from Base64; errors go to the SDK's log.
    static std::optional<engine::RsaKey> GetPublicKey(std::string_view keyText);
    static bool CompareBytearrays(Bytes a, Bytes b);
};
}
