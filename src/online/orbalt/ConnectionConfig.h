#pragma once

#include "engine/assets/Asset.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Brenzo::Orbalt
{

struct SpecialByteArray
{
    ENGINE_RECORD(SpecialByteArray)

    std::vector<uint8_t> Bytes;
};

/// Where the backend is, and how it knows this build.
class ConnectionConfig : public engine::DataAsset
{
    ENGINE_TYPE(ConnectionConfig, engine::DataAsset)

public:
    /// One form for each address, to which paths can be added: "https://Example.org:443/" is "https://example.org".
    static std::string Normalise(std::string address);

    /// Whether the backend is believed when it names this address: never one where others could listen or answer in its
    /// place, or whoever listens on the player's own machine.
    bool MayLeadTo(const std::string& address) const;
    /// Where the backend wants to be asked from now on, if it may lead there.
    void MoveTo(const std::string& address);

    std::string AppKey;              // sent with every request
    SpecialByteArray AppSecretBytes; // masked; signs every request
    std::string ServerURL;           // the handshake may move it elsewhere
};

} // namespace Brenzo::Orbalt
