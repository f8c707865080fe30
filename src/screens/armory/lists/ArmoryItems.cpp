#include "screens/armory/lists/ArmoryItems.h"

#include "companions/CompanionQueries.h"
#include "content/Definitions.h"
#include "content/companions/CompanionDefinition.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "content/progression/ProgressionKinds.h"
#include "content/sprites/WeaponSpriteDefinitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/SpecialAmmoHelpers.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "screens/armory/ArmoryNotificationManager.h"
#include "screens/armory/ArmoryParts.h"
#include "screens/armory/ItemIcons.h"
#include "screens/equip/Loadout.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "text/TextKeys.h"
#include "ui/UIManager.h"
#include "utils/Constants.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <string>
#include <vector>

using LocaliseTextExtensions::SetText;

using ArmoryParts::Show;

namespace
{

constexpr float InstantSeconds = 1.0f; // in which a card that appears takes its look without moving

void TriggerIfShown(engine::Animator& animator, std::string_view trigger)
{
    if (animator.GetObject()->ActiveInHierarchy())
        animator.SetTrigger(trigger);
}

std::string OutOf(int progress, int target)
{
    return std::to_string(progress) + "/" + std::to_string(target);
}

} // namespace

void ArmoryWeaponItemUI::Describe(engine::TypeBuilder<ArmoryWeaponItemUI>& type)
{
    type.Method("ButtonOnClick", &ArmoryWeaponItemUI::ButtonOnClick)
        .Field("m_weaponNameText", &ArmoryWeaponItemUI::m_weaponNameText)
        .Field("m_weaponLevel", &ArmoryWeaponItemUI::m_weaponLevel)
        .Field("m_partsNeededText", &ArmoryWeaponItemUI::m_partsNeededText)
        .Field("m_weaponUnlockLevelText", &ArmoryWeaponItemUI::m_weaponUnlockLevelText)
        .Field("m_weaponBuildableLevelText", &ArmoryWeaponItemUI::m_weaponBuildableLevelText)
        .Field("m_weaponImage", &ArmoryWeaponItemUI::m_weaponImage)
        .Field("m_backgroundImage", &ArmoryWeaponItemUI::m_backgroundImage)
        .Field("m_manufacturerLogo", &ArmoryWeaponItemUI::m_manufacturerLogo)
        .Field("m_partsNeededBar", &ArmoryWeaponItemUI::m_partsNeededBar)
        .Field("m_partsNeededBarParent", &ArmoryWeaponItemUI::m_partsNeededBarParent)
        .Field("m_partsTextParent", &ArmoryWeaponItemUI::m_partsTextParent)
        .Field("m_notification", &ArmoryWeaponItemUI::m_notification)
        .Field("m_readyToBuildCTANode", &ArmoryWeaponItemUI::m_readyToBuildCTANode)
        .Field("m_blueprintNeededIcon", &ArmoryWeaponItemUI::m_blueprintNeededIcon)
        .Field("m_loadingSpinner", &ArmoryWeaponItemUI::m_loadingSpinner)
        .Field("m_itemAnimator", &ArmoryWeaponItemUI::m_itemAnimator)
        .Field("m_skinBadgeAnimator", &ArmoryWeaponItemUI::m_skinBadgeAnimator)
        .Field("m_informationComposite", &ArmoryWeaponItemUI::m_informationComposite);
}

void ArmoryWeaponItemUI::OnCreate()
{
    Show(m_loadingSpinner, true);
}

void ArmoryWeaponItemUI::OnEnable()
{
    RefreshUI();
    CallLater(&ArmoryWeaponItemUI::EndInstant, InstantSeconds);
}

void ArmoryWeaponItemUI::OnDisable()
{
    CancelCalls();
    if (m_itemAnimator)
        m_itemAnimator->SetBool("Instant", true);
}

void ArmoryWeaponItemUI::EndInstant()
{
    m_itemAnimator->SetBool("Instant", false);
}

void ArmoryWeaponItemUI::Init(WeaponDefinition& weaponDefinition)
{
    m_weaponDefinition = &weaponDefinition;
    GetObject()->SetName(weaponDefinition.Name());
    RefreshUI();
}

