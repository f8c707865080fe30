/*
 * Keeps the player's values in three layers: a cache, the key-value store and the defaults, which
 * reads try in that order. Writes reach the cache at once, and the store either directly or
 * through a queue while writes are paused. Chapter progress is held in objects of its own, loaded
 * from the values and saved back on a flush. OnCreate and ResetDefaults both start a session,
 * which builds the defaults before it reads the chapters.
 */
#include "profile/PlayerProfile.h"

#include "base/Math.h"
#include "content/Definitions.h"
#include "content/StoryChaptersDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "game/GameContext.h"
#include "profile/EarlySaves.h"
#include "profile/ProfileKeys.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "telemetry/CrashTracking.h"
#include "utils/Constants.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <cstdint>
#include <limits>

using Brenzo::Core::Storage::KeyValueStorage;
using Brenzo::Core::Storage::SingleValue;

namespace
{

/// Most writes repeat what is there: every flush writes the whole story. The save grows by what changed only.
void Store(std::string_view key, const PlayerProfile::Value& value)
{
    // The comparison is with the store, not with GetValue, so a missing key is written even if the
    // value equals its default.
    const auto stored = KeyValueStorage::TryGetKeyValue<SingleValue>(key);
    if (!stored || stored->Get() != value)
        KeyValueStorage::SetValue(key, value);
}

int32_t ClampToInt(int64_t number)
{
    // Callers add in 64 bits, so 2147483647 + 5 ends at 2147483647 and does not overflow.
    constexpr std::numeric_limits<int32_t> limits;
    return static_cast<int32_t>(std::clamp<int64_t>(number, limits.min(), limits.max()));
}

} // namespace

void PlayerProfile::OnCreate()
{
    engine::SurviveSceneLoads(GetObject());
    CrashTracking::LogMessage("PlayerProfile::OnCreate");
    if (const auto game = GameContext::Instance())
        game->PlayerProfile = this;
    // The session needs this list for its defaults and for the highest weapon levels.
    m_weaponDefinitions = Utils::GetWeaponList();
    BeginSession();
    CheckForProfileLoss();
}

void PlayerProfile::ResetDefaults()
{
    // Otherwise the cached values of the previous player would still answer reads.
    ClearCache();
    for (const auto& weapon : m_weaponDefinitions)
        if (weapon->m_skinsDefinition)
            for (WeaponSkinData& skin : weapon->m_skinsDefinition->m_skins)
                skin.m_unlockCondition.Reset(); // what one player achieved unlocks nothing for the next
    BeginSession();
}

void PlayerProfile::BeginSession()
{
    // If reading the save throws, this stays false and Flush does not write empty chapters over
    // it.
    m_isLoaded = false;
    m_chapterProgress = InitChapterProgress();
    m_defaultValues = InitialiseDefaultValues(m_weaponDefinitions, m_chapterProgress);
    ApplyDefaultValues();
    LoadStoredChapters();
    m_isLoaded = true;
    ForgetLastRun();
}

void PlayerProfile::LoadStoredChapters()
{
    LoadChapterProgress();
    if (EarlySaves::KnowTwoChaptersOnly())
        EarlySaves::SpreadTwoChapters(m_chapterProgress);
}

void PlayerProfile::ForgetLastRun()
{
    ResetEndOfRunValues();
    for (const std::string_view key :
         {ProfileKeys::RunPrevChapterIndex, ProfileKeys::RunPrevStageChapterIndex, ProfileKeys::RunReplayingStage,
          ProfileKeys::FromRetryNavigateToWeaponDetails, ProfileKeys::FromRetryNavigateToLockbox})
        ResetValueToDefault(key);
}

PlayerProfile::Value PlayerProfile::GetValue(std::string_view key) const
{
    if (const Value* cached = m_profileValueCache.Find(key))
        return *cached;
    const Value* defaultValue = m_defaultValues.Find(key);
    // Appears once per key until the cache is cleared, because the empty value is cached below.
    if (!defaultValue)
        engine::Log::Warning(
            StringUtils::Format("PlayerProfile.GetValue - no default value for key: [{0}] exists", key));
    Value value = KeyValueStorage::GetValue(key, defaultValue ? *defaultValue : Value());
    // Defaults are cached too, so what changes directly in the store is seen only after
    // ClearCache.
    m_profileValueCache.Set(std::string(key), value);
    return value;
}

