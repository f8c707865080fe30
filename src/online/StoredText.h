#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Keeps a secret out of the save's plain text: encrypted with a key in a file of its own beside the save, which only
/// the player's user account may read. A copy of the whole folder can still be used.
namespace StoredText
{

/// Throws base::Error when the key cannot be kept.
std::string Protect(std::string_view text);
/// None for what this key did not protect.
std::optional<std::string> Reveal(std::string_view protectedText);

} // namespace StoredText
