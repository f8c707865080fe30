/*
 * Fills a reward panel with the name, amount and ability or skill of a won weapon or companion,
 * and stands its 3D model on a locator. SetPrize drives it: it settles m_rewardType first, because
 * the texts, the locator and the model are all chosen by it, then writes the texts, removes the
 * old model and builds the new one. m_previousModel and m_previousParent hold what is on show, for
 * skins, focus changes and the next removal.
 */
#include "screens/armory/models/ModelDisplay.h"

#include "companions/CompanionQueries.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/companions/CompanionDefinition.h"
#include "content/companions/CompanionSkills.h"
#include "content/weapons/WeaponAdditionalDetails.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "profile/SpecialAmmoHelpers.h"
#include "profile/prizes/Prize.h"
#include "screens/armory/ArmoryParts.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "text/TextKeys.h"
#include "ui/layout/WeaponLocatorListData.h"
#include "weapons/WeaponQueries.h"
#include "weapons/models/AnimationEventRegistor.h"

#include <string>

using LocaliseTextExtensions::SetText;

using ArmoryParts::Show;
using engine::SceneObject;

// m_previousModel and m_previousParent are left out, as they are run-time state that
// InitialiseModel sets. m_rewardType is registered, so it can start with a preset kind.
void ModelDisplay::Describe(engine::TypeBuilder<ModelDisplay>& type)
{
    type.Field("m_weaponLocatorsParent", &ModelDisplay::m_weaponLocatorsParent)
        .Field("m_companionLocatorsParent", &ModelDisplay::m_companionLocatorsParent)
        .Field("m_locatorList", &ModelDisplay::m_locatorList)
        .Field("m_defaultLocator", &ModelDisplay::m_defaultLocator)
        .Field("m_quantityText", &ModelDisplay::m_quantityText)
        .Field("m_itemNameText", &ModelDisplay::m_itemNameText)
        .Field("m_companionNameText", &ModelDisplay::m_companionNameText)
        .Field("m_weaponNameText", &ModelDisplay::m_weaponNameText)
        .Field("m_descriptionTitle", &ModelDisplay::m_descriptionTitle)
        .Field("m_descriptionContent", &ModelDisplay::m_descriptionContent)
        .Field("m_descriptionBox", &ModelDisplay::m_descriptionBox)
        .Field("m_descriptionContentIcon", &ModelDisplay::m_descriptionContentIcon)
        .Field("m_modelLayer", &ModelDisplay::m_modelLayer)
        .Field("m_rewardType", &ModelDisplay::m_rewardType);
}

void ModelDisplay::SetPrize(const Prize& prize)
{
    if (prize.m_type == PrizeType::Companion || prize.m_type == PrizeType::CompanionPart)
        m_rewardType = RewardType::Companion;
    else if (prize.m_type == PrizeType::Weapon || prize.m_type == PrizeType::WeaponPart)
        m_rewardType = RewardType::Weapon;
    // Leaving here keeps the texts and the model that are on show.
    if (m_rewardType == RewardType::None)
        return engine::Log::Error(
            "3D models not supported for this prize type- choose Companion or Weapon prizes, or switch to Icon mode.");

    ShowNames(prize);
    // A description needs its box, title and content together. The icon may be missing and is
    // tested on its own.
    if (m_descriptionBox && m_descriptionTitle && m_descriptionContent)
    {
        const bool isWeapon = m_rewardType == RewardType::Weapon;
        if (const WeaponDefinition* weapon = isWeapon ? Utils::GetWeaponDefinition(prize.m_prizeData) : nullptr)
            ShowAbility(*weapon);
        if (const CompanionDefinition* companion =
                isWeapon ? nullptr : Utils::GetCompanionDefinition(prize.m_prizeData))
            ShowSkill(*companion);
    }
    // This must come before InitialiseModel, which overwrites m_previousModel without destroying
    // the old model; that one would then stay in the scene.
    ClearPreviousModel();
    InitialiseModel(prize);
}

