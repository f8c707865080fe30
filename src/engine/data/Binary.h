#pragma once

#include "engine/data/DataNode.h"

#include <cstddef>
#include <span>
#include <vector>

namespace engine
{

/// The form of content in packed bundles: small, and quick to read. Every text is stored once. Places are left out.
std::vector<std::byte> ToBinary(const DataNode& data);

/// Damaged data is a FormatError, whatever it holds.
DataNode ParseBinary(std::span<const std::byte> bytes);

} // namespace engine
