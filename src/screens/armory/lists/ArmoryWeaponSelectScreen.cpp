#include "screens/armory/lists/ArmoryWeaponSelectScreen.h"

#include "base/Sort.h"
#include "companions/CompanionQueries.h"
#include "content/Definitions.h"
#include "content/GameBalancingManager.h"
#include "content/StoryChaptersDefinition.h"
#include "content/companions/CompanionDefinition.h"
#include "content/economy/GachaDefinitions.h"
#include "content/progression/ProgressionCondition.h"
#include "content/sprites/UIOrdering.h"
#include "content/weapons/WeaponDefinition.h"
#include "devtools/menu/MenuDebugScreen.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/RectTransform.h"
#include "engine/controls/ScrollView.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "presentation/sound/ButtonAudioTrigger.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/armory/companions/ArmoryCompanionDetailsScreen.h"
#include "screens/armory/lists/ArmoryShelves.h"
#include "screens/armory/weapons/ArmoryWeaponDetailsScreen.h"
#include "tutorial/BadgeSuppressions.h"
#include "ui/UIFlowNodes.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/shield/RaisedShield.h"
#include "ui/tabbar/ArmoryTab.h"
#include "ui/tabbar/FrameScreen.h"
#include "ui/tabbar/FrameScreenNotifications.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <numeric>
#include <optional>
#include <utility>

namespace
{

constexpr float ScrollSeconds = 0.5f;
constexpr float PreWaitSeconds = 0.5f;
constexpr float Standstill = 0.001f; // of the way through a list

/// A quarter of the way down from its middle.
bool IsInSight(const ArmoryItemUI& item)
{
    const engine::Camera* camera = engine::Canvas::Of(*item.GetObject())->SeenBy();
    const float height = item.GetComponent<engine::RectTransform>()->Size().y;
    const float y =
        camera ? camera->WorldToViewport(item.Transform().TransformPoint({0.0f, -height / 4, 0.0f})).y : 0.0f;
    return y > 0.0f && y < 1.0f;
}

ArmoryItemUI* FirstBadgedItem(const ArmoryGroupUI& group)
{
    if (const auto* companions = dynamic_cast<const CompanionClassUI*>(&group))
        return companions->GetFirstBadgedItem();
    return group.GetFirstBadgedWeaponItem();
}

} // namespace

void ArmoryWeaponSelectScreen::TabDefinition::Describe(engine::TypeBuilder<TabDefinition>& type)
{
    type.Field("Type", &TabDefinition::Type).Field("Tab", &TabDefinition::Tab);
}

void ArmoryWeaponSelectScreen::Describe(engine::TypeBuilder<ArmoryWeaponSelectScreen>& type)
{
    type.Method("WeaponTabOnClick", &ArmoryWeaponSelectScreen::WeaponTabOnClick)
        .Method("PerkTabOnClick", &ArmoryWeaponSelectScreen::PerkTabOnClick)
        .Method("CompanionTabOnClick", &ArmoryWeaponSelectScreen::CompanionTabOnClick)
        .Field("m_tabDefinitions", &ArmoryWeaponSelectScreen::m_tabDefinitions)
        .Field("m_animator", &ArmoryWeaponSelectScreen::m_animator)
        .Field("m_weaponsContent", &ArmoryWeaponSelectScreen::m_weaponsContent)
        .Field("m_perkContent", &ArmoryWeaponSelectScreen::m_perkContent)
        .Field("m_companionsContent", &ArmoryWeaponSelectScreen::m_companionsContent)
        .Field("m_orderByChapter", &ArmoryWeaponSelectScreen::m_orderByChapter)
        .Field("m_weaponClassContainerTemplate", &ArmoryWeaponSelectScreen::m_weaponClassContainerTemplate)
        .Field("m_weaponChapterContainerTemplate", &ArmoryWeaponSelectScreen::m_weaponChapterContainerTemplate)
        .Field("m_perkClassContainerTemplate", &ArmoryWeaponSelectScreen::m_perkClassContainerTemplate)
        .Field("m_companionClassContainerTemplate", &ArmoryWeaponSelectScreen::m_companionClassContainerTemplate)
        .Field("uiOrdering", &ArmoryWeaponSelectScreen::uiOrdering)
        .Field("m_debugButtons", &ArmoryWeaponSelectScreen::m_debugButtons)
        .Method("DebugIncrementAllWeaponLevels", &ArmoryWeaponSelectScreen::DebugIncrementAllWeaponLevels)
        .Method("DebugIncrementAllCompanionLevels", &ArmoryWeaponSelectScreen::DebugIncrementAllCompanionLevels)
        .Method("DebugMakeAllWeaponsReadyToBuild", &ArmoryWeaponSelectScreen::DebugMakeAllWeaponsReadyToBuild)
        .Method("DebugMakeAllCompanionsReadyToAdopt", &ArmoryWeaponSelectScreen::DebugMakeAllCompanionsReadyToAdopt)
        .Field("m_checkForBadgesScrollThresholdPixels",
               &ArmoryWeaponSelectScreen::m_checkForBadgesScrollThresholdPixels);
}

