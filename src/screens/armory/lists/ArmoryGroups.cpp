/*
 * Fills the armory's groups of cards: weapons by class or chapter, ammo perks, and companions.
 * Each Init picks a heading and the items that belong, makes a card for each through AddItem, and
 * ends by resizing the group around its grid. Later calls work on the cards made then: RefreshUI
 * updates those in sight first and spreads the others over frames, while the badge searches and
 * DepthOf help to find a card and its place in the list.
 */
#include "screens/armory/lists/ArmoryGroups.h"

#include "base/Sort.h"
#include "content/Definitions.h"
#include "content/StoryChaptersDefinition.h"
#include "content/companions/CompanionDefinition.h"
#include "content/economy/GachaDefinitions.h"
#include "content/progression/ProgressionCondition.h"
#include "content/weapons/AmmoDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/controls/RectTransform.h"
#include "engine/maths/Numbers.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "screens/armory/ArmoryNotificationManager.h"
#include "screens/armory/ArmoryParts.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/OnScreen.h"
#include "ui/layout/SimpleGridLayout.h"
#include "ui/tabbar/ArmoryTab.h"
#include "utils/Constants.h"
#include "utils/apps/AppVersion.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <cmath>
#include <vector>

using LocaliseTextExtensions::SetText;

using engine::RectTransform;

void ArmoryGroupUI::Describe(engine::TypeBuilder<ArmoryGroupUI>& type)
{
    type.Field("m_groupTitleText", &ArmoryGroupUI::m_groupTitleText)
        .Field("m_itemUITemplate", &ArmoryGroupUI::m_itemUITemplate)
        .Field("m_groupContainer", &ArmoryGroupUI::m_groupContainer)
        .Field("m_itemList", &ArmoryGroupUI::m_itemList)
        .Field("m_isBadged", &ArmoryGroupUI::m_isBadged);
}

// The group's template has to be an Item: the cast is to a reference, so a template of another
// type throws std::bad_cast, with its card already in the list.
template <typename Item>
Item& ArmoryGroupUI::AddItem()
{
    m_armoryItems.push_back(engine::Instantiate(*m_itemUITemplate, m_groupContainer.get()));
    return dynamic_cast<Item&>(*m_armoryItems.back());
}

void ArmoryGroupUI::AddWeapons(const Utils::WeaponList& weapons)
{
    // An undiscovered weapon gets no card, so a group can end up with fewer cards than weapons, or
    // none.
    for (const auto& weapon : weapons)
        if (Utils::GetWeaponCurrentLevel(*weapon, false) != Constants::WeaponLevelUndiscovered)
            AddItem<ArmoryWeaponItemUI>().Init(*weapon);
    ResizeThis();
}

int ArmoryGroupUI::ColumnsIn(float width) const
{
    return m_itemList->ColumnsIn(width);
}

void ArmoryGroupUI::FillWidth(float width, int columns)
{
    GetComponent<RectTransform>()->SetSize(engine::Axis::Horizontal, width);
    m_itemList->FillWidth(width, columns);
    ResizeThis();
}

// Changes the group's height by as much as the grid's, which keeps the room around the grid. If
// the grid goes from 300 to 450, a group of 360 becomes 510 and still has 60 for the rest.
void ArmoryGroupUI::ResizeThis()
{
    const auto gridHeight = [this] { return m_itemList->RectTransform().SizeDelta().y; };
    const float before = gridHeight();
    m_itemList->ArrangeChildren();
    auto& rect = *GetComponent<RectTransform>();
    rect.SetSizeDelta(rect.SizeDelta() + engine::Vector2(0.0f, gridHeight() - before));
}

