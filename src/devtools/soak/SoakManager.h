#pragma once

#include "base/Enum.h"
#include "engine/objects/Component.h"
#include "engine/types/Type.h"

#include <cstdint>
#include <set>
#include <string>
#include <string_view>
#include <vector>

/// Hours of play, while frame rate and memory are sampled. It does not play by itself: after each run, all that was
/// sampled since the start lies beside the save, as a page and its subject.
class SoakManager : public engine::Component
{
    ENGINE_TYPE(SoakManager, engine::Component)

public:
    enum class SoakState : int32_t
    {
        PreBoot,
        Booting,
        InMenu,
        ToGame,
        InGame,
        ToMenu,
    };
    enum class RunMode : int32_t
    {
        RegularRun = 1,
        ShaderVariantsGathering = 2,
    };
    ENUM_NAMES_IN_CLASS(RunMode, RegularRun, ShaderVariantsGathering)

    /// The content that one level is put together from, by name.
    struct LevelToPlay
    {
        ENGINE_RECORD(LevelToPlay)

        std::string m_stageName;
        std::string m_stageHeaderName;
        std::string m_zombieSpawnDefinition;
        std::string m_lightingDef;
        std::string m_weaponSpawnDefinition;
    };

    static constexpr std::string_view ResultsFileName = "soakresults.txt";
    static constexpr std::string_view SubjectFileName = "soaksubject.txt";
    static constexpr int m_dailyLevelRunDuration = 120;     // seconds
    static constexpr int TimeoutForPlayerInputOverride = 5; // seconds

    // Stored preferences: the developers' menu shows and changes them.
    static constexpr std::string_view ToEmailKey = "PlayerPrefsSoakToEmailKey";
    static constexpr std::string_view FromEmailKey = "PlayerPrefsSoakFromEmailKey";
    static constexpr std::string_view HasResultsKey = "PlayerPrefsSoakHasResultsKey"; // 1: they wait to be sent
    static constexpr std::string_view ShouldRunOnStartKey = "PlayerPrefsSoakShouldRunOnStartKey"; // 0, or a RunMode
    static constexpr std::string_view HasSentResultsKey = "PlayerPrefsSoakHasSentResultsKey";     // 1: sent, or cleared

    static constexpr std::string_view RedFormat = R"(<font color = "red"> {0:0.00} </font>)";
    static constexpr std::string_view GreenFormat = R"(<font color = "green"> {0:0.00} </font>)";
    static constexpr std::string_view OrangeFormat = R"(<font color = "orange"> {0:0.00} </font>)";

    /// Megabytes that the game may use on this device.
    static int CalcMemoryCeiling();

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void TakeSample(float distance);
    void WriteResults();

    std::vector<LevelToPlay> m_levelsToPlay;
    bool m_enableSoak = false;
    bool m_unlimitedEnabled = false;                                                          // without an end
    std::vector<std::string> m_screensToSeeOnBoot{"BootScreen", "MenuDebug", "Frame", "Hub"}; // on the way to the hub
    std::vector<bool> m_seenScreens = std::vector<bool>(4);
    RunMode m_runMode = RunMode::RegularRun;
    int m_weaponIdOne = 17;
    int m_weaponIdTwo = 7;
    float m_timeBetweenMemorySamples = 4.0f; // seconds, as are those below
    float m_timeBetweenMovements = 8.0f;
    float m_timeBetweenShootingRange = 0.25f;
    float m_timeBetweenShooting = 0.25f;
    int m_targetFps = 30; // against which samples are judged

    std::string m_level;                // of this run
    std::vector<std::string> m_samples; // of this run, as records
    float m_seconds = 0.0f;             // since the last one
    int m_frames = 0;                   // since then
    int64_t m_allocated = 0;            // bytes that were in use then
    std::set<std::string> m_playedLevels;
    std::string m_results;
};
