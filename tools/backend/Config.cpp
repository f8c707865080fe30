#include "backend/Crypto.h"
#include "backend/Services.h"

#include <zlib.h>

namespace Backend
{
namespace
{

Reply Handshake(const Call& call)
{
    return Json{{"address", call.address}};
}

Reply TellTime(const Call& call)
{
    return Json{{"utc", call.now}};
}

Json PayloadRecord(const Call& call, const std::string& resource, const std::string& bytes)
{
    const std::string url = call.address + "/bundles/" + resource + std::string(BundleEnding);
    const uint32_t crc = crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size());
    const int64_t version = ParseId(call.live.resources.at(resource).at("Version"));
    // The client keeps a stored address until the hash changes, and an embedded server's port does at every start.
    const std::string hash = Sha256(Json::array({url, crc, version}).dump());
    return {{"guid", resource},  {"id", version}, {"url", url},        {"hash", hash},
            {"alias", resource}, {"crc", crc},    {"version", version}};
}

/// Always all of them: the client drops what a reply does not name.
Reply GetResources(const Call& call)
{
    Json resources = Json::array();
    for (const auto& [name, table] : call.live.resources)
    {
        Json resource{{"resource_name", name}, {"key_values", table}};
        if (const auto bundle = call.live.bundles.find(name); bundle != call.live.bundles.end())
            resource["payload"] = PayloadRecord(call, name, bundle->second);
        resource["resource_version"] = Sha256(resource.dump());
        resources.push_back(resource);
    }
    return Json{{"resources", resources}};
}

} // namespace

Routes ConfigRoutes()
{
    return {
        {"/handshake", {Access::Anyone, Handshake}},
        {"/time", {Access::Anyone, TellTime}},
        {"/app_config/get", {Access::Anyone, GetResources}},
    };
}

} // namespace Backend