void ArmoryWeaponSelectScreen::OnStart()
{
    m_menuDebug = dynamic_cast<MenuDebugScreen*>(GameContext::Instance()->UIManager->GetUIScreen("MenuDebug"));
    if (m_debugButtons)
        m_debugButtons->SetActive(static_cast<bool>(m_menuDebug));
    // They go on while the armory is closed.
    GameContext::Instance()->StartRoutine(m_orderByChapter ? PopulateWeaponsByChapter() : PopulateWeaponsScrollList());
    GameContext::Instance()->StartRoutine(PopulateWeaponPerkScrollList());
    GameContext::Instance()->StartRoutine(PopulateCompanionsScrollList());
}

engine::Routine ArmoryWeaponSelectScreen::PopulateWeaponsScrollList()
{
    const engine::Ref<UIPopup> self = this;
    for (const WeaponClass weaponClass : uiOrdering->m_weaponClassOrder)
    {
        if (Utils::IsHiddenWeaponClass(weaponClass))
            continue;
        ArmoryClassUI& group = *engine::Instantiate(*m_weaponClassContainerTemplate, m_weaponsContent->GetObject());
        group.Init(weaponClass);
        AddGroup(ArmoryTab::Weapon, group);
    }
    co_await engine::NextFrame();
    if (self)
        FinishList(ArmoryTab::Weapon);
}

engine::Routine ArmoryWeaponSelectScreen::PopulateWeaponsByChapter()
{
    const engine::Ref<UIPopup> self = this;
    std::vector<int> chapters(Utils::GetStoryChaptersDefinition()->m_chapters.size());
    std::iota(chapters.begin(), chapters.end(), 1);
    chapters.insert(chapters.end(), {ArmoryChapterUI::Events, ArmoryChapterUI::Melee});
    for (const int chapter : chapters)
    {
        auto& group = *engine::Instantiate(*m_weaponChapterContainerTemplate, m_weaponsContent->GetObject());
        group.Init(chapter);
        AddGroup(ArmoryTab::Weapon, group);
        co_await engine::NextFrame();
        if (!self)
            co_return;
    }
    FinishList(ArmoryTab::Weapon);
}

engine::Routine ArmoryWeaponSelectScreen::PopulateWeaponPerkScrollList()
{
    const engine::Ref<UIPopup> self = this;
    const engine::Ref<GachaDefinitions> crates = GameContext::Instance()->BalancingManager->GachaDefinitions();
    for (const WeaponClass weaponClass : uiOrdering->m_weaponClassOrder)
    {
        const auto isOffered = [&](const auto& ammo) {
            return ammo.m_weaponClass == weaponClass && ammo.m_selectionWeight > 0.0f;
        };
        if (std::ranges::none_of(crates->m_AmmoDefinitions, isOffered))
            continue;
        auto& group = *engine::Instantiate(*m_perkClassContainerTemplate, m_perkContent->GetObject());
        co_await group.Init(weaponClass, crates);
        if (!self)
            co_return;
        AddGroup(ArmoryTab::Perk, group);
    }
    FinishList(ArmoryTab::Perk);
}