void ArmoryWeaponItemUI::RefreshUI()
{
    if (!m_weaponDefinition)
        return;
    const WeaponDefinition& weapon = *m_weaponDefinition;
    const int level = Utils::GetWeaponCurrentLevel(weapon, false);
    const bool isMelee = Utils::IsWeaponMelee(weapon);
    Show(m_loadingSpinner, false);
    Show(m_notification, ArmoryNotificationManager::ShouldShowWeaponNotification(weapon, Game::Profile()));
    Show(m_blueprintNeededIcon, false);
    Show(m_readyToBuildCTANode, false);
    SetText(m_weaponNameText, ArmoryParts::TitleKey(weapon));
    ShowLevel(level, isMelee);
    ShowPictures();
    m_backgroundImage->SetColour(level < 0 ? engine::Colour{0.5f, 0.5f, 0.5f, 1.0f} : engine::Colour::White());
    if (isMelee)
    {
        Show(m_partsNeededBarParent, false);
        Show(m_partsTextParent, false);
        return;
    }
    ShowProgress(level);
    m_itemAnimator->SetBool("NUFPrompt", DisplayNUFHighligh);
    if (m_skinBadgeAnimator)
        m_skinBadgeAnimator->SetInt("Transition", static_cast<int>(SkinsBadge(level)));
    if (m_informationComposite)
        m_informationComposite->Show(weapon);
}

void ArmoryWeaponItemUI::ShowLevel(int level, bool isMelee) const
{
    Show(m_weaponLevel, !isMelee);
    auto line = m_weaponLevel;
    if (m_weaponUnlockLevelText && m_weaponBuildableLevelText && level < 0 && !isMelee)
        line = level == Constants::WeaponLevelUnlocked ? m_weaponBuildableLevelText : m_weaponUnlockLevelText;
    for (const auto& other : {m_weaponLevel, m_weaponUnlockLevelText, m_weaponBuildableLevelText})
        ArmoryParts::SetLine(other, "");
    ArmoryParts::SetLine(line, "WEAPON_LEVEL_NUM", {Utils::GetWeaponCurrentPower(*m_weaponDefinition, false)});
}

void ArmoryWeaponItemUI::ShowPictures() const
{
    const WeaponSpriteDefinitions& all = Utils::GetWeaponSpritesDefinition();
    const WeaponSprites* sprites = all.FindByName(m_weaponDefinition->Name());
    if (!sprites)
    {
        engine::Log::Error("ArmoryWeaponItemUI: unable to find sprite definition for " + m_weaponDefinition->Name());
        sprites = &all.m_definitions.at(0);
    }
    m_weaponImage->SetSprite(Utils::GetWeaponDetailsSprite(*m_weaponDefinition, all));
    m_weaponImage->SetColour(engine::Colour::White());
    m_manufacturerLogo->SetSprite(sprites->LogoSmallSprite());
    all.OverrideLogoColor(*sprites, *m_manufacturerLogo);
}

void ArmoryWeaponItemUI::ShowProgress(int level) const
{
    const WeaponDefinition& weapon = *m_weaponDefinition;
    const int progress = Utils::GetWeaponProgression(weapon, true);
    const int target = Utils::GetWeaponTarget(weapon, true);
    const bool isMax = level >= weapon.NumWeaponLevels() - 1;
    const bool isLocked = level == Constants::WeaponLevelLocked;
    const bool isUnbuilt = level == Constants::WeaponLevelUnlocked;
    SetText(m_partsNeededText, isMax ? ArmoryParts::Thousands(progress) : OutOf(progress, target));
    m_partsNeededBar->SetValue(Loadout::ShareOf(progress, target));
    Show(m_partsTextParent, isMax ? progress > 0 : target > 0);
    Show(m_partsNeededBarParent, !isMax && !isLocked && !isUnbuilt);
    Show(m_readyToBuildCTANode, !isMax && !isLocked && progress >= target);
    if (isMax)
        ArmoryParts::SetLine(m_weaponLevel, "WEAPON_LEVEL_NUM_MAX", {Utils::GetWeaponCurrentPower(weapon, false)});
    else if (isUnbuilt)
    {
        Show(m_blueprintNeededIcon, true);
        m_blueprintNeededIcon->Init(weapon);
        ArmoryParts::SetLine(m_weaponLevel, progress >= target ? "WEAPON_BUILD" : "");
        TriggerIfShown(*m_itemAnimator, "BuildReady");
    }
    else if (isLocked)
    {
        TriggerIfShown(*m_itemAnimator, "Locked");
        ArmoryParts::SetLine(m_weaponLevel, "STORY_CHAPTER_NUMBER", {""});
    }
}

