#include "backend/Crypto.h"
#include "backend/Gateway.h"
#include "support/Folders.h"

#include <cstdlib>

using namespace Backend;

namespace
{

/// A backend with one player in it.
class Target
{
public:
    Target()
    {
        const Json user =
            Json::parse(Send("/user/login/create", R"({"app_version":"1","login":{"type":"guid"}})")).at("user");
        const std::string token = user["services"][0]["token"];
        const std::string login = R"({"app_version":"1","login":{"type":"guid","token":")" + token + "\"}}";
        m_session = Json::parse(Send("/user/login/login", login)).at("login").at("session_id");
    }

    /// "SESSION" in the message stands for the player's.
    std::string Post(std::string_view path, std::string message)
    {
        constexpr std::string_view place = "SESSION";
        if (const size_t at = message.find(place); at != std::string::npos)
            message.replace(at, place.size(), m_session);
        return Send(path, message);
    }

private:
    std::string Send(std::string_view path, const std::string& message)
    {
        return m_gateway.Post(path, R"({"msg":)" + message + R"(,"key":")" + m_settings.key + R"(","hash":")" +
                                        Signature(m_settings.secret, message) + "\"}");
    }

    static Settings MakeSettings()
    {
        Settings settings = Settings::Embedded(":memory:", SourceRoot() / "live");
        settings.embedded = false;
        settings.clock = [] { return int64_t{1799024400}; };
        settings.log = [](const std::string&) { std::abort(); }; // only of its own failures
        return settings;
    }

    Settings m_settings = MakeSettings();
    Gateway m_gateway{m_settings};
    std::string m_session;
};

} // namespace

/// A path, and in the next line what a client has signed: the answer is JSON, and the backend has no failure of its
/// own.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    static Target& target = *new Target();
    const std::string_view text(reinterpret_cast<const char*>(data), size);
    const size_t end = std::min(text.find('\n'), text.size());
    if (!Json::accept(target.Post(text.substr(0, end), std::string(text.substr(std::min(end + 1, text.size()))))))
        std::abort();
    return 0;
}
