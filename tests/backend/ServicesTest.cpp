#include "backend/BackendTest.h"

namespace Backend
{

using testing::ElementsAre;
using testing::HasSubstr;

TEST_F(BackendTest, OnlyTheEmbeddedServerSurvivesAGarbledDatabase)
{
    std::ofstream(m_folder / "backend.db") << std::string(5000, 'x');
    EXPECT_THROW(UseFile(), DatabaseFailure);

    m_settings.embedded = true;
    m_settings.log = [](const std::string&) {};
    Restart();
    EXPECT_TRUE(std::filesystem::exists(m_folder / "backend.db.damaged"));
}

TEST_F(BackendTest, WhoIsUnknownToARestoredDatabaseGetsTheirAccountBack)
{
    const Player player = NewPlayer();
    Restart(); // in memory, so it has forgotten everybody
    NewPlayer();
    const Json login = SignIn(player.token)["login"];
    EXPECT_EQ(login["user"]["id"], player.id) << "or a ban, or a letter, would now be for somebody else";
    EXPECT_EQ(login["user"]["services"][0]["primary"], true);
    EXPECT_EQ(SignIn(player.token)["login"]["user"]["id"], login["user"]["id"]);
    EXPECT_EQ(Code(SignIn("0")), 50001);
}

TEST_F(BackendTest, OneDamagedByteInTheHeadOfTheDatabaseLeavesThePlayerABackend)
{
    UseFile();
    const Player player = NewPlayer();
    m_gateway.reset();
    const std::string whole = ReadWholeFile(m_settings.database);
    m_settings.embedded = true;
    m_settings.log = [](const std::string&) {};
    for (size_t place = 15; place < 100; ++place)
    {
        std::string damaged = whole;
        damaged[place] = '\x09';
        std::ofstream(m_settings.database) << damaged;
        ASSERT_NO_THROW(Restart()) << place;
        ASSERT_EQ(SignIn(player.token)["login"]["user"]["id"], player.id) << place;
        m_gateway.reset();
    }
}

TEST_F(BackendTest, ADatabaseIsSetAsideOnlyForItsOwnFaultsAndOverNoOther)
{
    m_settings.database = m_folder / "backend.db";
    m_settings.embedded = true;
    m_settings.log = [](const std::string&) {};
    const auto countFiles = [&] {
        return std::ranges::count_if(std::filesystem::directory_iterator(m_folder), [](const auto& entry) {
            return entry.path().filename().string().find('-') == std::string::npos; // SQLite's helpers
        });
    };
    const auto before = countFiles();
    for (const char* content : {"first", "second", "third"})
    {
        std::ofstream(m_settings.database) << content;
        Restart();
        m_gateway.reset();
    }
    std::filesystem::remove(m_settings.database);
    std::filesystem::create_directory(m_settings.database);
    Restart();
    m_gateway.reset();
    EXPECT_EQ(countFiles(), before + 5);
    EXPECT_EQ(ReadWholeFile(m_folder / "backend.db.damaged"), "first");

    const auto expectRefusal = [&](const std::string& reason) {
        EXPECT_THAT([this] { Restart(); }, testing::ThrowsMessage<std::exception>(HasSubstr(reason)));
        EXPECT_EQ(countFiles(), before + 5);
    };
    {
        Database other(m_settings.database);
        other.Run("PRAGMA locking_mode = EXCLUSIVE");
        other.Run("BEGIN IMMEDIATE");
        expectRefusal("locked");
    }
    {
        Database later(m_settings.database);
        later.Run("PRAGMA user_version = 99");
        later.Run("PRAGMA application_id = 1129119843"); // the mark and the version
    }
    expectRefusal("newer");
}

TEST_F(BackendTest, NobodyElseOnTheMachineReadsTheDatabase)
{
    using enum std::filesystem::perms;
    const auto rights = [&](const char* ending) {
        return std::filesystem::status(m_settings.database.string() + ending).permissions();
    };
    UseFile();
    NewPlayer();
    for (const char* ending : {"", "-wal", "-shm"})
        EXPECT_EQ(rights(ending), owner_read | owner_write) << ending;
    for (const bool embedded : {false, true})
    {
        m_gateway.reset();
        std::filesystem::permissions(m_settings.database, group_read | others_read, std::filesystem::perm_options::add);
        m_settings.embedded = embedded;
        Restart();
        NewPlayer();
        for (const char* ending : {"", "-wal", "-shm"})
            EXPECT_EQ(rights(ending), owner_read | owner_write) << ending << ", as an earlier version left it";
    }

    const char* const setAside[] = {".damaged", ".damaged-wal", ".damaged3"};
    for (const char* ending : setAside)
        std::ofstream(m_settings.database.string() + ending) << "players";
    Restart();
    for (const char* ending : setAside)
        EXPECT_EQ(rights(ending), owner_read | owner_write) << ending;
}

TEST_F(BackendTest, PlayersAreToldTheAddressTheyAskedAt)
{
    const auto told = [&](const std::string& host) {
        return Json::parse(m_gateway->Post("/handshake", Envelope(R"({"app_version":"1.9"})"), "", host))["address"];
    };
    m_settings.port = 8080;
    Restart();
    EXPECT_EQ(told("127.0.0.1:8080"), "http://127.0.0.1:8080");
    EXPECT_EQ(told("game.test"), "https://game.test") << "by a proxy";
    EXPECT_EQ(told(""), "http://127.0.0.1:8080");
    EXPECT_EQ(told("\"\xff/"), "http://127.0.0.1:8080");
    m_settings.address = "https://other.test";
    Restart();
    EXPECT_EQ(told("game.test"), "https://other.test");
}

/// One that each version wrote stays here.
TEST_F(BackendTest, EarlierDatabasesKeepAllTheyHold)
{
    m_settings.database = m_folder / "backend.db";
    std::filesystem::copy(SourceRoot() / "tests/backend/databases/version-1.db", m_settings.database);
    Restart();
    const Json login = SignIn("075b38181171e864227a5b89b55db3d7")["login"];
    EXPECT_EQ(login["user"]["alias"], "Odile");
    EXPECT_EQ(login["user"]["id"], 1);
    const Player player{1, {}, login["session_id"]};
    EXPECT_THAT(PostText(player, "/user/state/load"), HasSubstr(R"({"gold":275,"name":"Žluťoučký"})"));
    EXPECT_THAT(Column(Board(player), "score"), ElementsAre(1234));
}

TEST_F(BackendTest, OtherLoginsNeedAChecker)
{
    const std::string ann = R"("payload":{"gamerProfileId":"ann","gamerAccessToken":"ann"})";
    EXPECT_EQ(Code(Post({}, "/user/v2/create", ann)), 50003);
    EXPECT_EQ(Code(Post({}, "/user/v1/login", ann)), 50001);

    m_settings.checkToken = [](const std::string&, const std::string& token) { return std::optional(token); };
    Restart();
    const Json id = Post({}, "/user/v1/create", ann)["user"]["id"];
    EXPECT_EQ(Post({}, "/user/v2/login", ann)["login"]["user"]["id"], id);
    EXPECT_EQ(Code(Post({}, "/user/v2/login", R"("payload":{"gamerProfileId":"ann","gamerAccessToken":"bo"})")), 50001);

    const Player player = NewPlayer();
    EXPECT_EQ(Code(Post(player, "/user/login/attach", R"("login":{"type":"corvane","token":"ann"})")), 50002);
    Json user = Post(player, "/user/login/upgrade", R"("login":{"type":"google","token":"bo"})")["login"]["user"];
    ASSERT_EQ(user["services"].size(), 2u);
    for (const Json& service : user["services"])
        EXPECT_EQ(service.contains("primary"), service["type"] == "google");
}

TEST_F(BackendTest, SessionsAreNeededAndEndWhenUnused)
{
    const Player busy = NewPlayer(), idle = NewPlayer();
    EXPECT_EQ(Code(Post({}, "/user/state/load")), 1100);
    EXPECT_EQ(Code(Post({1, "", RandomToken()}, "/user/state/load")), 1100);
    for (int step = 0; step < 2; ++step)
    {
        m_now += 16 * DaySeconds;
        EXPECT_EQ(Code(Post(busy, "/user/state/load")), 0);
    }
    EXPECT_EQ(Code(Post(idle, "/user/state/load")), 1100);
    EXPECT_EQ(SignIn(idle.token)["login"]["user"]["id"], idle.id);
}

TEST_F(BackendTest, ASaveMustNameTheStoredVersionAndComesBackByteForByte)
{
    const Player player = NewPlayer();
    const std::string data = R"({"z":1.50,"svt":639012345678901234,"a":{"y":"\",}","b":[]}})";
    const auto state = [](const Json& version, const std::string& text) {
        return "\"state\":{" + Member("version", version) + ",\"data\":" + text + "}";
    };
    EXPECT_EQ(PostText(player, "/user/state/load"), R"({"state":{}})");
    const Json version = Post(player, "/user/state/update", state("lost", data))["state"]["version"];
    EXPECT_EQ(Post(player, "/user/state/update", state("lost", "{}"))["conflict"]["version"], version);
    EXPECT_EQ(Code(Post(player, "/user/state/update", state(version, "[]"))), 30003);
    const std::string huge = "{" + Member("a", std::string(70'000, 'x')) + "}";
    EXPECT_EQ(Code(Post(player, "/user/state/update", state(version, huge))), 30002);
    EXPECT_THAT(PostText(player, "/user/state/load"), HasSubstr(data));
    EXPECT_EQ(PostText(NewPlayer(), "/user/state/load"), R"({"state":{}})");
    EXPECT_NE(Post(player, "/user/state/resolve", state(version, "{}")).at("state").at("version"), version);
}

TEST_F(BackendTest, AliasesAreCheckedAndSqlStaysText)
{
    const Player player = NewPlayer();
    const auto name = [&] { return SignIn(player.token)["login"]["user"]["alias"].get<std::string>(); };
    const std::string first = name();
    for (const char* alias : {"",
                              "123456789012345678901",
                              "<s=9999>",
                              "a\nb",
                              "a\u0085",
                              " \u00a0\u200b",
                              "\u202eeliM dloC",
                              "a\u061cb",
                              "\u2067a\u2069",
                              "a\u2028b",
                              "Cold Mile",
                              "coldmile",
                              " COLD  MILE ",
                              "Cold\u00a0Mile",
                              "Cold\u3000Mile",
                              "Co\u200bld Mi\u200dle",
                              "\uff23\uff4f\uff4c\uff44 \uff2d\uff49\uff4c\uff45",
                              "CoId MiIe",
                              "C0ld_M1le",
                              "\u0421\u043eld Mil\u0435",
                              "Cold \U0001f415Mile", // which the game does not draw
                              "Co\u3164ld Mi\u0332le",
                              "The Cold Mile Team"})
        EXPECT_EQ(Code(Post(player, "/user/alias", Member("alias", alias))), 1004) << alias;
    EXPECT_EQ(name(), first);
    for (const char* alias :
         {"ääääääääääääääääääää", "Mile High", "Cold", "Milena", "مريم", "Мила", "冷たい道", "🐕", ";-)"})
        EXPECT_EQ(Code(Post(player, "/user/alias", Member("alias", alias))), 0) << alias;

    const std::string sql = "';DROP TABLE users--";
    Post(player, "/user/alias", Member("alias", sql));
    Post(player, "/public/user/state/update", Member("state", sql));
    Post(player, "/event/submit_score",
         Member("event_id", WeeklyEvent) + ",\"score\":1," + Member("score_metadata", sql));
    Json entry = Board(player, R"("type":"ranks","ranks":[1,2],"with_states":true,"score_metadata":true)").at(0);
    for (const char* name : {"alias", "public_state", "score_metadata"})
        EXPECT_EQ(entry[name], sql);
    EXPECT_EQ(Post({}, "/public/user/state/get", Member("users", {7, player.id}))["states"][0]["state"], sql);
}

TEST_F(BackendTest, WhoHasANameThatNobodyMayHaveIsCalledSurvivor)
{
    UseFile();
    const Player player = NewPlayer();
    Database database(m_settings.database);
    for (const std::string alias : {"Cold Mile", "\x80", "a\xff", "\xf0"}) // from earlier versions, or a damaged disk
    {
        database.Run("UPDATE users SET alias = ?", {alias});
        EXPECT_THAT(SignIn(player.token)["login"]["user"]["alias"], testing::StartsWith("Survivor")) << alias;
    }
}

TEST_F(BackendTest, WhatAllCanReadIsShortAndEachIsToldOnce)
{
    UseFile();
    const Player player = NewPlayer();
    const std::string event = Member("event_id", WeeklyEvent), score = event + ",\"score\":1,";
    for (const std::string& text : {std::string(1025, 'x'), std::string("a\x01")})
    {
        EXPECT_EQ(Code(Post(player, "/public/user/state/update", Member("state", text))), 1004);
        EXPECT_EQ(Code(Post(player, "/event/submit_score", score + Member("score_metadata", text))), 1004);
    }
    const std::string longest(1024, 'x');
    Post(player, "/public/user/state/update", Member("state", longest));
    Post(player, "/event/submit_score", score + Member("score_metadata", longest));
    const std::string fullRead = R"("type":"ranks","ranks":[1,1,1],"with_states":true,"score_metadata":true)";
    const Json board = Board(player, fullRead);
    ASSERT_EQ(board.size(), 1u);
    EXPECT_EQ(board[0]["public_state"], longest);
    EXPECT_EQ(board[0]["score_metadata"], longest);
    const auto states = [&] {
        return Post({}, "/public/user/state/get", Member("users", {player.id, player.id}))["states"].size();
    };
    EXPECT_EQ(states(), 1u);
    EXPECT_EQ(Post(player, "/event/v1/ids/get", Member("ids", {WeeklyEvent, WeeklyEvent}))["events"].size(), 1u);
    const std::string id = std::to_string(WeeklyEvent);
    EXPECT_EQ(Post(player, "/event/v1/hashes/valid",
                   "\"hashes\":{\"" + id + "\":\"\",\"0" + id + "\":\"\"}")["changed_hashes"],
              Json::array({WeeklyEvent}));

    // Earlier versions took more.
    Database database(m_settings.database);
    database.Run("UPDATE users SET alias = 'Cold Mile', public_state = ?", {std::string(4096, '\x01')});
    database.Run("UPDATE scores SET metadata = ?", {std::string(4096, '\x01')});
    EXPECT_EQ(states(), 0u);
    const Json entry = Board(player, fullRead).at(0);
    EXPECT_THAT(entry["alias"], testing::StartsWith("Survivor"));
    EXPECT_FALSE(entry.contains("public_state") || entry.contains("score_metadata"));
    m_now += 7 * DaySeconds;
    EXPECT_FALSE(Post(player, "/event/v1/get_ranked_reward", event).contains("meta"));
}

TEST_F(BackendTest, BoardsHoldAHundredAndTheEarlierWinsATie)
{
    std::vector<Player> players;
    for (int count = 0; count < 250; ++count)
    {
        players.push_back(NewPlayer());
        ASSERT_EQ(Score(players.back(), 10)["submissions"][0]["rank"], count % 100 + 1);
    }
    EXPECT_EQ(Board(players[99]).size(), 100u);
    EXPECT_EQ(Board(players[100]).size(), 100u);
    EXPECT_EQ(Board(players[200]).size(), 50u);
    EXPECT_EQ(Board(NewPlayer()).size(), 50u);

    Score(players[50], 20);
    Score(players[5], 20);
    const Json before = Board(players[0]);
    EXPECT_EQ(Score(players[50], 19)["submissions"][0]["highscore"], false);
    EXPECT_EQ(Score(players[50], 20)["submissions"][0]["rank"], 1);
    EXPECT_EQ(Board(players[0]), before);
    EXPECT_THAT(Column(Board(players[0], R"("type":"all_top","max_results":3)"), "user_id"),
                ElementsAre(players[50].id, players[5].id, players[0].id));
    EXPECT_THAT(Column(Board(players[70], R"("type":"all","max_results":1)"), "user_id"), ElementsAre(players[70].id));
    EXPECT_THAT(Column(Board(players[99], R"("type":"all","max_results":3)"), "rank"), ElementsAre(98, 99, 100));
}

TEST_F(BackendTest, BadScoresAreNotStored)
{
    UseFile();
    const Player player = NewPlayer(), banned = NewPlayer();
    Ban({banned});
    for (const Json& score : Json::parse(R"([-1, 1.5, 4294967296, 18446744073709551615, "7", null])"))
        EXPECT_EQ(Code(Score(player, score)), 100001) << score;
    EXPECT_EQ(Code(Score(banned, 1)), 5005);
    EXPECT_EQ(Code(Post(banned, "/user/state/load")), 0);
    EXPECT_EQ(Code(Score(player, 1, 12)), 130001);
    EXPECT_EQ(Code(Score(player, 1, WeeklyEvent + 7 * 8)), 150000);
    m_now = (Monday + 7) * DaySeconds;
    EXPECT_EQ(Code(Score(player, 1)), 150000);
    EXPECT_EQ(Board(player), Json::array());
}

TEST_F(BackendTest, ABannedCheatLosesTheirPlaceAndThePrize)
{
    UseFile();
    const Player honest = NewPlayer(), cheat = NewPlayer();
    for (const int64_t event : {WeeklyEvent, DailyEvent})
    {
        Score(honest, 10, event);
        EXPECT_EQ(Code(Score(cheat, MaxInt32, event)), 100001) << "nobody can play as well";
        Score(cheat, 9999, event);
    }
    m_now += 7 * DaySeconds;
    ASSERT_EQ(Post(cheat, "/inbox/v2/get")["user"].size(), 1u) << "the prize waits";
    Ban({cheat});
    const auto result = [&](const Player& player, int64_t event) {
        return Post(player, "/event/v1/get_ranked_reward", Member("event_id", event));
    };
    for (const int64_t event : {WeeklyEvent, DailyEvent})
    {
        EXPECT_EQ(result(honest, event)["rank"], 1);
        EXPECT_EQ(Code(result(cheat, event)), 30010);
    }
    EXPECT_THAT(Column(Board(honest), "user_id"), ElementsAre(honest.id));
    EXPECT_THAT(Column(Board(cheat), "user_id"), ElementsAre(honest.id));
    EXPECT_EQ(Post(cheat, "/inbox/v2/get")["user"], Json::array());
    EXPECT_EQ(Code(Post(cheat, "/user/state/load")), 0);

    Ban({});
    EXPECT_EQ(result(cheat, WeeklyEvent)["rank"], 1);
    EXPECT_EQ(Post(cheat, "/inbox/v2/get")["user"].size(), 1u);
}

TEST_F(BackendTest, AScoreThatIsBelievedNoMoreLeavesTheBoard)
{
    UseFile();
    const Player honest = NewPlayer(), cheat = NewPlayer();
    Score(honest, 10);
    Score(cheat, 9999);
    EditLive("events/straw-week.json", R"({"highest_score":500})");
    Restart();
    EXPECT_THAT(Column(Board(honest), "user_id"), ElementsAre(honest.id));
    EXPECT_EQ(Score(cheat, 20)["submissions"][0]["rank"], 1) << "they can still play";
    EXPECT_THAT(Column(Board(honest), "score"), ElementsAre(20, 10));
}

TEST_F(BackendTest, EveryEventHasAHighestScore)
{
    const Player player = NewPlayer();
    for (int week = 0; week < 4; ++week, m_now += 7 * DaySeconds)
        for (int track = DailyTrack; track <= LastWeeklyTrack; ++track)
            EXPECT_EQ(Code(Score(player, 1'000'000, Slot::RunningAt(m_now, track).Id())), 100001) << track;
}

TEST_F(BackendTest, EveryWeekOfTenYearsHasAnEventOnEachTrack)
{
    const Player player = NewPlayer();
    std::set<int64_t> ids;
    m_now = Monday * DaySeconds;
    for (int week = 0; week < 522; ++week, m_now += 7 * DaySeconds)
    {
        Json inbox = Post(player, "/inbox/v2/get"), announced = Json::array();
        int named = 0;
        for (const Json& message : inbox["app"])
            if (message["type"] == 5)
            {
                announced.push_back(message["event_id"]);
                named += message["data"].contains("EventName");
            }
        ASSERT_EQ(named, 2);
        Json events = Post(player, "/event/v1/ids/get", Member("ids", announced))["events"];
        ASSERT_EQ(events.size(), 18u);
        std::vector<int> tracks;
        for (const Json& event : events)
            if (event["start_time"] < m_now && event["end_time"] > m_now)
            {
                ASSERT_TRUE(ids.insert(event["id"].get<int64_t>()).second);
                tracks.push_back(event["data"].value("TrackType", 0));
            }
        ASSERT_THAT(tracks, ElementsAre(0, 0, 3, 4, 5, 6));
    }
}

TEST_F(BackendTest, AnAnnouncedEventKeepsItsFileAndAnEditChangesItsHash)
{
    const std::string other = R"({"data":{"TrackType":3,"Name":"OTHER"},"prizes":[{"to_rank":100,"gold":1}]})";
    EditLive("events/first.json", other);
    EditLive("events/other.json", other);
    EditLive("calendar.json", R"({"tracks":{"3":["first"]}})");
    UseFile();
    const Player player = NewPlayer();
    const std::string ids = Member("ids", {WeeklyEvent, 5});
    const std::string hash =
        Member(std::to_string(WeeklyEvent), Post(player, "/event/v1/ids/get", ids)["events"][0]["hash"]);
    const std::string hashes = R"("hashes":{"5":"",)" + hash + "}";
    EXPECT_EQ(Post(player, "/event/v1/hashes/valid", hashes)["changed_hashes"], Json::array());

    EditLive("calendar.json", R"({"tracks":{"3":["other"]}})");
    EditLive("events/first.json", R"({"data":{"Name":"EDITED"}})");
    Restart();
    EXPECT_EQ(Post(player, "/event/v1/hashes/valid", hashes)["changed_hashes"], Json::array({WeeklyEvent}));
    EXPECT_EQ(Post(player, "/event/v1/ids/get", ids)["events"][0]["data"]["Name"], "EDITED");
}

TEST_F(BackendTest, APrizeIsClaimedByReadingItsMessage)
{
    const Player player = NewPlayer(), other = NewPlayer();
    const auto reward = [&](const Player& who, int64_t event) {
        return Post(who, "/event/v1/get_ranked_reward", Member("event_id", event));
    };
    Score(player, 5);
    Score(player, 6, DailyEvent);
    EXPECT_EQ(Code(reward(player, WeeklyEvent)), 30010);
    m_now += 7 * DaySeconds;
    EXPECT_EQ(Code(reward(other, WeeklyEvent)), 30010);
    EXPECT_EQ(reward(player, DailyEvent)["reward"]["items"], Json::array());

    Json messages = Post(player, "/inbox/v2/get")["user"];
    ASSERT_THAT(Column(messages, "type"), ElementsAre(7));
    EXPECT_EQ(Post(player, "/inbox/v2/get")["user"], messages);
    const std::string id = Member("id", messages[0]["id"]);
    EXPECT_EQ(Code(Post(other, "/inbox/v2/set_read/user", id)), 110002);
    for (int time = 0; time < 2; ++time)
        EXPECT_THAT(reward(player, WeeklyEvent)["reward"].dump(), HasSubstr("PremiumCurrency"));
    for (int time = 0; time < 2; ++time)
        EXPECT_EQ(Code(Post(player, "/inbox/v2/set_read/user", id)), 0);
    EXPECT_EQ(Code(reward(player, WeeklyEvent)), 30011);
    EXPECT_EQ(Post(player, "/inbox/v2/get")["user"], Json::array());
}

TEST_F(BackendTest, LiveMessagesKeepTheirDatesAndRecipient)
{
    UseFile();
    const Player player = NewPlayer(), other = NewPlayer();
    EditLive("messages/help.json", R"({"type":100,"data":{},"from":"2027-01-05","every_weeks":2,"days":1,)" +
                                       Member("user", player.id) + "}");
    Restart();
    std::set<std::string> guids;
    for (int day = 0; day < 17; ++day, m_now += DaySeconds)
    {
        Json messages = Post(player, "/inbox/v2/get")["user"];
        ASSERT_EQ(messages.size(), day == 1 || day == 15 ? 1u : 0u) << day;
        for (const Json& message : messages)
            guids.insert(message["guid"].get<std::string>());
        EXPECT_EQ(Post(other, "/inbox/v2/get")["user"], Json::array());
    }
    EXPECT_EQ(guids.size(), 2u);
}

TEST_F(BackendTest, EverybodyReadsMessagesAndPollsInTheirOwnLanguage)
{
    const Player player = NewPlayer();
    const auto question = [&] { return Post(player, "/poll/v1.2/all")["polls"][0]["poll"]["data"][0]; };
    const size_t answers = question()["responses"].size();
    for (const std::string language : {"ar", "de", "es", "es-MX", "fr", "ja", "ru", "zh-CN"})
    {
        m_language = language;
        EXPECT_EQ(question()["language"], language == "es-MX" ? "es" : language);
        EXPECT_EQ(question()["responses"].size(), answers);
        const Json inbox = Post(player, "/inbox/v2/get");
        const auto drop = std::ranges::find_if(inbox["app"], [](const Json& message) {
            return message["guid"].get<std::string>().starts_with("live-supply-drop");
        });
        ASSERT_NE(drop, inbox["app"].end());
        EXPECT_FALSE((*drop).at("localisation").at(0).at("title").get<std::string>().empty()) << language;
        EXPECT_FALSE((*drop).at("localisation").at(0).at("body").get<std::string>().empty()) << language;
    }
    m_language = "th"; // a language that nobody has translated them into
    EXPECT_EQ(question()["language"], "en");
    EXPECT_FALSE(Post(player, "/inbox/v2/get")["app"].dump().find("localisation") != std::string::npos);
}

TEST_F(BackendTest, WhatAPlayerSendsArrivesAsPlainTextWithTheirName)
{
    const Player recipient = NewPlayer(), sender = NewPlayer();
    Post(sender, "/user/alias", R"("alias":"Odile")");
    const std::string gift = Member("user_id", recipient.id) + R"(,"type":100,"expiry_mins":5,
        "content":{"text":"<b>Hi","Summary":"Gold!","Link":"x:y","RewardItem1":"PremiumCurrency","Call To Action":1})";
    EXPECT_EQ(Code(Post(sender, "/inbox/v2//send_message/user", gift)), 0);
    Json message = Post(recipient, "/inbox/get")["messages"].back();
    EXPECT_EQ(message["type"], 10);
    EXPECT_EQ(message["msg_id"], 1);
    EXPECT_EQ(message["data"].dump(), R"({"Call To Action":2,"Detail":"","Summary":"Odile: Gold!","text":"bHi"})");
    m_now += 300;
    EXPECT_EQ(Post(recipient, "/inbox/v2/get")["user"], Json::array());
}

