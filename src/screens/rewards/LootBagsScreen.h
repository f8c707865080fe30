#pragma once

#include "engine/animation/Animator.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Selectable.h"
#include "engine/events/Event.h"
#include "profile/prizes/GachaManager.h"
#include "screens/rewards/StoredShuffleBag.h"
#include "ui/UIScreen.h"

#include <string>
#include <vector>

class GachaDefinitions;
class GachaItemUI;
class LootBags3D;
class RewardOptionUI;
class UIStateRules;

/// After a won run: three bags, of which one is free and the others cost gold. What they hold is drawn beforehand, and
/// in which order it comes, whatever bag is chosen.
class LootBagsScreen : public UIScreen
{
    ENGINE_TYPE(LootBagsScreen, UIScreen)

public:
    static constexpr int MostBags = 3;

    engine::Event<> OnLootBagOpenedOrDoubled;
    static inline engine::Event<> OnLootBagPremiumCurrencyImpression; // another bag is offered
    static inline engine::Event<> OnLootBagPremiumCurrencyConversion; // and taken

    void OpenBag(int index);
    void PayPremium();
    void GachaItemTapToContinue();
    void NextOnClick();
    /// For this visit.
    void DisableMultipleLootbags() { m_openMoreDisabled = true; }

    // For the tutorial, which knows what the first bags hold; before the screen is entered.
    void SetLootBagSetGachaOverride(std::string crate) { m_lootBagSetGachaOverride = std::move(crate); }
    void SetLootBagDrawOrderOverride(std::vector<int> order) { m_lootBagDrawOrderOverride = std::move(order); }
    engine::Graphic* TitleText() const { return m_titleText.get(); }
    ::UIStateRules* UIStateRules() const { return m_uiStateRules.get(); }

    void OnScreenEnter() override;
    void OnFocusRegained() override { RefreshUI(); }
    void OnScreenExit() override;
    void OnBackButtonHit() override;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateUpdate() override { PlaceButtons(); }

private:
    using Items = std::vector<GachaManager::DrawnItemDetails>;

    static LootBags3D& Bags();
    void LoadShuffleBags();
    std::string ChooseCrate();
    bool DrawItems();
    void FillOptions();

    engine::Routine OpenBagSequence(int index);
    engine::Routine MoveCameraToBag(int index) const;
    engine::Routine PlayBagAnimation(int index) const;
    engine::Routine GiveReward();
    GachaItem GiveNextItem();
    engine::Routine ReturnToBags();
    engine::Routine LeaveAtOnce();

    int BagsLeft() const { return m_lootBagCount - m_numActions; }
    bool CanOpenMore() const { return !m_openMoreDisabled && m_numActions < MostBags && !m_currentDrawOrder.empty(); }
    int NextPrice() const;
    bool IsGoldLeft() const;
    void OfferAnotherBag() const;
    /// Once the player has seen the item.
    void OfferToLeave();
    void ShowBagButtons(bool shown) const;
    void PlaceButtons() const;
    void RefreshUI();

    engine::Ref<engine::Graphic> m_titleText;
    engine::Ref<engine::Graphic> m_premiumCurrencyText;
    engine::Ref<engine::Button> m_doneButton;
    std::vector<engine::Ref<RewardOptionUI>> m_options; // one for each item
    engine::Ref<engine::Animator> m_animator;
    engine::Ref<GachaItemUI> m_gachaItem;
    std::vector<engine::Ref<engine::SceneObject>> m_bagButtons; // stay over the bags
    engine::Ref<engine::Button> m_payPremiumButton;
    engine::Ref<engine::Graphic> m_payPremiumText;
    engine::Ref<engine::Graphic> m_offerText; // what the price is for
    engine::Ref<::UIStateRules> m_uiStateRules;
    float m_rewardsAnimationDelay = 0.5f; // seconds
    float m_rotationDelay = 0.0f;         // seconds
    float m_armAnimationDelay = 0.1f;     // seconds
    float m_reactivateLootBagButtonDelay = 0.5f;
    // Metres per second; below 0 the camera's own speed
    float m_cameraRotateToRigSpeed = -1.0f;
    float m_cameraReturnToBagsSpeed = -1.0f;
    float m_cameraExitStageSpeed = -1.0f;
    int m_lootBagCount = MostBags;
    std::vector<int> m_premiumCurrencyCosts; // by the number of bags that were opened

    engine::Ref<GachaDefinitions> m_gachaDefinitions;
    StoredShuffleBag m_lootBagSetShuffleBag;
    StoredShuffleBag m_lootBagDrawOrderShuffleBag;
    std::string m_lootBagSetGachaOverride;
    std::vector<int> m_lootBagDrawOrderOverride;
    Items m_drawnItemDetails;
    std::vector<size_t> m_itemsOfOptions; // which of them each option shows
    std::vector<int> m_currentDrawOrder;  // places among the items, from 1
    int m_numActions = 0;                 // bags opened
    bool m_openMoreDisabled = false;
    bool m_isChoosing = false; // a bag may be opened
};