// Refreshes the cards in sight at once and the others one per frame. A new height marks a new row,
// and sight is tested just then, not for each card. After the first row out of sight below a
// visible one, the remaining cards wait untested. With rows 2 and 3 of 5 in sight, those two go
// first, then rows 1, 4 and 5. In a tab that isn't active, each card waits.
engine::Routine ArmoryGroupUI::RefreshUI(ArmoryTab currentActiveTab)
{
    std::vector<engine::Ref<ArmoryItemUI>> deferred;
    float row = 0.0f;
    bool rowInSight = false;
    bool restWaits = m_armoryTab != currentActiveTab;
    for (const auto& item : m_armoryItems)
    {
        const float height = item->Transform().Position().y;
        if (!restWaits && !engine::Approximately(height, row))
        {
            const bool inSight = Utils::IsUIOnScreenY(*item->GetComponent<RectTransform>(), 0.0f);
            restWaits = rowInSight && !inSight;
            rowInSight = inSight;
            row = height;
        }
        if (rowInSight)
            item->RefreshUI();
        else
            deferred.push_back(item);
    }
    for (const auto& item : deferred)
    {
        // Frames pass between these cards, so one may have been destroyed since it was put off.
        if (item)
            item->RefreshUI();
        co_await engine::NextFrame();
    }
}

// A badge on the group itself settles it: the first item is returned without asking about its
// weapon. Otherwise the result is the first card with a notification, or null if there is none.
ArmoryWeaponItemUI* ArmoryGroupUI::GetFirstBadgedWeaponItem() const
{
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    for (const auto& item : m_armoryItems)
    {
        auto* card = dynamic_cast<ArmoryWeaponItemUI*>(item.get());
        if (m_isBadged || (card && ArmoryNotificationManager::ShouldShowWeaponNotification(*card->Weapon(), profile)))
            return card;
    }
    return nullptr;
}

// Adds the card's offset in the group to the group's own and drops the sign, as positions count
// downwards from 0. A card at -300, 200 high with its pivot in the middle, gives -200; a spacing
// of 20 makes that -180, and a group at -1000 brings the depth to 1180.
float ArmoryGroupUI::DepthOf(const ArmoryItemUI& item) const
{
    const auto& card = *item.GetComponent<RectTransform>();
    return std::abs(card.AnchoredPosition().y + card.Size().y * card.Pivot().y + m_itemList->Spacing().y +
                    GetComponent<RectTransform>()->AnchoredPosition().y);
}

void ArmoryClassUI::Init(::WeaponClass weaponClass)
{
    m_weaponClass = weaponClass;
    SetText(m_groupTitleText, weaponClass == ::WeaponClass::WRAITHBANE
                                  ? WeaponDefinition::GetPluralisedClassString(weaponClass)
                                  : ArmoryParts::ClassKey(weaponClass));
    AddWeapons(ArmoryParts::WeaponsOfClass(weaponClass));
}

void ArmoryChapterUI::Init(int chapter)
{
    SetText(m_groupTitleText,
            chapter == Melee    ? "MELEE_WEAPONS_ARMORY"
            : chapter == Events ? "EVENT_WEAPON_ARMORY"
                                : "STORY_CHAPTER_NUMBER",
            {chapter});
    Utils::WeaponList weapons = Utils::GetWeaponListForSelection();
    std::erase_if(weapons, [&](const auto& weapon) { return ChapterOf(*weapon) != chapter; });
    // Weapons with the same sort order keep the order in which the selection list gave them.
    base::StableSort(weapons,
                     [](const auto& a, const auto& b) { return a->m_armourySortOrder < b->m_armourySortOrder; });
    AddWeapons(weapons);
}

// Melee is tested first, so a melee weapon lands in that group whatever its source. For the rest
// of the story weapons, challenges are summed chapter by chapter until they reach the target. If
// the chapters hold 30 and 36, a target of 30 gives chapter 1, and 40 gives chapter 2, as 66 is
// the first sum to reach it. A target beyond the total gives the last chapter.
int ArmoryChapterUI::ChapterOf(const WeaponDefinition& weapon)
{
    if (Utils::IsWeaponMelee(weapon))
        return Melee;
    if (weapon.m_weaponSource != ContentSource::Chapter)
        return Events;
    if (weapon.UnlockCondition() != ProgressionConditionData::ProgressType::StoryChallenges)
        return 1;
    const int needed = weapon.GetWeaponLevel(0).UnlockCriteria()->Target;
    const auto& chapters = Utils::GetStoryChaptersDefinition()->m_chapters;
    int number = 0;
    for (int challenges = 0; const ChapterDefinition& chapter : chapters)
    {
        ++number;
        challenges += chapter.NumStages() * Constants::ChallengesPerStage;
        if (challenges >= needed)
            break;
    }
    return number;
}