engine::Routine ArmoryWeaponSelectScreen::PopulateCompanionsScrollList()
{
    using enum CompanionDefinition::CompanionClass;
    const engine::Ref<UIPopup> self = this;
    for (const auto companionClass : {NONE, EVENT, WRAITHBANE})
    {
        auto companions = Utils::GetCompanionList();
        std::erase_if(companions, [&](const auto& companion) { return companion->m_companionClass != companionClass; });
        if (companions.empty() || Utils::IsHiddenCompanionClass(companionClass))
            continue;
        base::StableSort(companions,
                         [](const auto& a, const auto& b) { return a->m_sortingOrder < b->m_sortingOrder; });
        co_await engine::NextFrame();
        if (!self)
            co_return;
        auto& group = *engine::Instantiate(*m_companionClassContainerTemplate, m_companionsContent->GetObject());
        group.Init(companions, companionClass);
        AddGroup(ArmoryTab::Companion, group);
    }
    FinishList(ArmoryTab::Companion);
}

void ArmoryWeaponSelectScreen::AddGroup(ArmoryTab tab, ArmoryGroupUI& group)
{
    if (group.ArmoryItems().empty())
        return engine::Destroy(group.GetObject());
    group.SetArmoryTab(tab);
    ListOf(tab).groups.push_back(&group);
}

void ArmoryWeaponSelectScreen::FinishList(ArmoryTab tab)
{
    Arrange(tab);
    for (const auto& group : ListOf(tab).groups)
    {
        ButtonAudioTrigger::AddButtonSoundsToHierarchy(*group->GetObject());
        group->GetObject()->SetActive(true);
    }
    ListOf(tab).built = true;
}

void ArmoryWeaponSelectScreen::Arrange(ArmoryTab tab)
{
    List& list = ListOf(tab);
    list.width = ContentOf(tab).Size().x;
    list.height = ArmoryShelves::Arrange(list.groups, list.width);
    ContentOf(tab).SetSize(engine::Axis::Vertical, list.height);
}

ArmoryWeaponSelectScreen::List& ArmoryWeaponSelectScreen::ListOf(ArmoryTab tab)
{
    return tab == ArmoryTab::Weapon ? m_weapons : tab == ArmoryTab::Perk ? m_perks : m_companions;
}

engine::RectTransform& ArmoryWeaponSelectScreen::ContentOf(ArmoryTab tab) const
{
    return *(tab == ArmoryTab::Weapon ? m_weaponsContent
             : tab == ArmoryTab::Perk ? m_perkContent
                                      : m_companionsContent);
}

engine::ScrollView& ArmoryWeaponSelectScreen::CurrentView() const
{
    return *ContentOf(m_currentTab).GetObject()->Parent()->GetComponent<engine::ScrollView>();
}

void ArmoryWeaponSelectScreen::OnPopupEnter()
{
    FrameScreenNotifications::TryRefreshNotifications();
    m_animator->SetBool("Covered", false);
    m_weapons.shown = m_companions.shown = nullptr;
    m_weapons.isTaught = false;
    ArmoryTab tab = std::exchange(m_defaultTabOverride, ArmoryTab::None);
    if (tab == ArmoryTab::None)
        tab = BadgedTab();
    if (tab == ArmoryTab::None)
        tab = m_currentTab;
    SetTab(ArmoryTab::None);
    SetTab(tab);
}

void ArmoryWeaponSelectScreen::OnFocusLost()
{
    // Nothing of the list shows under the page of a weapon or a companion, so it need not be drawn.
    const UIPopup* above = GameContext::Instance()->UIManager->GetTopMostPopup();
    m_animator->SetBool("Covered", dynamic_cast<const ArmoryWeaponDetailsScreen*>(above) ||
                                       dynamic_cast<const ArmoryCompanionDetailsScreen*>(above));
}

void ArmoryWeaponSelectScreen::OnFocusRegained()
{
    m_animator->SetBool("Covered", false);
    ForceUIRefresh();
    StartRoutine(LeadOn());
}