TEST_F(BackendTest, NobodyCanBuryAnInbox)
{
    UseFile();
    const Player recipient = NewPlayer(), bully = NewPlayer();
    const auto send = [this](const Player& sender, const Player& user, size_t length) {
        const Json content{{"Summary", std::string(length, 'x')}};
        return Code(Post(sender, "/inbox/v2//send_message/user",
                         Member("user_id", user.id) + ",\"expiry_mins\":0," + Member("content", content)));
    };
    const auto waiting = [&] { return Post(recipient, "/inbox/v2/get")["user"].size(); };
    EXPECT_EQ(send(bully, recipient, 4000), 1004);
    for (int day = 0; day < 10; ++day, m_now += DaySeconds)
    {
        int sent = 0;
        for (int time = 0; time < 20; ++time)
            sent += send(bully, time % 2 == 0 ? recipient : bully, 200) == 0;
        EXPECT_LE(sent, 5);
    }
    EXPECT_EQ(waiting(), 3u) << "from one";
    for (int more = 0; more < 30; ++more)
        send(NewPlayer(), recipient, 10);
    EXPECT_EQ(waiting(), 20u) << "from all";

    Ban({bully});
    EXPECT_EQ(waiting(), 17u);
    EXPECT_EQ(send(bully, recipient, 10), 5005);
}

