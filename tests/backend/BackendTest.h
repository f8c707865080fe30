#pragma once

#include "backend/Crypto.h"
#include "backend/Gateway.h"
#include "support/Folders.h"

#include <fstream>
#include <gmock/gmock.h>

namespace Backend
{

/// A gateway on a copy of live/, a database in memory, and a clock that the test sets.
class BackendTest : public testing::Test
{
protected:
    struct Player
    {
        int64_t id = 0;
        std::string token;
        std::string session;
    };

    static constexpr int64_t Monday = 20822; // 4 January 2027
    static constexpr int64_t WeeklyEvent = Monday * 8 + 3;
    static constexpr int64_t DailyEvent = Monday * 8 + 1;

    BackendTest()
    {
        std::filesystem::create_directories(m_folder);
        std::filesystem::copy(SourceRoot() / "live", m_settings.live, std::filesystem::copy_options::recursive);
        m_settings.embedded = false;
        m_settings.clock = [this] { return m_now; };
        m_settings.log = [](const std::string& line) { ADD_FAILURE() << line; };
        Restart();
    }

    void Restart() { m_gateway.emplace(m_settings); }

    void UseFile()
    {
        m_settings.database = m_folder / "backend.db";
        Restart();
    }

    void EditLive(const std::string& name, const std::string& patch)
    {
        const auto file = m_settings.live / name;
        Json content = std::filesystem::exists(file) ? Json::parse(ReadWholeFile(file)) : Json::object();
        content.merge_patch(Json::parse(patch));
        std::ofstream(file) << content;
    }

    /// Only them. The database must be a file, or it forgets everybody.
    void Ban(const std::vector<Player>& players)
    {
        Json ids = Json::array();
        for (const Player& player : players)
            ids.push_back(player.id);
        EditLive("config.json", "{" + Member("banned_users", ids) + "}");
        Restart();
    }

    std::string Envelope(const std::string& message) const
    {
        return R"({"msg":)" + message + R"(,"key":")" + m_settings.key + R"(","hash":")" +
               Signature(m_settings.secret, message) + "\"}";
    }

    /// `members` is JSON text without its braces.
    std::string PostText(const Player& player, const std::string& path, const std::string& members = "")
    {
        const std::string session = player.session.empty() ? "" : R"(,"session_id":")" + player.session + '"';
        return m_gateway->Post(
            path, Envelope("{" + members + (members.empty() ? "" : ",") + R"("app_version":"1.9")" + session + "}"),
            m_language);
    }

    Json Post(const Player& player, const std::string& path, const std::string& members = "")
    {
        return Json::parse(PostText(player, path, members));
    }

    static int Code(const Json& reply) { return reply.contains("error") ? reply["error"]["code"].get<int>() : 0; }

    static std::string Member(const std::string& name, const Json& value) { return '"' + name + "\":" + value.dump(); }

    Json SignIn(const std::string& token)
    {
        return Post({}, "/user/login/login", R"("login":{"type":"guid","token":")" + token + "\"}");
    }

    Player NewPlayer()
    {
        Json user = Post({}, "/user/login/create", R"("login":{"type":"guid"})")["user"];
        const std::string token = user["services"][0]["token"];
        return {user["id"], token, SignIn(token)["login"]["session_id"]};
    }

    Json Score(const Player& player, const Json& score, int64_t event = WeeklyEvent)
    {
        return Post(player, "/event/submit_score", Member("event_id", event) + "," + Member("score", score));
    }

    Json Board(const Player& player, const std::string& request = R"("type":"all_top","max_results":200)")
    {
        const std::string name = Member("name", "event_" + std::to_string(WeeklyEvent));
        return Post(player, "/leaderboards/get", "\"leaderboards\":{" + name + "," + request + "}")["leaderboard"];
    }

    static std::vector<int64_t> Column(const Json& list, const std::string& name)
    {
        std::vector<int64_t> column;
        for (const Json& entry : list)
            column.push_back(entry.at(name).get<int64_t>());
        return column;
    }

    std::filesystem::path m_folder = ScratchFolder() / RandomToken();
    int64_t m_now = Monday * DaySeconds + 3600;
    std::string m_language; // of whoever asks
    Settings m_settings = Settings::Embedded(":memory:", m_folder / "live");
    std::optional<Gateway> m_gateway;
};

} // namespace Backend