void ArmoryWeaponSelectScreen::OnPopupExit()
{
    HideBadgesOnViewedItems();
    m_playerProfile->Flush();
}

void ArmoryWeaponSelectScreen::OnBackButtonPressed()
{
    GameContext::Instance()->UIManager->Frame()->GotoTab(FrameButton::Story);
}

void ArmoryWeaponSelectScreen::CloseArmoryPopup()
{
    GameContext::Instance()->UIManager->Frame()->SetCurrentTab(FrameButton::PlayerHub);
    ClosePopup();
}

void ArmoryWeaponSelectScreen::GoToTab(ArmoryTab tab)
{
    if (tab == ArmoryTab::Weapon || tab == ArmoryTab::Perk || tab == ArmoryTab::Companion)
        SetTab(tab);
    else
        engine::Log::Error("Could not go to the requested armory tab: " + base::EnumToText(tab));
}

void ArmoryWeaponSelectScreen::SetTab(ArmoryTab tabType)
{
    if (tabType == std::exchange(m_currentTab, tabType))
        return;
    for (const TabDefinition& definition : m_tabDefinitions)
        definition.Tab->SetActive(definition.Type == tabType);
    m_prevScrollRectPos = -1.0f;
    m_justChangedTabs = true;
    HideBadgesOnViewedItems();
    RefreshTabBadges();
    if (tabType == ArmoryTab::None || !GetObject()->ActiveInHierarchy())
        return;
    ForceUIRefresh();
    StartRoutine(CheckBadging());
}

engine::Routine ArmoryWeaponSelectScreen::RefreshUI()
{
    while (m_currentTab != ArmoryTab::None && !ListOf(m_currentTab).built)
        co_await engine::NextFrame();
    if (m_currentTab != ArmoryTab::None)
        for (const auto& group : ListOf(m_currentTab).groups)
            StartRoutine(group->RefreshUI(m_currentTab));
    RefreshTabBadges();
}

ArmoryTab ArmoryWeaponSelectScreen::BadgedTab()
{
    for (const ArmoryTab tab : {ArmoryTab::Weapon, ArmoryTab::Companion})
        if (CheckForBadges(tab))
            return tab;
    return ArmoryTab::None;
}

bool ArmoryWeaponSelectScreen::CheckForBadges(ArmoryTab tab)
{
    if (BadgeSuppressions::ShouldSuppressBadging(tab))
        return false;
    List& list = ListOf(tab);
    const auto badged = std::ranges::find_if(list.groups, [](const auto& group) { return group->IsBadged(); });
    if (!list.isTaught)
        list.focused = badged == list.groups.end() ? nullptr : FirstBadgedItem(**badged);
    return badged != list.groups.end();
}

void ArmoryWeaponSelectScreen::RefreshTabBadges()
{
    CheckForBadges(ArmoryTab::Weapon);
    CheckForBadges(ArmoryTab::Companion);
}

engine::Routine ArmoryWeaponSelectScreen::CheckBadging()
{
    while (!m_weapons.built || !m_companions.built)
        co_await engine::NextFrame();
    if (!TabHasBadges() || !CheckForBadges(m_currentTab))
        co_return;
    List& list = ListOf(m_currentTab);
    const bool wasShown = std::exchange(list.shown, list.focused) == list.focused;
    if (!wasShown && std::ranges::count(m_viewedItems, list.focused) == 0)
        StartScrolling(true);
}

engine::Routine ArmoryWeaponSelectScreen::LeadOn()
{
    co_await CheckBadging();
    if (!m_scrollRoutine.Running())
        co_return;
    const engine::Ref<ArmoryItemUI> card = ListOf(m_currentTab).focused;
    co_await m_scrollRoutine;
    if (auto* events = engine::EventSystem::Current(); events && card)
        events->LeadKeysTo(card->GetObject());
}

void ArmoryWeaponSelectScreen::StartScrolling(bool preWait)
{
    StopRoutine(m_scrollRoutine);
    if (PositionOfFocusedItem())
        m_scrollRoutine = StartRoutine(ScrollToFocusedGroupUI(preWait));
}