TEST_F(BackendTest, TheFirstVoteStands)
{
    EditLive("polls/three.json", R"({"question":"?","answers":["a","b","c"]})");
    EditLive("calendar.json", R"({"polls":["three"]})");
    Restart();
    const Player player = NewPlayer(), other = NewPlayer();
    const std::string poll = Member("event_id", Post(player, "/poll/v1.2/all")["polls"][0]["event"]["id"]);
    const auto vote = [&](const Player& who, int question, int answer) {
        return Post(who, "/poll/v1.2/user/vote",
                    poll + "," + Member("response", {{"question", question}, {"response", answer}}));
    };
    for (const auto& [question, answer] : {std::pair{1, 0}, {1, 4}, {0, 1}, {2, 1}})
        EXPECT_EQ(Code(vote(player, question, answer)), 1004);
    vote(player, 1, 2);
    vote(other, 1, 3);
    EXPECT_EQ(vote(player, 1, 1)["results"][0]["results"].dump(), "[0,1,1]");
    const std::string status = poll + "," + Member("user_id", player.id);
    EXPECT_EQ(Post(player, "/poll/v1.2/user/status", status)["results"][0]["results"].dump(), "[0,1,0]");
    EXPECT_EQ(Code(Post(other, "/poll/v1.2/user/status", status)), 1003);
    m_now += 7 * DaySeconds;
    EXPECT_EQ(Code(vote(player, 1, 1)), 130001);
}

