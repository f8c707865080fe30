/*
 * Gives the developers' pages one place to reach helpers for money, items, the daily mode and the
 * story. DebugManager sits on a tagged object and adds the helpers beside itself when it starts,
 * so its getters give null before that. The helpers take the profile or the currency handler from
 * GameContext when enabled, and try again at the next enabling if it was not there. After a change
 * they refresh a screen only if the player has it in front.
 */
#include "devtools/pages/DebugManager.h"

#include "content/Definitions.h"
#include "content/StoryChaptersDefinition.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/world/Tags.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "screens/armory/lists/ArmoryWeaponSelectScreen.h"
#include "screens/daily/DailyModeScreen.h"
#include "screens/story/StageSelectScreen.h"
#include "ui/UIManager.h"

namespace
{

/// None unless the player has that screen or popup in front.
template <typename Screen>
Screen* InFront()
{
    const auto ui = GameContext::Exists() ? GameContext::Instance()->UIManager : nullptr;
    const engine::SceneObject* top = ui ? ui->CurrentScreenOrPopup() : nullptr;
    // Only the topmost screen or popup is asked, so a popup over the wanted screen makes the
    // result null.
    return top ? top->GetComponent<Screen>() : nullptr;
}

/// False where it was there before, or is not yet.
bool Take(engine::Ref<PlayerProfile>& profile)
{
    // True only on the call that first obtains the profile, so callers can hang work on it that
    // should run once.
    if (profile || !GameContext::Exists())
        return false;
    profile = GameContext::Instance()->PlayerProfile;
    return static_cast<bool>(profile);
}

} // namespace

void DebugCurrencyManager::OnEnable()
{
    if (!m_currencyHandler && GameContext::Exists())
        m_currencyHandler = GameContext::Instance()->CurrencyHandler;
}

void DebugItemsManager::OnEnable()
{
    Take(m_playerProfile);
}

void DebugItemsManager::RefreshUI()
{
    if (auto* armory = InFront<ArmoryWeaponSelectScreen>())
        armory->ForceUIRefresh();
}

void DebugDailyCarnageManager::OnEnable()
{
    // Later enablings skip this, since the profile is already held; RefreshDay then has to be
    // called to update the day.
    if (Take(m_playerProfile))
        RefreshDay();
}

void DebugDailyCarnageManager::RefreshDay()
{
    if (GameContext::Exists() && GameContext::Instance()->UIManager)
        m_day = DailyModeScreen::CurrentDayDefintion(InFront<DailyModeScreen>() != nullptr);
}

void DebugDailyCarnageManager::IncrementWeeklyGoals(int goals)
{
    // Turns the change into a total: 3 goals earned and an amount of 2 store 5. A negative amount
    // lowers the total, with no floor at 0.
    SetWeeklyGoals(goals + m_playerProfile->GetValue(ProfileKeys::DailyModeGoalsEarned).ToInt32());
}

void DebugDailyCarnageManager::SetWeeklyGoals(int goals)
{
    m_playerProfile->SetValue(ProfileKeys::DailyModeGoalsEarned, goals);
    m_playerProfile->Flush();
}

void DebugStoryManager::OnEnable()
{
    if (Take(m_playerProfile) && !m_storyChapterDefinitions)
        m_storyChapterDefinitions = Utils::GetStoryChaptersDefinition();
}

void DebugStoryManager::UpdateAndRefreshUI()
{
    // The unlocked weapons are worked out before the flush so that they are part of what it
    // writes, and the map is redrawn last, from the finished state.
    m_playerProfile->UpdateUnlockedWeapons();
    m_playerProfile->Flush();
    if (auto* map = InFront<StageSelectScreen>())
        map->RefreshUIState();
}

void DebugManager::Describe(engine::TypeBuilder<DebugManager>& type)
{
    type.Method("UnlockEverything", &DebugManager::UnlockEverything).Method("SkipUnlocks", &DebugManager::SkipUnlocks);
}

DebugManager* DebugManager::Instance()
{
    // The object is searched for only while no instance is held. The component is added if the
    // object lacks it, but its helpers still wait for OnStart.
    if (!s_instance)
        if (engine::SceneObject* object = engine::FindByTag(Constants::TagDebugManager))
            s_instance = object->GetOrAddComponent<DebugManager>();
    return s_instance.get();
}

void DebugManager::OnStart()
{
    if (!s_instance)
        s_instance = this;
    // Instance() may have stored this object before it started, so the test is for identity and
    // not for whether the slot was empty. A second DebugManager fails it and adds no helpers.
    if (s_instance == this)
        Initialise();
}

void DebugManager::Initialise()
{
    m_currencyManager = GetObject()->AddComponent<DebugCurrencyManager>();
    m_itemsManager = GetObject()->AddComponent<DebugItemsManager>();
    m_dailyCarnageManager = GetObject()->AddComponent<DebugDailyCarnageManager>();
    m_storyManager = GetObject()->AddComponent<DebugStoryManager>();
}

void DebugManager::SkipUnlocks()
{
    // Inactive screens count too, so the flag can be set before the player opens the map.
    if (auto* map = engine::FindComponent<StageSelectScreen>(engine::Inactive::Include))
        map->DebugSkipUnlocks = true;
    else
        engine::Log::Error("Null");
}
