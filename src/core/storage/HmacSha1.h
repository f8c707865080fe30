#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string_view>

namespace Brenzo::Core::Storage
{

/// Signs bytes with a fixed key (HMAC-SHA1). What depends on the key alone is computed once, which makes the signature
/// of a short record several times cheaper.
class HmacSha1
{
public:
    using Hash = std::array<uint8_t, 20>;

    explicit HmacSha1(std::string_view key);

    Hash Sign(std::span<const uint8_t> bytes, std::span<const uint8_t> moreBytes = {}) const;

private:
    using State = std::array<uint32_t, 5>; // of the hash, after the key's block
    State m_inner;
    State m_outer;
};

} // namespace Brenzo::Core::Storage
