/*
 * Samples frame rate and memory while a level is played and turns each finished run into a report.
 * OnUpdate counts frames and unscaled time until a sample is due; TakeSample then stores the
 * measurement as JSON text and restarts the count. Once the game mode, the world or its level
 * definition is gone, OnUpdate lets WriteResults build the run from those records. The page in
 * m_results grows with each run and is written whole every time, so the file holds all runs since
 * the start.
 */
#include "devtools/soak/SoakManager.h"

#include "content/levels/LevelDefinition.h"
#include "devtools/soak/RunSample.h"
#include "engine/assets/Folders.h"
#include "engine/assets/Preferences.h"
#include "engine/device/Device.h"
#include "engine/device/Memory.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "graphics/quality/DeviceQualityManager.h"

#include <algorithm>
#include <span>

using engine::Preferences;
using engine::Time;

namespace
{

bool WriteBesideSave(std::string_view name, const std::string& text)
{
    const bool isWritten = engine::WriteWholeFile(engine::DataFolder() / name, std::as_bytes(std::span(text)));
    if (!isWritten)
        engine::Log::Warning("A soak's results could not be written: " + std::string(name));
    return isWritten;
}

} // namespace

void SoakManager::LevelToPlay::Describe(engine::TypeBuilder<LevelToPlay>& type)
{
    type.Field("m_stageName", &LevelToPlay::m_stageName)
        .Field("m_stageHeaderName", &LevelToPlay::m_stageHeaderName)
        .Field("m_zombieSpawnDefinition", &LevelToPlay::m_zombieSpawnDefinition)
        .Field("m_lightingDef", &LevelToPlay::m_lightingDef)
        .Field("m_weaponSpawnDefinition", &LevelToPlay::m_weaponSpawnDefinition);
}

void SoakManager::Describe(engine::TypeBuilder<SoakManager>& type)
{
    type.Field("m_levelsToPlay", &SoakManager::m_levelsToPlay)
        .Field("m_enableSoak", &SoakManager::m_enableSoak)
        .Field("m_unlimitedEnabled", &SoakManager::m_unlimitedEnabled)
        .Field("m_screensToSeeOnBoot", &SoakManager::m_screensToSeeOnBoot)
        .Field("m_runMode", &SoakManager::m_runMode)
        .Field("m_weaponIdOne", &SoakManager::m_weaponIdOne)
        .Field("m_weaponIdTwo", &SoakManager::m_weaponIdTwo)
        .Field("m_timeBetweenMemorySamples", &SoakManager::m_timeBetweenMemorySamples)
        .Field("m_timeBetweenMovements", &SoakManager::m_timeBetweenMovements)
        .Field("m_timeBetweenShootingRange", &SoakManager::m_timeBetweenShootingRange)
        .Field("m_timeBetweenShooting", &SoakManager::m_timeBetweenShooting)
        .Field("m_targetFps", &SoakManager::m_targetFps);
}

// Works in steps: up to 1024 megabytes of device memory give 512, up to 2048 give 1024, and more
// gives 2048. A device that reports 3000 thus has a ceiling of 2048, from which
// TimeSample::GetMemoryRating subtracts what is in use.
int SoakManager::CalcMemoryCeiling()
{
    const int memory = engine::Device::Get().memoryMegabytes;
    if (memory < 1025)
        return 512;
    return memory < 2049 ? 1024 : 2048;
}

void SoakManager::OnStart()
{
    // A stored 0 equals no RunMode and so starts nothing. The preference can only switch the soak
    // on: a flag that is already set stays set.
    m_enableSoak = m_enableSoak || Preferences::GetInt(ShouldRunOnStartKey) == static_cast<int>(m_runMode);
}

void SoakManager::OnUpdate()
{
    if (!m_enableSoak || !GameContext::Exists())
        return;
    const auto game = GameContext::Instance();
    if (!game->GameModeManager || !game->WorldManager || !game->WorldManager->m_levelDefinition)
    {
        // WriteResults empties m_samples, so a run is written once although this branch is taken
        // on each frame between runs.
        if (!m_samples.empty())
            WriteResults();
        m_seconds = 0.0f; // or the next run's first sample would count what was loaded in between
        m_frames = 0;
        return;
    }
    // While the game is paused neither frames nor seconds are counted, so a pause does not lower
    // the average.
    if (Time::Scale() == 0.0f)
        return;
    // The first frame of an interval notes the memory in use, against which TakeSample measures
    // the growth.
    if (m_frames++ == 0)
        m_allocated = engine::MemoryUse::Now().allocated;
    m_seconds += Time::UnscaledDelta();
    // Kept while the level is there, because WriteResults needs the name after the definition has
    // gone.
    m_level = game->WorldManager->m_levelDefinition->Name();
    if (m_seconds >= m_timeBetweenMemorySamples)
        TakeSample(game->GameModeManager->GetDistanceAlongRun());
}

void SoakManager::TakeSample(float distance)
{
    constexpr double FeetInAMetre = 3.28084;
    constexpr int64_t Megabyte = 1 << 20;
    const int64_t allocated = engine::MemoryUse::Now().allocated;
    // Memory that shrank counts as no growth instead of a negative rate. With 24 megabytes more
    // after 4 seconds, the sample gets 6 a second; 120 frames in that time make 30 frames a
    // second.
    const double more = static_cast<double>(std::max<int64_t>(allocated - m_allocated, 0)) / Megabyte;
    const TimeSample sample(distance * FeetInAMetre, allocated / Megabyte, more / m_seconds,
                            static_cast<float>(m_frames) / m_seconds, SoakState::InGame, m_targetFps);
    m_samples.push_back(sample.ToJson());
    m_seconds = 0.0f;
    m_frames = 0;
}

void SoakManager::WriteResults()
{
    // Each stored string becomes a TimeSample here through the constructor that parses JSON.
    const RunSample run({m_samples.begin(), m_samples.end()}, m_level);
    m_samples.clear();
    m_results += "<h2>" + run.Header() + "</h2>\n";
    for (const std::string& bar : {run.GetOverallFpsRatingBar(), run.GetFrameDropRatingBar(), run.GetMemoryRatingBar()})
        m_results += bar + "<br clear = \"all\">\n";
    m_results += "<table>\n";
    for (const TimeSample& sample : run.TimeSamples())
        m_results += "<tr>\n" + sample.ToHtml() + "</tr>\n";
    m_results += "</table>\n";

    m_playedLevels.insert(m_level);
    // An empty list of levels counts as all seen. Otherwise each m_stageName must equal the name
    // of a level definition that was played.
    const bool sawAllLevels = std::ranges::all_of(
        m_levelsToPlay, [this](const LevelToPlay& level) { return m_playedLevels.contains(level.m_stageName); });
    const QualitySetting quality =
        GameContext::Instance()->DeviceQualityManager->DeviceQuality().CurrentQualitySetting();
    // The subject is only tried once the page is written, and the preferences change only after
    // both. After a failure the run is still in m_results, so the next run's write includes it.
    if (!WriteBesideSave(ResultsFileName, m_results) ||
        !WriteBesideSave(SubjectFileName, RunData({run}, sawAllLevels, quality).GetSummary()))
        return;
    Preferences::SetInt(HasResultsKey, 1);
    Preferences::SetInt(HasSentResultsKey, 0);
}