void ModelDisplay::ShowNames(const Prize& prize) const
{
    const bool isWeapon = m_rewardType == RewardType::Weapon;
    Show(m_quantityText, true);
    SetText(m_quantityText, std::to_string(prize.m_quantity));
    // Only parts and treats have an item name beside the name of their weapon or companion. The
    // text below is written even while its label is hidden.
    Show(m_itemNameText, prize.m_type == PrizeType::WeaponPart || prize.m_type == PrizeType::CompanionPart);
    SetText(m_itemNameText, Localisation::Translate(isWeapon ? Constants::GeneralParts : Constants::GeneralTreats));
    Show(m_weaponNameText, isWeapon);
    Show(m_companionNameText, !isWeapon);
    if (isWeapon)
        SetText(m_weaponNameText, Utils::GetWeaponTitle(prize.m_prizeData));
    else
        SetText(m_companionNameText, Utils::GetCompanionBreedName(prize.m_prizeData, true));
}

void ModelDisplay::ShowAbility(const WeaponDefinition& weapon) const
{
    const AmmoType ammo = weapon.m_permanentSpecialAmmo;
    const WeaponAdditionalDetails* details = weapon.m_additionalDetails.get();
    // Additional details win over special ammo: with both, the text and icon come from the
    // details. A weapon with no details and STANDARD ammo has nothing to describe.
    const bool hasAbility = details || ammo != AmmoType::STANDARD;
    // Weapon abilities go without a title. ShowSkill switches it on again when a companion with a
    // skill follows.
    Show(m_descriptionTitle, false);
    Show(m_descriptionBox, hasAbility);
    Show(m_descriptionContent, hasAbility);
    Show(m_descriptionContentIcon, hasAbility);
    if (!hasAbility)
        return;
    constexpr std::string_view Gap = "[perk_name]";
    std::string words = Localisation::Translate(details ? details->m_abilityStringKey : "WEAPON_BUILTIN_BOOST");
    // Only the shared boost text gets the ammo's name: "Adds [perk_name] rounds" with an ammo
    // called Fire would become "Adds Fire rounds". A translation without the gap stays whole,
    // since replace throws when its position is npos.
    if (const size_t gap = words.find(Gap); !details && gap != std::string::npos)
        words.replace(gap, Gap.size(), Localisation::Translate(SpecialAmmoHelpers::GetAmmoTypeStringTableKey(ammo)));
    SetText(m_descriptionContent, words);
    if (m_descriptionContentIcon)
        m_descriptionContentIcon->SetSprite(
            details ? details->m_abilityIcon.get()
                    : SpecialAmmoHelpers::GetSpecialAmmoSprite(weapon.m_class, ammo, true, true));
}

void ModelDisplay::ShowSkill(const CompanionDefinition& companion) const
{
    // A negative index means no skill and must not reach GetSkill. A null from GetSkill is treated
    // the same: the whole description is hidden.
    const CompanionSkill* skill =
        companion.m_skillIndex < 0 ? nullptr : Utils::GetCompanionSkills()->GetSkill(companion.m_skillIndex);
    Show(m_descriptionBox, skill);
    Show(m_descriptionTitle, skill);
    Show(m_descriptionContent, skill);
    Show(m_descriptionContentIcon, skill && skill->PerkIconImage);
    if (!skill)
        return;
    // BonusTitleStringKey only decides which title is used and is not shown itself. When it is
    // set, the title comes from a format filled with the companion's index.
    SetText(m_descriptionTitle,
            skill->BonusTitleStringKey.empty()
                ? skill->TitleStringKey
                : StringUtils::Format(Constants::CompanionSkillTitleStringFormat, companion.m_companionIndex));
    SetText(m_descriptionContent, Localisation::Translate(skill->DescStringKey));
    if (m_descriptionContentIcon)
        m_descriptionContentIcon->SetSprite(skill->PerkIconImage.get());
}

