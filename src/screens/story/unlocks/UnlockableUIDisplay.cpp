/*
 * Fills the tile of one reward from a rung of its ladder: picture, name, star progress, state
 * rules and, for weapons, grade and ability. Initialise keeps the address of the rung first, and
 * the Show methods then read it from m_unlock, so they depend on that order. The kind of the
 * reward decides where picture and name come from: the weapon queries, the companion queries or
 * the ammo of the GachaManager. Selecting a tile is separate from this and only plays a clip.
 */
#include "screens/story/unlocks/UnlockableUIDisplay.h"

#include "companions/CompanionQueries.h"
#include "content/Definitions.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "content/economy/GachaAmmoDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/controls/Images.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/SpecialAmmoHelpers.h"
#include "profile/prizes/GachaManager.h"
#include "screens/armory/ItemIcons.h"
#include "screens/armory/stats/InformationViews.h"
#include "text/LocaliseTextExtensions.h"
#include "text/SmartText.h"
#include "ui/widgets/states/UIStateRules.h"
#include "weapons/WeaponQueries.h"

namespace
{

using RewardKind = Utils::Unlock::Type;

// A kind without a case here gives nullptr, which ShowImage hands on to the picture as it is. The
// boost case serves tiles with a single picture, since a separate boost picture is filled from the
// ammo itself.
engine::Sprite* RewardImage(const Utils::Unlock& unlock)
{
    switch (unlock.UnlockType)
    {
    case RewardKind::Weapon:
        return Utils::GetWeaponDetailsSprite(*Utils::GetWeaponDefinition(unlock.Index),
                                             Utils::GetWeaponSpritesDefinition());
    case RewardKind::Companion:
        return Utils::GetCompanionSprites(unlock.Index).BaseSprite();
    case RewardKind::Boost:
        return SpecialAmmoHelpers::GetSpecialAmmoSprite(unlock.Index, true, false);
    }
    return nullptr;
}

// Unlock.Index counts within its own kind, so the same number means a different thing for each
// case. Other kinds get an empty name.
std::string RewardName(const Utils::Unlock& unlock)
{
    switch (unlock.UnlockType)
    {
    case RewardKind::Weapon:
        return Utils::GetWeaponTitle(unlock.Index);
    case RewardKind::Companion:
        return Utils::GetCompanionBreedName(unlock.Index, true);
    case RewardKind::Boost:
        return GameContext::Instance()->GachaManager->GetAmmoByIndex(unlock.Index).GetName(true);
    }
    return {};
}

} // namespace

void UnlockableUIDisplay::Describe(engine::TypeBuilder<UnlockableUIDisplay>& type)
{
    type.Field("m_image", &UnlockableUIDisplay::m_image)
        .Field("m_companionImage", &UnlockableUIDisplay::m_companionImage)
        .Field("m_boostImage", &UnlockableUIDisplay::m_boostImage)
        .Field("m_name", &UnlockableUIDisplay::m_name)
        .Field("m_starXOfY", &UnlockableUIDisplay::m_starXOfY)
        .Field("m_starTarget", &UnlockableUIDisplay::m_starTarget)
        .Field("m_tierText", &UnlockableUIDisplay::m_tierText)
        .Field("m_ability", &UnlockableUIDisplay::m_ability)
        .Field("m_uiStateRules", &UnlockableUIDisplay::m_uiStateRules)
        .Field("m_animation", &UnlockableUIDisplay::m_animation)
        .Method("OnClicked", &UnlockableUIDisplay::OnClicked);
}

void UnlockableUIDisplay::Initialise(const Utils::Unlock& unlock)
{
    // Only the address is kept, and OnClicked later raises the event with it.
    m_unlock = &unlock;
    const ProgressionCondition& condition = *unlock.ProgressionCondition;
    ShowImage();
    if (m_name)
        m_name->SetText(RewardName(unlock));
    // With a progression of 3 and a target of 10 this reads "3/10", while m_starTarget shows just
    // "10".
    if (m_starXOfY)
        m_starXOfY->SetText(StringUtils::Format("{0}/{1}", condition.Progression(), condition.Target));
    if (m_starTarget)
        m_starTarget->SetText(std::to_string(condition.Target));

    const bool isObtained = unlock.IsUnlocked();
    // The next reward is recognised by its address, so the unlock must be the element of the
    // ordered list itself; an equal copy would never count as next.
    m_isNextReward = !isObtained && Utils::NextUnlock(Utils::GetUnlocksOrdered(unlock.ProgressType), -1) == &unlock;
    if (m_uiStateRules)
    {
        // Obtained is asked first, and a reward that is neither obtained nor next is upcoming, so
        // exactly one of the three holds.
        const char* state = isObtained ? "ObtainedReward" : m_isNextReward ? "SelectedReward" : "UpcomingReward";
        const bool isStory = unlock.ProgressType == ProgressionConditionData::ProgressType::StoryChallenges;
        m_uiStateRules->ApplyRulesWithTag(std::vector<std::string>{state, isStory ? " Story" : "Daily"});
    }
    if (m_tierText)
        ShowTier();
    if (m_ability)
        ShowAbility();
}

void UnlockableUIDisplay::ShowImage() const
{
    // One missing special picture is enough to fall back to m_image for every kind of reward.
    if (!m_companionImage || !m_boostImage)
    {
        if (m_image)
            m_image->SetSprite(RewardImage(*m_unlock));
        return;
    }
    const auto show = [this](engine::SpriteImage& image, RewardKind kind) {
        // Hides the pictures of the other kinds too, so a tile that is initialised again with
        // another kind does not keep the old one.
        image.GetObject()->SetActive(kind == m_unlock->UnlockType);
        if (kind == m_unlock->UnlockType)
            image.SetSprite(RewardImage(*m_unlock));
    };
    show(*m_image, RewardKind::Weapon);
    show(*m_companionImage, RewardKind::Companion);
    const bool isBoost = m_unlock->UnlockType == RewardKind::Boost;
    m_boostImage->GetObject()->SetActive(isBoost);
    if (isBoost)
        m_boostImage->Init(GameContext::Instance()->GachaManager->GetAmmoByIndex(m_unlock->Index));
}

void UnlockableUIDisplay::ShowTier() const
{
    const bool isWeapon = m_unlock->UnlockType == RewardKind::Weapon;
    // The text is switched off for other kinds, as only a weapon has a grade to put into it.
    m_tierText->SetEnabled(isWeapon);
    if (isWeapon)
        LocaliseTextExtensions::SetParameters(m_tierText.get(),
                                              {Utils::GetWeaponDefinition(m_unlock->Index)->m_weaponPowerLevelOffset});
}

void UnlockableUIDisplay::ShowAbility() const
{
    if (m_unlock->UnlockType == RewardKind::Weapon)
        m_ability->Show(*Utils::GetWeaponDefinition(m_unlock->Index));
    else
        m_ability->GetObject()->SetActive(false);
}

// Needs m_animation; SetSelectedSafe is the way in for tiles that may lack it or are not active
// yet.
void UnlockableUIDisplay::SetSelected(bool selected) const
{
    m_animation->Play(selected ? SELECTED_ANIM : UNSELECTED_ANIM);
}

engine::Routine UnlockableUIDisplay::SetSelectedSafe(bool selected)
{
    // A missing animation also ends the wait, since it would otherwise last forever. That is why
    // it is tested once more below.
    co_await engine::Until([this] { return !m_animation || m_animation->ActiveAndEnabled(); });
    if (m_animation)
        SetSelected(selected);
}
