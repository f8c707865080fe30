#pragma once

#include <cstddef>
#include <filesystem>
#include <optional>
#include <span>
#include <string>

namespace engine
{

/// Where the packed bundles lie.
std::filesystem::path ContentFolder();
/// What the game stores for its player, and what it can fetch again; by XDG unless the engine was told otherwise. Both
/// exist after the call. An account without a home is a base::Error.
std::filesystem::path DataFolder();
std::filesystem::path CacheFolder();

/// None when it cannot be read.
std::optional<std::string> ReadWholeFile(const std::filesystem::path& path);
/// Replaces a file as a whole: a crash leaves the old one or the new one. False when it cannot be written.
bool WriteWholeFile(const std::filesystem::path& path, std::span<const std::byte> bytes);

} // namespace engine
