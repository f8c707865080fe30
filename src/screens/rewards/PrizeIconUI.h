#pragma once

#include "content/colours/MasterColourItem.h"
#include "content/sprites/PrizeIconDynamicList.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "screens/armory/RewardDisplay.h"

#include <string>

class CompanionInformationComposite;
class WeaponInformationComposite;

/// One picture for any prize.
class PrizeIconDynamicUI : public engine::Component
{
    ENGINE_TYPE(PrizeIconDynamicUI, engine::Component)

public:
    /// Hides it when the prize has no picture.
    void SetIcon(const Prize& prize) const;

private:
    engine::Ref<PrizeIconDynamicList> m_prizeIconDynamicList; // for all but weapons and companions
    engine::Ref<engine::SpriteImage> m_image;
};

/// A prize with its picture, its names, how much of it there is, and what it can do. Every part is optional.
class PrizeIconUI : public RewardDisplay
{
    ENGINE_TYPE(PrizeIconUI, RewardDisplay)

public:
    void SetPrize(const Prize& prize) override;
    const Prize& Prize() const { return m_prize; }

private:
    void ShowQuantity();
    void ShowDescription() const;
    void ShowIcons() const;

    engine::Ref<PrizeIconDynamicUI> m_prizeIconDynamic; // in place of the icons below
    engine::Ref<engine::Graphic> m_quantityText;
    engine::Ref<engine::Graphic> m_nameText;
    engine::Ref<engine::Graphic> m_fullNameText;
    engine::Ref<engine::Graphic> m_fullDescriptionText;
    engine::Ref<engine::Graphic> m_weaponClassText;
    engine::Ref<engine::SceneObject> m_softCurrencyIcon;
    engine::Ref<engine::SceneObject> m_premiumCurrencyIcon;
    engine::Ref<engine::SceneObject> m_weaponPartIcon;
    engine::Ref<engine::SpriteImage> m_weaponPartIconImage; // none given: the one on the icon
    engine::Ref<engine::SceneObject> m_grenadeIcon;
    engine::Ref<engine::SceneObject> m_shankIcon;
    engine::Ref<engine::SceneObject> m_eventTokensIcon;
    engine::Ref<engine::SceneObject> m_modPointsIcon;
    engine::Ref<engine::SpriteImage> m_specialAmmoIcon;
    engine::Ref<engine::SceneObject> m_companionFood;
    engine::Ref<engine::SpriteImage> m_companionTreat;
    engine::Ref<engine::Graphic> m_companionName;
    engine::Ref<engine::SceneObject> m_descriptionBox;
    engine::Ref<engine::Graphic> m_companionSkillTitle;
    engine::Ref<engine::Graphic> m_companionDescription;
    engine::Ref<engine::Graphic> m_weaponName;

    ::Prize m_prize;
    std::string m_previousQuantityColour; // before it was that of gold
};

/// What a won weapon or companion can do, in numbers.
class StatsRewardsDisplay : public RewardDisplay
{
    ENGINE_TYPE(StatsRewardsDisplay, RewardDisplay)

public:
    void SetVisiblityState(bool) override {}
    void SetPrize(const Prize& prize) override;

private:
    engine::Ref<WeaponInformationComposite> m_weaponState;
    engine::Ref<CompanionInformationComposite> m_companionInfoCOmposite;
    engine::Ref<engine::Graphic> m_name; // optional
};