PlayerProfile::Value PlayerProfile::GetValueNoPredefinedDefault(std::string_view key, Value defaultValue) const
{
    return KeyValueStorage::GetValue(key, std::move(defaultValue));
}

void PlayerProfile::SetValue(std::string_view key, Value value, bool updateUnlockedWeapons)
{
    // The cache comes first, so that listeners of the event below read the new value even while
    // writes are paused.
    m_profileValueCache.Set(std::string(key), value);
    if (ProfileWritesPaused())
        m_pendingProfileChanges.emplace_back(key, std::move(value));
    else
        Store(key, value);
    OnProfileValueChanged.Raise(key);
    if (updateUnlockedWeapons)
        UpdateUnlockedWeapons();
}

void PlayerProfile::IncrementValue(std::string_view key, int increment, IncrementContext context)
{
    const int64_t before = GetValue(key).ToInt32();
    // Spending 50 of 30 leaves 0, but the event still reports the increment of -50.
    const int balance = ClampToInt(std::max<int64_t>(before + increment, 0));
    SetValue(key, balance);
    IntValueIncremented(key, increment, balance, context);
}

void PlayerProfile::IncrementValue(std::string_view key, int increment, int limit, IncrementContext context)
{
    const int64_t before = GetValue(key).ToInt32();
    // With a limit of 10, 8 + 5 gives 10. A value of 12 is above it already: adding 5 leaves 12,
    // not 10.
    const int balance = ClampToInt(std::min(before + increment, std::max<int64_t>(limit, before)));
    SetValue(key, balance);
    IntValueIncremented(key, increment, balance, context);
}

void PlayerProfile::IncrementValue(std::string_view key, float increment, IncrementContext, bool isClamped)
{
    // 2.0 + 0.7 is stored as the whole number 3 if clamped, else as 2.7. The context is ignored
    // here, and OnIntPseudoCurrencyIncremented is not raised.
    const float value = GetValue(key).ToSingle() + increment;
    if (isClamped)
        SetValue(key, std::max(base::RoundToInt(value), 0));
    else
        SetValue(key, value);
}

void PlayerProfile::IntValueIncremented(std::string_view key, int increment, int balance,
                                        IncrementContext context) const
{
    if (context != IncrementContext::NotRelevant)
        OnIntPseudoCurrencyIncremented.Raise(key, increment, balance, context);
}

void PlayerProfile::ResetValueToDefault(std::string_view key)
{
    // A key without a default keeps its value. The others go through SetValue, so a reset is
    // announced and can be queued like any write.
    if (auto value = GetDefaultValue(key))
        SetValue(key, std::move(*value));
}

std::optional<PlayerProfile::Value> PlayerProfile::GetDefaultValue(std::string_view key) const
{
    if (const Value* value = m_defaultValues.Find(key))
        return *value;
    engine::Log::Error("Couldn't find default value for profile key: " + std::string(key));
    return std::nullopt;
}

bool PlayerProfile::IsValueDefault(std::string_view key) const
{
    const std::optional<Value> defaultValue = GetDefaultValue(key);
    return defaultValue && GetValue(key) == *defaultValue;
}

void PlayerProfile::AddValueDefault(std::string_view key, Value value)
{
    if (!m_defaultValues.Contains(key))
        m_defaultValues.Set(std::string(key), std::move(value));
}

bool PlayerProfile::HasKey(std::string_view key) const
{
    return KeyValueStorage::Contains(key);
}

void PlayerProfile::PauseProfileWrites(bool pause)
{
    // Pauses nest: after two of them, the first end still leaves writes paused. Surplus ends stay
    // at 0. The queue is stored when the last pause ends, but not flushed.
    m_profileWritesPausedCounter = std::max(m_profileWritesPausedCounter + (pause ? 1 : -1), 0);
    if (!ProfileWritesPaused())
        StoreWaiting();
}