TEST_F(BackendTest, RewardsAndBlobsAreTheCallersOwn)
{
    const Player player = NewPlayer(), other = NewPlayer();
    const std::string reward = "\"reward\":{" + Member("user", player.id) + R"(,"amount":3,"item":2,"data":"x"})";
    EXPECT_EQ(Code(Post(other, "/reward/create", reward)), 30010);
    const std::string guid = Member("guid", Post(player, "/reward/create", reward)["guid"]);
    EXPECT_EQ(Code(Post(other, "/reward/award", guid)), 30010);
    EXPECT_EQ(Post(player, "/reward/award", guid)["items"][0]["amount"], 3);
    EXPECT_EQ(Code(Post(player, "/reward/award", guid)), 30011);

    for (const char* type : {"a", "a", "b"})
        Post(player, "/blob/get_new", Member("type", type));
    Post(other, "/blob/get_new", R"("type":"a")");
    EXPECT_EQ(Code(Post(other, "/blob/delete", R"("type":"a","ids":[4,2])")), 1003);
    EXPECT_THAT(Column(Post(other, "/blob/get")["blobs"], "id"), ElementsAre(4));
    Post(player, "/blob/delete", R"("type":"a","excluded_ids":[2])");
    EXPECT_THAT(Column(Post(player, "/blob/get")["blobs"], "id"), ElementsAre(2, 3));
    EXPECT_EQ(Code(Post(player, "/aws/login")), 120001);
}

