#pragma once

#include "base/DateTime.h"
#include "base/OrderedMap.h"
#include "core/storage/Value.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "liveops/ChapterProgress.h"
#include "liveops/EventTrackType.h"
#include "profile/GameMode.h"
#include "profile/money/IncrementContext.h"

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class WeaponDefinition;

/// All that the game remembers of its player, each fact under a name of its own (see ProfileKeys): progress, levels of
/// weapons, money, settings, and what menus and runs tell each other.
///
///     const int level = profile.GetValue(ProfileKeys::WeaponLevel(7));
///     profile.SetValue(ProfileKeys::MusicMuted, true);
///
/// Whatever was never written reads as its default. What was written is safe after Flush.
class PlayerProfile : public engine::Component
{
    ENGINE_TYPE_PLAIN(PlayerProfile, engine::Component)

public:
    using Value = Brenzo::Core::Storage::Value;
    using Values = base::OrderedMap<std::string, Value>;

    // Values

    /// An empty value, which reads as 0, false and "", where there is neither a stored one nor a default.
    Value GetValue(std::string_view key) const;
    /// Past the cache and the defaults: what is stored, else the given value.
    Value GetValueNoPredefinedDefault(std::string_view key, Value defaultValue) const;
    /// The new value is read from now on. It is stored at once, or after the last pause of writes.
    void SetValue(std::string_view key, Value value, bool updateUnlockedWeapons = false);

    /// The result is 0 at least.
    void IncrementValue(std::string_view key, int increment, IncrementContext context);
    /// The result is `limit` at most, unless the value was above it already.
    void IncrementValue(std::string_view key, int increment, int limit, IncrementContext context);
    /// A clamped result is a whole number, 0 at least.
    void IncrementValue(std::string_view key, float increment, IncrementContext context, bool isClamped);

    void ResetValueToDefault(std::string_view key);
    /// None, and a log line, for an unknown key.
    std::optional<Value> GetDefaultValue(std::string_view key) const;
    /// A value of another kind than the default is never the default: 0 is not 0.0.
    bool IsValueDefault(std::string_view key) const;
    /// Keeps a default that is there already.
    void AddValueDefault(std::string_view key, Value value);
    /// Whether it was ever stored.
    bool HasKey(std::string_view key) const;
    /// The next reads come from the store.
    void ClearCache() { m_profileValueCache.Clear(); }

    engine::Event<std::string_view> OnProfileValueChanged;
    /// Key, increment, new value. Not raised for IncrementContext::NotRelevant.
    static inline engine::Event<std::string_view, int, int, IncrementContext> OnIntPseudoCurrencyIncremented;

    // Saving

    /// Until every pause has ended, writes wait: nothing of them reaches the disk.
    void PauseProfileWrites(bool pause);
    bool ProfileWritesPaused() const { return m_profileWritesPausedCounter > 0; }
    /// Forgets the writes that wait. They can still be read until the cache is cleared.
    void ClearPendingWrites() { m_pendingProfileChanges.clear(); }
    /// While writes are paused: forgets those that wait as if they had never been made. What ResetDefaults has reset
    /// stays so.
    void DropPendingWrites();
    /// Has them on the disk although writes are paused, and stay so.
    void StorePendingWrites();
    void Flush();
    /// False after an error while the save was read. Such a profile is never flushed: its chapters are empty.
    bool IsLoaded() const { return m_isLoaded; }

    /// For the save of another player, which has just been opened.
    void ResetDefaults();
    void OnCloudProfileLoaded();
    void OnProfilePresetLoaded();
    /// Stores all defaults in a save that never had any.
    void ApplyDefaultValues();
    /// Some players lost a weapon that the tutorial gives. Nothing is repaired, but crash tracking is told.
    void CheckForProfileLoss() const;

    // Defaults

    /// The first values of a new player.
    static Values InitialiseDefaultValues(const std::vector<engine::Ref<WeaponDefinition>>& weapons,
                                          const std::vector<::ChapterProgress>& chapters);
    static void ApplyDefaultEventMode(EventTrackType track, Values& defaults);
    /// Raised while the defaults are built, so that others can add theirs.
    static inline engine::Event<Values&> OnDefaultsInitialised;

