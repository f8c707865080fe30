#pragma once

#include "engine/objects/Component.h"

class CurrencyHandler;
class DailyModeDefinition;
class PlayerProfile;
class StoryChaptersDefinition;

/// The player's money, for the developers' pages. Nothing stands behind it: MenuDebugScreen gives gold.
class DebugCurrencyManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(DebugCurrencyManager, engine::Component)

public:
    void IncrementPremiumCurrency(int /*amount*/) {}

protected:
    void OnEnable() override;

private:
    engine::Ref<CurrencyHandler> m_currencyHandler;
};

class DebugItemsManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(DebugItemsManager, engine::Component)

public:
    /// The armory's lists, where they are open.
    void RefreshUI();

protected:
    void OnEnable() override;

private:
    engine::Ref<PlayerProfile> m_playerProfile;
};

class DebugDailyCarnageManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(DebugDailyCarnageManager, engine::Component)

public:
    void RefreshDay();
    void IncrementWeeklyGoals(int goals);
    void SetWeeklyGoals(int goals);
    const DailyModeDefinition* Day() const { return m_day; }

    // No day can take the place of today's.
    static const DailyModeDefinition* GetDailyOverride() { return nullptr; }
    static void SetDailyModeOverride(const DailyModeDefinition*) {}
    static void ResetDailyModeOveride() {}
    static void RefreshUI() {}
    void IncrementDayOffset() {}
    void LaunchUpsellPopup() {}

protected:
    void OnEnable() override;

private:
    engine::Ref<PlayerProfile> m_playerProfile;
    const DailyModeDefinition* m_day = nullptr; // belongs to the balance data
};

class DebugStoryManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(DebugStoryManager, engine::Component)

public:
    /// The story map, where it is open.
    void UpdateAndRefreshUI();

    // Nothing stands behind these.
    void UnlockNextStage() {}
    void UnlockFinale() {}
    void UnlockAllStages() {}
    void UnlockAllChallenges(bool /*eliteChallenges*/) {}

protected:
    void OnEnable() override;

private:
    engine::Ref<PlayerProfile> m_playerProfile;
    engine::Ref<StoryChaptersDefinition> m_storyChapterDefinitions;
};

/// Where the developers' pages find those above: on the object tagged "DebugManager".
class DebugManager : public engine::Component
{
    ENGINE_TYPE(DebugManager, engine::Component)

public:
    /// None without such an object.
    static DebugManager* Instance();
    static bool Exists() { return static_cast<bool>(s_instance); }

    DebugCurrencyManager* CurrencyManager() const { return m_currencyManager.get(); }
    DebugItemsManager* ItemsManager() const { return m_itemsManager.get(); }
    DebugDailyCarnageManager* DailyCarangeManager() const { return m_dailyCarnageManager.get(); }
    DebugStoryManager* StoryManager() const { return m_storyManager.get(); }

    void UnlockEverything() { SkipUnlocks(); } // unlocks nothing: ProfileEditingDebug does
    /// The story map announces nothing the next time that it would.
    void SkipUnlocks();

protected:
    void OnStart() override;

private:
    void Initialise();

    static inline engine::Ref<DebugManager> s_instance;

    engine::Ref<DebugCurrencyManager> m_currencyManager;
    engine::Ref<DebugItemsManager> m_itemsManager;
    engine::Ref<DebugDailyCarnageManager> m_dailyCarnageManager;
    engine::Ref<DebugStoryManager> m_storyManager;
};
