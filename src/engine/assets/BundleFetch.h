#pragma once

#include "engine/assets/AssetOperation.h"

#include <memory>
#include <string>

namespace engine
{

class WebRequest;

/// A bundle on its way from the web into the cache; one without a version is not kept. LoadedContent asks once a frame
/// how it goes.
class BundleFetch
{
public:
    static void Start(std::shared_ptr<BundleOperation> operation, const std::string& address, std::string name,
                      std::string version, uint32_t checksum);
    static void Update();
    static void Clear();

private:
    bool GoOn(); // false when it is over

    std::shared_ptr<BundleOperation> m_operation;
    std::shared_ptr<WebRequest> m_request;
    std::string m_name;
    std::string m_version;
    uint32_t m_checksum = 0;
};

} // namespace engine