TEST_F(BackendTest, AnAccountTakesLittleOfTheDisk)
{
    UseFile();
    const Player player = NewPlayer();
    const auto store = [&](const std::string& text) {
        const Json reward{{"user", player.id}, {"amount", 1}, {"item", 1}, {"data", text}};
        return std::pair(Code(Post(player, "/reward/create", Member("reward", reward))),
                         Code(Post(player, "/blob/get_new", Member("type", text))));
    };
    EXPECT_EQ(store(std::string(1025, 'x')), std::pair(1004, 1004));
    EXPECT_EQ(store("\x01"), std::pair(1004, 1004));
    for (int count = 0; count < 100; ++count)
        ASSERT_EQ(store(std::string(1024, '"')), std::pair(0, 0)) << count;
    EXPECT_EQ(store("x"), std::pair(1003, 1003)) << "there are a hundred";
    EXPECT_LT(
        Database(m_settings.database).Number("SELECT page_count * page_size FROM pragma_page_count, pragma_page_size"),
        1'000'000);
}

TEST_F(BackendTest, VersionsAreComparedByNumber)
{
    for (const auto& [minimum, code] : {std::pair{"1.9.0", 0}, {"0.10", 0}, {"1.10", 1150}, {"1.9.1", 1150}})
    {
        EditLive("config.json", "{" + Member("minimum_version", minimum) + "}");
        Restart();
        EXPECT_EQ(Code(Post({}, "/handshake")), code) << minimum;
    }
}

TEST_F(BackendTest, APayloadsHashCoversItsAddress)
{
    m_settings.bundles = m_folder;
    std::ofstream(m_folder / ("GameConfig" + std::string(BundleEnding))) << "123456789";
    EditLive("config.json", R"({"resources":{"GameConfig":{"Version":"2"}}})");
    std::set<std::string> hashes;
    for (const std::string address : {"http://127.0.0.1:1", "http://127.0.0.1:2"})
    {
        m_settings.address = address;
        Restart();
        Json reply = Post({}, "/app_config/get");
        for (Json& resource : reply["resources"])
            if (resource["resource_name"] == "GameConfig")
            {
                Json& payload = resource["payload"];
                hashes.insert(payload["hash"].get<std::string>());
                EXPECT_EQ(payload["crc"], 0xcbf43926);
                EXPECT_TRUE(m_gateway->Bundle(payload["url"].get<std::string>().substr(address.size())));
            }
    }
    EXPECT_EQ(hashes.size(), 2u);
}

} // namespace Backend