    // Hand-over between menus and runs

    /// Before a new run is chosen.
    void ResetLevelSetupValues();
    /// When the results were shown.
    void ResetEndOfRunValues();
    /// When the player leaves a run.
    void OnExitGame();

    GameMode GetCurrentGameMode() const;

    // The story. Chapters, stages and challenges count from 0.

    std::vector<::ChapterProgress>& ChapterProgress() { return m_chapterProgress; }
    const std::vector<::ChapterProgress>& ChapterProgress() const { return m_chapterProgress; }
    /// Nothing of the story done.
    static std::vector<::ChapterProgress> InitChapterProgress();
    void LoadChapterProgress();

    /// How many chapters are complete, up to the first that is not.
    int GetLastCompleteChapter() const;
    /// The first chapter that is not complete, else the last.
    const ::ChapterProgress& GetCurrentChapter() const;
    int GetCurrentChapterIndex() const;
    bool IsFinalCompleted() const;
    bool IsStageComplete(int chapterIndex, int stageIndex) const;
    bool IsStageComplete(int overallStageIndex) const;
    int GetNumStoryStagesCompleted() const;
    /// Whether the stage chosen in the menus is the newest that can be played.
    bool LatestLevelSelected() const;
    /// Whether the stage is among the last ones played.
    bool HasStageInHistory(std::string_view stageIndex) const;

    bool EliteModeUnlocked() const;
    int TotalStoryStageChallengesComplete() const;
    bool HasAnyChallengesToComplete() const;
    struct StageChallenges
    {
        int completed = 0;
        int eliteCompleted = 0;
        int total = 0; // of either kind; the last stage of the story has none
    };
    StageChallenges GetTotalNumStageChallengesCompleted() const;
    /// The ending that the last stage of the story leads to: 1 as long as a challenge is missing, 2 a challenge of the
    /// elite mode, 3 none. −1 for any other stage.
    int GetEndingCutsceneNum(int chapterIndex, int stageIndex) const;
    /// For the stage chosen in the menus.
    int GetEndingCutsceneNum() const;

    // Weapons and companions. For their levels see ProfileKeys.

    /// Unlocks what the player's progress has earned.
    void UpdateUnlockedWeapons();
    /// Notes the highest level that each weapon ever had.
    void SetMaxWeaponLevels();
    int GetCompanionLevel(int companionIndex) const;
    /// Levels fall only where that is allowed, and never pass the last.
    void SetCompanionLevel(int companionIndex, int newLevel, bool allowReversal);
    bool CompanionsUnlocked() const;
    void UnlockCompanions();
    bool CompanionsBuilt() const;

    // Once-only rewards and notices

    /// By the text key of the side story's title. Only some side stories have such a reward.
    bool GetSideStoryRewardCollected(std::string_view eventName) const;
    void SetSideStoryRewardCollected(std::string_view eventName, bool collected);
    /// The longest time there is when it was never seen.
    base::TimeSpan GetTimeSinceExternalPromoSeen(std::string_view profileKey) const;

protected:
    void OnCreate() override;

private:
    void StoreWaiting();
    void IntValueIncremented(std::string_view key, int increment, int balance, IncrementContext context) const;
    void WriteAndFlush();

    /// Reads what the open save holds, and starts without the traces of the last run.
    void BeginSession();
    /// Also where an early version wrote the save.
    void LoadStoredChapters();
    void ForgetLastRun();

    Values m_defaultValues;
    std::vector<::ChapterProgress> m_chapterProgress; // of each chapter
    std::vector<engine::Ref<WeaponDefinition>> m_weaponDefinitions;
    int m_profileWritesPausedCounter = 0;
    std::vector<std::pair<std::string, Value>> m_pendingProfileChanges; // in the order they were made
    mutable Values m_profileValueCache;
    bool m_isLoaded = false;
};
