#pragma once

#include "base/Enum.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "screens/armory/RewardDisplay.h"

#include <string>
#include <string_view>

class CompanionDefinition;
class WeaponDefinition;
class WeaponLocatorListData;

/// Shows the model of a weapon or a companion that the player has won, with what it is called and can do.
class ModelDisplay : public RewardDisplay
{
    ENGINE_TYPE(ModelDisplay, RewardDisplay)

public:
    enum class RewardType : int32_t
    {
        None,
        Weapon,
        Companion,
    };
    ENUM_NAMES_IN_CLASS(RewardType, None, Weapon, Companion)

    void SetPrize(const Prize& prize) override;
    void InitialiseModel(const Prize& prize);
    void ClearPreviousModel();
    void SetSkin(int skinId) const;
    void OnFocusRegained() override;
    void OnFocusLost() override;
    void OnPopupExit() override { ClearPreviousModel(); }

private:
    void ShowNames(const Prize& prize) const;
    void ShowAbility(const WeaponDefinition& weapon) const;
    void ShowSkill(const CompanionDefinition& companion) const;
    /// None when there is none, which is logged.
    engine::SceneObject* LocatorFor(const std::string& uiPrefabName) const;

    static constexpr std::string_view ForAllOthers = "Others";

    // Of locators that are named like the models
    engine::Ref<engine::SceneObject> m_weaponLocatorsParent;
    engine::Ref<engine::SceneObject> m_companionLocatorsParent;
    engine::Ref<WeaponLocatorListData> m_locatorList; // optional: weapons then stand on the default locator
    engine::Ref<engine::SceneObject> m_defaultLocator;
    // Optional
    engine::Ref<engine::Graphic> m_quantityText;
    engine::Ref<engine::Graphic> m_itemNameText;
    engine::Ref<engine::Graphic> m_companionNameText;
    engine::Ref<engine::Graphic> m_weaponNameText;
    engine::Ref<engine::Graphic> m_descriptionTitle;
    engine::Ref<engine::Graphic> m_descriptionContent;
    engine::Ref<engine::SceneObject> m_descriptionBox;
    engine::Ref<engine::SpriteImage> m_descriptionContentIcon;

    int m_modelLayer = 27;
    RewardType m_rewardType = RewardType::None; // prizes of other kinds leave it as it is
    engine::Ref<engine::SceneObject> m_previousModel;
    engine::Ref<engine::SceneObject> m_previousParent;
};
