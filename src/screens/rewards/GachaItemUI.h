#pragma once

#include "content/GachaItem.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"
#include "profile/prizes/GachaManager.h"
#include "ui/widgets/ProgressBar.h"

#include <string>

class MasterColourItem;
class Prize;
class UIStateRules;

/// One thing out of a crate or a bag: its picture, how many, and what it is called. Whatever content leaves out is
/// skipped, but for the picture of weapon parts.
class GachaItemUI : public engine::Component
{
    ENGINE_TYPE(GachaItemUI, engine::Component)

public:
    void SetItem(const GachaManager::DrawnItemDetails& item, IncrementContext source, bool showPlus = true);
    void SetItem(const Prize& prize, IncrementContext source);

    bool IsVIP() const { return m_isVIP; }
    const std::string& NameText() const { return m_text; }
    int Quantity() const { return m_quantity; }

    /// "+1,250"; 0 hides it.
    void SetQuantityText(int quantity) const;
    /// "x1,250"; 0 hides it.
    void SetQuantity(int quantity);

    void PlayItemAudio() const { PlayItemAudio(m_item, m_data); }
    static void PlayItemAudio(GachaItem item, int data);
    void AnimateDoubleUp() const;

    /// How far a weapon or a companion is on its way to the next level, once `progress` (0 to 1) of the new parts have
    /// been counted. Later ones, in the offset, still wait.
    void UpdatePartsBar(GachaItem item, int data, int quantity, float progress, int offset) const;
    /// Counts them one by one, in so many seconds.
    engine::Routine AnimateProgressBar(GachaItem item, int quantity, int data, float duration, int offset);
    engine::Routine AnimateProgressBar(int quantity, float duration, int offset)
    {
        return AnimateProgressBar(m_item, quantity, m_data, duration, offset);
    }

private:
    void ShowQuantity(const std::string& text, int quantity) const;
    void SetImage() const;
    void ShowParts(int level, int levels, int required, int owned, int rewarded, float progress) const;
    void HidePartsBar() const;
    void ShowOwned() const;
    void ApplyTag(std::string_view tag);

    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::Graphic> m_quantityText;
    engine::Ref<MasterColourItem> m_quantityTextColor;
    engine::Ref<engine::Graphic> m_name;

    // Each is shown for its own kind.
    engine::Ref<engine::SpriteImage> m_ammoIcon;
    engine::Ref<engine::SceneObject> m_companionFood;
    engine::Ref<engine::SceneObject> m_softCurrency;
    engine::Ref<engine::SceneObject> m_premiumCurrency;
    engine::Ref<engine::SceneObject> m_premiumCurrencyCompanion;
    engine::Ref<engine::SpriteImage> m_premiumCurrencyCompanionPhoto;
    engine::Ref<engine::SceneObject> m_grenade;
    engine::Ref<engine::SceneObject> m_shank;
    engine::Ref<engine::SpriteImage> m_weapon;
    engine::Ref<engine::SceneObject> m_weaponPart;
    engine::Ref<engine::SpriteImage> m_weaponPartImage;
    engine::Ref<engine::SpriteImage> m_companion;
    engine::Ref<engine::SceneObject> m_companionTreats;
    engine::Ref<engine::SpriteImage> m_companionTreatsImage;
    engine::Ref<engine::SceneObject> m_eventToken;

    engine::Ref<engine::SceneObject> m_newBadge;
    engine::Ref<engine::Graphic> m_weaponLevelText;
    ProgressBar m_weaponProgressBar;
    ProgressBar m_weaponProgressBarBacking;
    engine::Ref<engine::SceneObject> m_weaponProgressMax;
    engine::Ref<engine::SceneObject> m_weaponCTAGroup;
    engine::Ref<engine::SceneObject> m_amountOwnedHeadNode;
    engine::Ref<engine::Graphic> m_amountOwnedText;
    engine::Ref<engine::SceneObject> m_amountOwnedFullHead;
    engine::Ref<engine::Graphic> m_amountOwnedFullText;
    engine::Ref<engine::SceneObject> m_missionsRewardsTitle;
    engine::Ref<engine::SceneObject> m_stageChallengeRewardsTitle;
    engine::Ref<UIStateRules> m_uiStateRules; // none given: those beside it
    bool m_rewardGiven = false;               // shows what it adds: "+5", and the way to the next level

    GachaItem m_item = GachaItem::NOTHING;
    int m_data = -1; // which weapon, companion or ammunition
    bool m_isVIP = false;
    std::string m_text;
    int m_quantity = 0;
};
