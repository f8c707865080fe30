#pragma once

#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "engine/objects/Component.h"
#include "profile/prizes/GachaManager.h"

#include <string_view>
#include <vector>

class EventDefinition;
class GachaItemUI;

/// One of the things that the bags hold.
class RewardOptionUI : public engine::Component
{
    ENGINE_TYPE(RewardOptionUI, engine::Component)

public:
    void Init(const GachaManager::DrawnItemDetails& item, bool showPlus);
    const GachaManager::DrawnItemDetails& Item() const { return m_item; }
    /// The player has it.
    void Tick() const;
    void Double() const { m_X2Text->SetEnabled(true); }

protected:
    void OnCreate() override;

private:
    engine::Ref<engine::SceneObject> m_tickObject;
    engine::Ref<engine::Graphic> m_X2Text;
    engine::Ref<engine::Graphic> m_faderImage;
    engine::Ref<engine::SceneObject> m_gachaRoot;
    engine::Ref<engine::SceneObject> m_gachaItemTemplate;
    engine::Ref<GachaItemUI> m_gachaItem;
    GachaManager::DrawnItemDetails m_item;
};

/// A prize that an event pays by rank.
class RewardPrizeUI : public engine::Component
{
    ENGINE_TYPE(RewardPrizeUI, engine::Component)

public:
    /// As the backend describes it. Without an event the present one counts.
    void Init(std::string_view data, const EventDefinition* event = nullptr) const;

private:
    void ShowGold(int gold) const;
    void ShowCrate(int parts, int weapon, int companion, std::string_view image, const EventDefinition* event) const;

    engine::Ref<engine::SpriteImage> m_prizeImage;
    engine::Ref<engine::Graphic> m_prizeQuantityText;
    engine::Ref<engine::Graphic> m_prizeNameText;
    engine::Ref<engine::Sprite> m_coinIcon;
    std::vector<engine::Ref<engine::Sprite>> m_coinHeaps; // optional: from 50 gold, and from 100
    std::vector<engine::Ref<engine::Sprite>> m_boxIcons;  // by PrizeGraphic
};

/// Models that lie over everything give way to the question which of two saves to keep.
class UIModels : public engine::Component
{
    ENGINE_TYPE(UIModels, engine::Component)

public:
    void RefreshDefaultStates();
    void SetModelsActive(bool active);

protected:
    void OnCreate() override { RefreshDefaultStates(); }
    void OnUpdate() override;

private:
    std::vector<engine::Ref<engine::SceneObject>> m_models;
    std::vector<bool> m_defaultState; // of each model
    bool m_overiddenByConflict = false;
};