void ArmoryWeaponPerkClassUI::Describe(engine::TypeBuilder<ArmoryWeaponPerkClassUI>& type)
{
    type.Field("m_ammoDefinitions", &ArmoryWeaponPerkClassUI::m_ammoDefinitions);
}

engine::Routine ArmoryWeaponPerkClassUI::Init(WeaponClass weaponClass, engine::Ref<GachaDefinitions> gachaDefinitions)
{
    SetText(m_groupTitleText, ArmoryParts::ClassKey(weaponClass));
    // Explosive ammo has a type for shotguns and one for other classes; the one that doesn't fit
    // this class is left out below.
    const AmmoType otherExplosive =
        weaponClass == WeaponClass::SHOTGUN ? AmmoType::EXPLOSIVE : AmmoType::EXPLOSIVE_SHOTGUN;
    const auto& options = gachaDefinitions->m_AmmoDefinitions;
    std::vector<std::pair<const AmmoDefinition*, const ProgressionCondition*>> perks;
    for (const auto& ammo : m_ammoDefinitions)
    {
        if (ammo->m_type == AmmoType::STANDARD || ammo->m_type == otherExplosive ||
            ammo->m_classRestriction != WeaponClass::NONE)
            continue;
        const auto option = std::ranges::find_if(options, [&](const GachaAmmoDefinition& candidate) {
            return candidate.m_weaponClass == weaponClass && candidate.m_ammoType == ammo->m_type;
        });
        // Ammo without an option for this class, or with a weight of 0, gets no card. The criteria
        // are needed as well, since both the sorting and the card use them.
        if (option != options.end() && option->m_selectionWeight > 0.0f && option->UnlockCriteria())
            perks.emplace_back(ammo.get(), option->UnlockCriteria());
    }
    // Lowest target first, with the name deciding between equal ones so that their order is fixed.
    std::ranges::sort(perks, {}, [](const auto& perk) { return std::pair(perk.second->Target, perk.first->Name()); });

    const engine::Ref<ArmoryGroupUI> self = this; // it is built by another, who may outlive it
    for (const auto& [ammo, condition] : perks)
    {
        AddItem<ArmoryWeaponPerkItemUI>().Init(ammo->m_type, weaponClass, *condition);
        co_await engine::NextFrame();
        if (!self)
            co_return;
    }
    // Runs once the last card is in, so until then the group keeps the height it had.
    ResizeThis();
}

// The class decides just the heading; the caller has already chosen the companions. Those that
// need a newer app than this one are left out.
void CompanionClassUI::Init(const std::vector<engine::Ref<CompanionDefinition>>& companions,
                            CompanionDefinition::CompanionClass companionClass)
{
    using enum CompanionDefinition::CompanionClass;
    SetText(m_groupTitleText, companionClass == WRAITHBANE ? "WRAITHBANE_COMPANIONS_HEADER"
                              : companionClass == EVENT    ? "EVENT_COMPANIONS_HEADER"
                                                           : "COMPANIONS_HEADER");
    for (const auto& companion : companions)
        if (Utils::IsAppVersionHigherOrEqual(companion->m_minimumAppVersion))
            AddItem<ArmoryCompanionItemUI>().Init(*companion);
    ResizeThis();
}

// Goes by the cards alone, without the group's own badge that the weapon search looks at, and
// gives null when no companion has a notification.
ArmoryCompanionItemUI* CompanionClassUI::GetFirstBadgedItem() const
{
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    for (const auto& item : ArmoryItems())
    {
        auto& card = dynamic_cast<ArmoryCompanionItemUI&>(*item);
        if (ArmoryNotificationManager::ShouldShowCompanionNotification(*card.Companion(), profile))
            return &card;
    }
    return nullptr;
}