ArmoryWeaponItemUI::SkinBadge ArmoryWeaponItemUI::SkinsBadge(int level) const
{
    const WeaponDefinition& weapon = *m_weaponDefinition;
    const WeaponSkinsManager& manager = *GameContext::Instance()->WeaponSkinsManager;
    const auto skins = manager.GetSkinsForWeapon(weapon);
    if (skins.empty())
        return SkinBadge::None;
    SkinBadge badge = SkinBadge::Grey;
    if (!manager.WeaponSkinsUnlockedInStory() || level < 0)
        return badge;
    const std::vector<int> owned = manager.GetOwnedSkinsForWeapon(weapon);
    for (const WeaponSkinData* skin : skins)
    {
        const auto status = manager.GetSkinSeenStatus(weapon, *skin);
        if (status.newInThisVersion && !status.seen)
            return SkinBadge::GoldNew;
        if (skin->m_unlockCondition.Completed && std::ranges::count(owned, skin->m_id) == 0)
            badge = std::max(badge, status.unlockedSeen ? SkinBadge::GreyShine : SkinBadge::Gold);
    }
    return badge;
}

void ArmoryWeaponItemUI::ButtonOnClick()
{
    Game::Profile().SetValue(ProfileKeys::UIArmorySelectedWeapon, m_weaponDefinition->m_weaponIndex);
    Game::Profile().SetValue(ProfileKeys::UIWeaponDetailsViewedFromArmory, true);
    Game::Profile().Flush();
    GameContext::Instance()->UIManager->Trigger("WeaponOnClick");
}

void ArmoryCompanionItemUI::Describe(engine::TypeBuilder<ArmoryCompanionItemUI>& type)
{
    type.Method("ButtonOnClick", &ArmoryCompanionItemUI::ButtonOnClick)
        .Field("m_companionNameText", &ArmoryCompanionItemUI::m_companionNameText)
        .Field("m_companionLevelText", &ArmoryCompanionItemUI::m_companionLevelText)
        .Field("m_treatsNeededText", &ArmoryCompanionItemUI::m_treatsNeededText)
        .Field("m_companionImage", &ArmoryCompanionItemUI::m_companionImage)
        .Field("m_treatsNeededSliders", &ArmoryCompanionItemUI::m_treatsNeededSliders)
        .Field("m_effectsBar", &ArmoryCompanionItemUI::m_effectsBar)
        .Field("m_handleFlare", &ArmoryCompanionItemUI::m_handleFlare)
        .Field("m_maxSparks", &ArmoryCompanionItemUI::m_maxSparks)
        .Field("m_treatsNeededBarParent", &ArmoryCompanionItemUI::m_treatsNeededBarParent)
        .Field("m_treatsTextParent", &ArmoryCompanionItemUI::m_treatsTextParent)
        .Field("m_notification", &ArmoryCompanionItemUI::m_notification)
        .Field("m_readyToAdoptCTANode", &ArmoryCompanionItemUI::m_readyToAdoptCTANode)
        .Field("m_itemAnimator", &ArmoryCompanionItemUI::m_itemAnimator)
        .Field("m_informationComposite", &ArmoryCompanionItemUI::m_informationComposite);
}

void ArmoryCompanionItemUI::OnEnable()
{
    Localisation::AddLanguageChangeHandler(*this);
    RefreshUI();
}

void ArmoryCompanionItemUI::OnDisable()
{
    Localisation::RemoveLanguageChangeHandler(*this);
}

void ArmoryCompanionItemUI::Init(CompanionDefinition& companion)
{
    m_companionDefinition = &companion;
    RefreshUI();
}

void ArmoryCompanionItemUI::OnLanguageChanged()
{
    if (m_companionDefinition)
        SetText(m_companionNameText, Utils::GetCompanionName(m_companionDefinition->m_companionIndex));
}

