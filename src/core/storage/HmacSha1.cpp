// The calls that can go on from a saved state are deprecated; the ones that took their place cost eight times as much.
#define OPENSSL_SUPPRESS_DEPRECATED

#include "core/storage/HmacSha1.h"

#include <algorithm>
#include <openssl/sha.h>

namespace Brenzo::Core::Storage
{

namespace
{

using Block = std::array<uint8_t, SHA_CBLOCK>;

// Runs the one padded block through SHA-1 without the closing step, so the five words can serve as
// a starting point later. The key comes by value because the pad is applied in place.
std::array<uint32_t, 5> HashKeyBlock(Block key, uint8_t pad)
{
    for (uint8_t& byte : key)
        byte ^= pad;
    SHA_CTX hash;
    SHA1_Init(&hash);
    SHA1_Transform(&hash, key.data());
    return {hash.h0, hash.h1, hash.h2, hash.h3, hash.h4};
}

SHA_CTX GoOnFrom(const std::array<uint32_t, 5>& state)
{
    SHA_CTX hash;
    hash.h0 = state[0];
    hash.h1 = state[1];
    hash.h2 = state[2];
    hash.h3 = state[3];
    hash.h4 = state[4];
    // The key's block counts as 512 bits, since SHA1_Final puts the total length into the padding.
    hash.Nl = SHA_CBLOCK * 8; // bits hashed so far
    hash.Nh = 0;
    hash.num = 0;
    return hash;
}

} // namespace

HmacSha1::HmacSha1(std::string_view key)
{
    Block block{};
    // A key of more than 64 bytes is replaced by its 20-byte hash; a shorter one is filled up with
    // zeros.
    if (key.size() > block.size())
        SHA1(reinterpret_cast<const uint8_t*>(key.data()), key.size(), block.data());
    else
        std::ranges::copy(key, block.begin());
    m_inner = HashKeyBlock(block, 0x36);
    m_outer = HashKeyBlock(block, 0x5C);
}

HmacSha1::Hash HmacSha1::Sign(std::span<const uint8_t> bytes, std::span<const uint8_t> moreBytes) const
{
    Hash result;
    SHA_CTX hash = GoOnFrom(m_inner);
    SHA1_Update(&hash, bytes.data(), bytes.size());
    SHA1_Update(&hash, moreBytes.data(), moreBytes.size());
    SHA1_Final(result.data(), &hash);

    // The outer pass hashes the 20 bytes of the inner one. Both start from copies, so the saved
    // states stay usable for the next record.
    hash = GoOnFrom(m_outer);
    SHA1_Update(&hash, result.data(), result.size());
    SHA1_Final(result.data(), &hash);
    return result;
}

} // namespace Brenzo::Core::Storage