void PlayerProfile::DropPendingWrites()
{
    // The order matters. The cache goes first, so that the chapters are read from the store again.
    // The queue goes last, because under a pause ForgetLastRun adds its own resets to it; they are
    // dropped there but still read from the cache.
    ClearCache();
    LoadStoredChapters();
    ForgetLastRun();
    ClearPendingWrites();
}

void PlayerProfile::StoreWaiting()
{
    // The queue is emptied before it is stored. Order is kept, so of two writes to one key the
    // later one ends up in the store.
    for (const auto& [key, value] : std::exchange(m_pendingProfileChanges, {}))
        Store(key, value);
}

void PlayerProfile::StorePendingWrites()
{
    // The pause counter is untouched, so writes after this wait again.
    StoreWaiting();
    KeyValueStorage::Flush();
}

void PlayerProfile::Flush()
{
    if (m_isLoaded)
        WriteAndFlush();
}

void PlayerProfile::WriteAndFlush()
{
    for (const ::ChapterProgress& chapter : m_chapterProgress)
        chapter.SaveToProfile(*this);
    // Goes through SetValue, so under a pause these levels join the queue and the flush below does
    // not include them.
    SetMaxWeaponLevels();
    KeyValueStorage::Flush();
    CheckForProfileLoss();
}

void PlayerProfile::SetMaxWeaponLevels()
{
    for (const auto& weapon : m_weaponDefinitions)
    {
        const std::string key = ProfileKeys::MaxWeaponLevel(weapon->m_weaponIndex);
        const int level = Utils::GetWeaponCurrentLevel(weapon->m_weaponIndex, false, *this);
        // A weapon with a stored maximum of 5 that is now at level 3 keeps 5.
        SetValue(key, std::max(level, GetValue(key).ToInt32()));
    }
}

void PlayerProfile::ApplyDefaultValues()
{
    // The marker is read straight from the store, so a save gets its defaults once and later
    // sessions leave its values alone.
    if (KeyValueStorage::GetValue(ProfileKeys::ProfileInitialised, false))
        return;
    KeyValueStorage::SetValue(ProfileKeys::ProfileInitialised, true);
    // Written past the cache and the queue, and without raising OnProfileValueChanged.
    for (const auto& [key, value] : m_defaultValues)
        KeyValueStorage::SetValue(key, value);
    // Flush would do nothing here, as BeginSession has not set m_isLoaded yet.
    WriteAndFlush();
}

void PlayerProfile::CheckForProfileLoss() const
{
    constexpr int lastStepWithoutIt = 2;
    // At step 3 a level of -1 is reported; at step 2 it is still accepted.
    if (GetValue(ProfileKeys::NUFStep).ToInt32() > lastStepWithoutIt &&
        Utils::GetWeaponCurrentLevel(Constants::BruteDoubleWeaponIndex, false, *this) < 0)
        CrashTracking::LogCustomException(
            CrashTracking::SuspectedWeaponLoss("Early NUF: Zuvuv Uderor level is incorrect."));
}

void PlayerProfile::OnCloudProfileLoaded()
{
    // Chapters are read first, because weapons are unlocked by the progress they hold.
    LoadChapterProgress();
    UpdateUnlockedWeapons();
    ResetEndOfRunValues();
}

void PlayerProfile::OnProfilePresetLoaded()
{
    LoadChapterProgress();
    UpdateUnlockedWeapons();
}

GameMode PlayerProfile::GetCurrentGameMode() const
{
    return static_cast<GameMode>(GetValue(ProfileKeys::CurrentMode).ToInt32());
}

std::vector<ChapterProgress> PlayerProfile::InitChapterProgress()
{
    std::vector<::ChapterProgress> chapters;
    if (const StoryChaptersDefinition* story = Utils::GetStoryChaptersDefinition())
        for (const ChapterDefinition& chapter : story->m_chapters)
            chapters.emplace_back(chapter, static_cast<int>(chapters.size()));
    return chapters;
}

void PlayerProfile::LoadChapterProgress()
{
    // Fills the existing objects in place: how many chapters there are comes from the story
    // definition, not from the save.
    for (::ChapterProgress& chapter : m_chapterProgress)
        chapter.LoadFromProfile(*this);
}