engine::Routine ArmoryWeaponSelectScreen::ScrollToFocusedGroupUI(bool preWait)
{
    const Utils::RaisedShield shield(true);
    if (preWait)
        co_await engine::Seconds(PreWaitSeconds);
    if (const std::optional<float> target = PositionOfFocusedItem())
    {
        engine::ScrollView& view = CurrentView();
        const float start = view.VerticalPosition();
        for (float elapsed = 0.0f; elapsed <= ScrollSeconds;)
        {
            elapsed += engine::Time::Delta();
            const float share = std::sin(elapsed / ScrollSeconds * std::numbers::pi_v<float> / 2);
            view.SetVerticalPosition(start + std::clamp(share, 0.0f, 1.0f) * (*target - start));
            co_await engine::NextFrame();
        }
        view.SetVerticalPosition(*target);
    }
    UpdateViewedItems(true, true);
}

std::optional<float> ArmoryWeaponSelectScreen::PositionOfFocusedItem()
{
    const ArmoryItemUI* item = TabHasBadges() ? ListOf(m_currentTab).focused.get() : nullptr;
    if (!item)
        return std::nullopt;
    const auto* group = item->GetObject()->GetComponentInParents<ArmoryGroupUI>(engine::Inactive::Include);
    const float range = ContentOf(m_currentTab).Size().y - CurrentView().Viewport().Size().y;
    const float position = range <= 0.0f ? 1.0f : 1.0f - std::min(group->DepthOf(*item), range) / range;
    return std::abs(position - CurrentView().VerticalPosition()) > Standstill ? std::optional(position) : std::nullopt;
}

void ArmoryWeaponSelectScreen::OnUpdate()
{
    if (m_currentTab != ArmoryTab::None && ListOf(m_currentTab).built &&
        ListOf(m_currentTab).width != ContentOf(m_currentTab).Size().x)
    {
        Arrange(m_currentTab);
        if (ListOf(m_currentTab).isTaught)
            StartScrolling(false);
    }
    if (!m_scrollRoutine.Running())
        UpdateViewedItems(false, false);
}

void ArmoryWeaponSelectScreen::UpdateViewedItems(bool ignoreChangedTabs, bool ignoreScrollDist)
{
    if (m_animator->CurrentState().name == "WeaponSelectIntro" || !TabHasBadges() || !ListOf(m_currentTab).built)
        return;
    if (!ignoreChangedTabs && std::exchange(m_justChangedTabs, false))
        return;
    const float position = CurrentView().VerticalPosition();
    const float scrolled = std::abs(m_prevScrollRectPos - position) * ListOf(m_currentTab).height;
    if (!ignoreScrollDist && scrolled < m_checkForBadgesScrollThresholdPixels)
        return;
    m_prevScrollRectPos = position;
    for (const auto& group : ListOf(m_currentTab).groups)
        for (const auto& item : group->ArmoryItems())
            if (std::ranges::count(m_viewedItems, item) == 0 && IsInSight(*item))
                m_viewedItems.push_back(item);
}

void ArmoryWeaponSelectScreen::HideBadgesOnViewedItems()
{
    for (const auto& item : std::exchange(m_viewedItems, {}))
    {
        if (const auto* weapon = dynamic_cast<ArmoryWeaponItemUI*>(item.get()))
            HideBadge(*weapon->Weapon());
        else if (const auto* companion = dynamic_cast<ArmoryCompanionItemUI*>(item.get()))
            HideBadge(*companion->Companion());
        else
            engine::Log::Warning("Cannot hide badge for viewed item, something went wrong");
    }
}

void ArmoryWeaponSelectScreen::HideBadge(const WeaponDefinition& weapon)
{
    const int level = Utils::GetWeaponCurrentLevel(weapon, false);
    if (level < 0 || level >= weapon.NumWeaponLevels() - 1 || !Utils::CanUpgradeWeapon(weapon))
        return;
    m_playerProfile->SetValue(ProfileKeys::NotificationWeaponLastUpgradableLevelViewed(weapon.m_weaponIndex), level);
    GameContext::Instance()->UIManager->RefreshFrame();
}

