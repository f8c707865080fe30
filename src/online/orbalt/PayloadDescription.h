#pragma once

#include "core/json/JsonValue.h"

#include <cstdint>
#include <optional>
#include <string>

namespace Brenzo::Orbalt
{

/// A file that a message or a part of the configuration brings along.
struct PayloadDescription
{
    /// None when a member is missing.
    static std::optional<PayloadDescription> CreateFromDataTree(const Core::JsonMap& record);
    Core::JsonMap ToDataTree() const;
    std::string ToString() const;

    std::string GUID;
    std::string Alias;
    std::string URL;
    std::string Hash;
    int32_t ID = 0;
    int32_t Version = 0;
    uint32_t CRC = 0;
};

} // namespace Brenzo::Orbalt
