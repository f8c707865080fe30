#pragma once

#include <string>
#include <string_view>

// Every result is in lower-case hex digits.
namespace Backend
{

/// 32 digits that nobody can guess.
std::string RandomToken();
std::string Sha256(std::string_view bytes);
/// HMAC-SHA1.
std::string Signature(std::string_view secret, std::string_view bytes);
bool EqualInConstantTime(std::string_view a, std::string_view b);

} // namespace Backend
