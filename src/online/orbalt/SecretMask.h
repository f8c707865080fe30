#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// Keeps the application's secret from standing in the content as it is. Whoever has the game can still find it: it
/// names a build, not a player.
namespace Brenzo::Orbalt::SecretMask
{

/// The text that signs requests: two hex digits for each byte.
std::string Reveal(const std::vector<uint8_t>& maskedBytes);
/// Of a secret that is such a text, of at most 16 bytes.
std::vector<uint8_t> Hide(std::string_view hexDigits);

} // namespace Brenzo::Orbalt::SecretMask
