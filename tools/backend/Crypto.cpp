/*
 * Wraps OpenSSL's random bytes, SHA-256 and HMAC-SHA1, whose raw results go through one hex
 * conversion, and compares texts in constant time. Where the library fails to fill a buffer, an
 * exception is thrown, so no caller gets digits made from unset bytes.
 */
#include "backend/Crypto.h"

#include <openssl/crypto.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>
#include <openssl/sha.h>
#include <span>
#include <stdexcept>

namespace Backend
{
namespace
{

std::string Hex(std::span<const unsigned char> bytes)
{
    constexpr std::string_view digits = "0123456789abcdef";
    std::string text;
    // The high half comes first: the byte 0xaf becomes "af".
    for (const unsigned char byte : bytes)
        text += {digits[byte >> 4], digits[byte & 15]};
    return text;
}

const unsigned char* Unsigned(std::string_view bytes)
{
    return reinterpret_cast<const unsigned char*>(bytes.data());
}

} // namespace

std::string RandomToken()
{
    unsigned char bytes[16];
    if (RAND_bytes(bytes, sizeof bytes) != 1)
        throw std::runtime_error("The system gives no random numbers");
    return Hex(bytes);
}

std::string Sha256(std::string_view bytes)
{
    unsigned char digest[SHA256_DIGEST_LENGTH];
    if (!SHA256(Unsigned(bytes), bytes.size(), digest))
        throw std::runtime_error("SHA-256 is not available");
    return Hex(digest);
}

std::string Signature(std::string_view secret, std::string_view bytes)
{
    unsigned char digest[SHA_DIGEST_LENGTH];
    if (!HMAC(EVP_sha1(), secret.data(), static_cast<int>(secret.size()), Unsigned(bytes), bytes.size(), digest,
              nullptr))
        throw std::runtime_error("HMAC-SHA1 is not available");
    return Hex(digest);
}

// The lengths must match first, since CRYPTO_memcmp reads a.size() bytes of both; only the content
// is compared in constant time.
bool EqualInConstantTime(std::string_view a, std::string_view b)
{
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

} // namespace Backend