void ArmoryCompanionItemUI::RefreshUI()
{
    if (!m_companionDefinition)
        return;
    const CompanionDefinition& companion = *m_companionDefinition;
    const int level = Utils::GetCompanionLevel(companion.m_companionIndex, false);
    // One that joined by the way never shows as locked.
    const bool isUnlocked =
        level >= 0 || (Game::Profile().CompanionsUnlocked() && level > Constants::CompanionLevelLocked);
    const bool isMax = level >= companion.NumCompanionLevels() - 1;
    const int progress = Utils::GetCompanionLevelProgression(companion, true);
    const int target = Utils::GetCompanionLevelTarget(companion, true);

    m_companionImage->SetSprite(Utils::GetCompanionSprites(companion.m_companionIndex).BaseSprite());
    OnLanguageChanged();
    Show(m_companionLevelText, true);
    ArmoryParts::SetLine(m_companionLevelText,
                         isMax       ? "COMPANION_LEVEL_MAX_COLOURED"
                         : level < 0 ? ""
                                     : "COMPANION_LEVEL",
                         {level + 1});
    SetText(m_treatsNeededText, isMax ? ArmoryParts::Thousands(progress) : OutOf(progress, target));
    Show(m_treatsTextParent, isMax ? progress > 0 : target > 0);
    SetProgressBar(Loadout::ShareOf(progress, target));
    Show(m_treatsNeededBarParent, !isMax && isUnlocked);
    Show(m_notification, ArmoryNotificationManager::ShouldShowCompanionNotification(companion, Game::Profile()));
    if (GetObject()->ActiveInHierarchy())
        m_itemAnimator->SetBool("Locked", !isMax && !isUnlocked);
    if (!isMax && !isUnlocked)
        ShowLocked();
    m_informationComposite->Show(companion);
}

void ArmoryCompanionItemUI::ShowLocked() const
{
    if (!m_companionDefinition->m_alternativeLockText.empty())
        ArmoryParts::SetLine(m_companionLevelText, m_companionDefinition->m_alternativeLockText);
    else if (!Game::Profile().IsStageComplete(0, Constants::CompanionsUnlockStage - 1))
    {
        Show(m_companionLevelText,
             m_companionDefinition->m_companionClass != CompanionDefinition::CompanionClass::EVENT);
        ArmoryParts::SetLine(m_companionLevelText, "COMPANION_STAGE_UNLOCK", {Constants::CompanionsUnlockStage});
    }
}

void ArmoryCompanionItemUI::SetProgressBar(float progress) const
{
    for (const auto& slider : m_treatsNeededSliders)
        slider->SetValue(progress);
    for (const auto& sign : {m_maxSparks, m_effectsBar, m_readyToAdoptCTANode})
        Show(sign, progress >= 1.0f);
    Show(m_handleFlare, progress > 0.0f);
}

void ArmoryCompanionItemUI::ButtonOnClick()
{
    Game::Profile().SetValue(ProfileKeys::UISelectedCompanionDetails, m_companionDefinition->m_companionIndex);
    Game::Profile().Flush();
    GameContext::Instance()->UIManager->Trigger("LaunchCompanionDetails");
}

void ArmoryWeaponPerkItemUI::Describe(engine::TypeBuilder<ArmoryWeaponPerkItemUI>& type)
{
    type.Field("m_perkNameText", &ArmoryWeaponPerkItemUI::m_perkNameText)
        .Field("m_perkDescriptionText", &ArmoryWeaponPerkItemUI::m_perkDescriptionText)
        .Field("m_perkImage", &ArmoryWeaponPerkItemUI::m_perkImage)
        .Field("m_unlockText", &ArmoryWeaponPerkItemUI::m_unlockText)
        .Field("m_itemAnimator", &ArmoryWeaponPerkItemUI::m_itemAnimator);
}

void ArmoryWeaponPerkItemUI::Init(AmmoType ammoType, WeaponClass weaponClass,
                                  const ProgressionCondition& unlockCondition)
{
    m_ammoType = ammoType;
    m_weaponClass = weaponClass;
    m_unlockCondition = &unlockCondition;
    RefreshUI();
}

void ArmoryWeaponPerkItemUI::RefreshUI()
{
    if (!m_unlockCondition)
        return;
    const bool available = m_unlockCondition->IsComplete();
    SetText(m_perkNameText, SpecialAmmoHelpers::GetAmmoTypeStringTableKey(m_ammoType));
    SetText(m_perkDescriptionText,
            StringUtils::Format(Constants::SpecialAmmoDescKeyFormat, static_cast<int>(m_ammoType)));
    m_perkImage->SetSprite(SpecialAmmoHelpers::GetSpecialAmmoSprite(m_weaponClass, m_ammoType, available, false));
    const bool takesGoals = dynamic_cast<const DailyGoalsCondition*>(m_unlockCondition) != nullptr;
    SetText(m_unlockText, takesGoals ? "WEAPON_UNLOCK_CRITERIA_DAILY" : "WEAPON_UNLOCK_CRITERIA_STORY",
            {m_unlockCondition->Target});
    TriggerIfShown(*m_itemAnimator, available ? "Available" : "Locked");
}