// With a locator list, a weapon gets the default locator, moved to its entry; without an entry the
// search ends in the error, not at the children. Companions, and weapons without a list, look for
// a child named like the prefab.
SceneObject* ModelDisplay::LocatorFor(const std::string& uiPrefabName) const
{
    const bool isWeapon = m_rewardType == RewardType::Weapon;
    if (uiPrefabName.empty())
    {
        engine::Log::Error(isWeapon
                               ? "No UIPrefabName found for this weapon- is it set in the Weapon Definition?"
                               : "No UIPrefabName found for this companion- is it set in the Companion Definition?");
        return nullptr;
    }
    if (isWeapon && m_locatorList)
    {
        if (const WeaponLocatorData* place = m_locatorList->GetEventUILocator(uiPrefabName))
        {
            // Each weapon from the list shares this one locator, so its placement holds only until
            // the next call moves it.
            place->ApplyTo(m_defaultLocator->Transform());
            return m_defaultLocator.get();
        }
    }
    else
    {
        const SceneObject& places = *(isWeapon ? m_weaponLocatorsParent : m_companionLocatorsParent);
        // The exact name goes first, so that a model with a locator of its own does not land on
        // the shared one.
        for (const std::string_view name : {std::string_view(uiPrefabName), ForAllOthers})
            if (SceneObject* place = places.FindChild(name))
                return place;
    }
    engine::Log::Error(std::string("No locator found for this ") + (isWeapon ? "weapon: " : "companion: ") +
                       uiPrefabName);
    return nullptr;
}

void ModelDisplay::InitialiseModel(const Prize& prize)
{
    SceneObject* parent = nullptr;
    const SceneObject* model = nullptr;
    // Generic, because the two definitions are separate types that both offer m_uiPrefabName and
    // UIPrefabPath. The asset is loaded only once there is a locator to put it on.
    const auto find = [&](const auto* definition) {
        parent = definition ? LocatorFor(definition->m_uiPrefabName) : nullptr;
        if (parent)
            model = AssetBundleManager::Instance()->LoadAsset<SceneObject>(definition->UIPrefabPath());
    };
    if (m_rewardType == RewardType::Weapon)
        find(Utils::GetWeaponDefinition(prize.m_prizeData));
    else if (m_rewardType == RewardType::Companion)
        find(Utils::GetCompanionDefinition(prize.m_prizeData));
    // One test covers a missing definition, a missing locator and a failed load, as model stays
    // null in each case.
    if (!model)
        return engine::Log::Error("Error loading model: " + prize.GetName(prize.m_quantity) +
                                  ". Go hassle a programmer about it");

    m_previousModel = engine::Instantiate(*model, parent);
    // Remembered so that ClearPreviousModel can hide the locator too. That is also why the locator
    // has to be switched on here.
    m_previousParent = parent;
    parent->SetActive(true);
    if (auto* animator = m_previousModel->GetComponentInChildren<engine::Animator>())
        animator->SetTrigger("Pose1DDOs");
    // Drops the offsets that the prefab's root brings along, so the locator alone decides where
    // the model stands and how large it is.
    m_previousModel->Transform().SetLocal({}, {}, engine::Vector3::One());
    m_previousModel->SetLayerOfAll(m_modelLayer);
}

void ModelDisplay::ClearPreviousModel()
{
    // The reference is cleared along with the model, because SetSkin takes a set m_previousModel
    // to mean that there is one to play on.
    engine::Destroy(m_previousModel.get());
    m_previousModel = nullptr;
    Show(m_previousParent, false);
}

// Skins are switched by playing an event named after the number, padded to two digits: 3 gives
// "ShowSkin03". Without a model, or without a registor on it, nothing happens.
void ModelDisplay::SetSkin(int skinId) const
{
    if (auto* events = m_previousModel ? m_previousModel->GetComponentInChildren<AnimationEventRegistor>() : nullptr)
        events->PlayEvent(StringUtils::Format("ShowSkin{0:00}", skinId));
}

// Losing the focus only hides the model, so this brings back the same instance without loading it
// again.
void ModelDisplay::OnFocusRegained()
{
    Show(m_previousModel, true);
}

void ModelDisplay::OnFocusLost()
{
    Show(m_previousModel, false);
}