void ArmoryWeaponSelectScreen::HideBadge(const CompanionDefinition& companion)
{
    const int index = companion.m_companionIndex;
    const int level = m_playerProfile->GetCompanionLevel(index);
    if (level < 0 || level >= companion.NumCompanionLevels() - 1)
        return;
    const ProgressionCondition* next = companion.GetLevelData(level + 1).UnlockCriteria();
    if (!next || !next->IsComplete())
        return;
    m_playerProfile->SetValue(ProfileKeys::NotificationCompanionLastUpgradableLevelViewed(index), level);
    GameContext::Instance()->UIManager->RefreshFrame();
}

void ArmoryWeaponSelectScreen::Teach(ArmoryItemUI& card)
{
    m_weapons.focused = m_weapons.shown = &card;
    m_weapons.isTaught = true;
    StartScrolling(false);
}

engine::Routine ArmoryWeaponSelectScreen::ScrollToWeaponNUF(int weaponIndex)
{
    while (!m_weapons.built)
        co_await engine::NextFrame();
    for (const auto& group : m_weapons.groups)
        for (const auto& item : group->ArmoryItems())
            if (dynamic_cast<ArmoryWeaponItemUI&>(*item).Weapon()->m_weaponIndex == weaponIndex)
                Teach(*item);
}

engine::Routine ArmoryWeaponSelectScreen::ScrollToShotgunNUF()
{
    if (m_orderByChapter)
        co_return;
    while (!m_weapons.built)
        co_await engine::NextFrame();
    for (const auto& group : m_weapons.groups)
        if (dynamic_cast<ArmoryClassUI&>(*group).WeaponClass() == WeaponClass::SHOTGUN)
            if (ArmoryWeaponItemUI* card = group->GetFirstBadgedWeaponItem())
                Teach(*card);
}

void ArmoryWeaponSelectScreen::ActivateWeaponUpgradeNUF(bool active)
{
    for (const auto& group : m_weapons.groups)
        for (const auto& item : group->ArmoryItems())
        {
            auto& card = dynamic_cast<ArmoryWeaponItemUI&>(*item);
            const WeaponDefinition& weapon = *card.Weapon();
            if (Utils::IsWeaponLevelMax(weapon, false))
                continue;
            const GoldPurchase& price =
                weapon.GetWeaponLevel(Utils::GetWeaponCurrentLevel(weapon, false) + 1).m_unlockCost;
            card.DisplayNUFHighligh = active && price.CanAfford() &&
                                      Utils::GetWeaponProgression(weapon, true) >= Utils::GetWeaponTarget(weapon, true);
        }
}

engine::Routine ArmoryWeaponSelectScreen::ActivateWeaponUpgradeNUFWhenReady(bool active)
{
    while (m_weapons.groups.empty())
        co_await engine::NextFrame();
    ActivateWeaponUpgradeNUF(active);
}

// For developers

void ArmoryWeaponSelectScreen::DebugIncrementAllWeaponLevels(int increment)
{
    if (m_menuDebug)
        m_menuDebug->DebugIncrementAllWeaponLevels(increment);
    ForceUIRefresh();
}

void ArmoryWeaponSelectScreen::DebugIncrementAllCompanionLevels(int increment)
{
    if (m_menuDebug)
        m_menuDebug->DebugIncrementAllCompanionLevels(increment);
    ForceUIRefresh();
}

void ArmoryWeaponSelectScreen::DebugMakeAllWeaponsReadyToBuild()
{
    if (m_menuDebug)
        m_menuDebug->DebugSetAllWeaponsReadyToBuild();
    ForceUIRefresh();
}

void ArmoryWeaponSelectScreen::DebugMakeAllCompanionsReadyToAdopt()
{
    if (m_menuDebug)
        m_menuDebug->DebugSetAllCompanionsReadyToAdopt();
    ForceUIRefresh();
}
