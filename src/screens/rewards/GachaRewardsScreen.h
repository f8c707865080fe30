#pragma once

#include "engine/animation/Animator.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Selectable.h"
#include "engine/events/Event.h"
#include "engine/picture/Texture.h"
#include "profile/prizes/GachaManager.h"
#include "ui/UIPopup.h"

#include <string>
#include <vector>

class GachaItemUI;
class UIStateRules;

/// Opens the prize crates that wait with the GachaManager. What a crate holds is the player's before it opens: the rest
/// is a show. Each thing rises out of it by itself, then all of them lie in a row.
class GachaRewardsScreen : public UIPopup
{
    ENGINE_TYPE(GachaRewardsScreen, UIPopup)

public:
    engine::Event<> OnButtonTappedEvent; // the crate is to open
    static inline engine::Event<> OnIntroAnimFinishedEvent;

    void OnButtonTapped();
    void NextOnClick();
    void SkipToCarouselOnClick();
    void FastForwardToCarousel();

    void OnPopupEnter() override;
    void OnPopupExit() override;
    void OnBackButtonPressed() override;

private:
    using Item = GachaManager::DrawnItemDetails;

    void ResetScreen();
    void TakePending();
    void AddPendingVIPPrizes();
    void AddPendingPrizes();
    void AddDrawableItem(const Item& item, bool mayStack);

    void OpenAllBoxes();
    void OpenNextBox();
    void DrawBox(const std::string& box, bool mayStack);
    void CreditPrizes();
    void ShowDrawnItems(const std::string& box);
    void StartOpening(int crates);

    engine::Routine OpenBoxAnim(int crates);
    engine::Routine ShowAllItems();
    engine::Routine NextGachaItem();
    engine::Routine SkipToNextItem();  // for the scene
    engine::Routine OpenNextBoxAnim(); // for the scene
    void SkipItem();
    void ShowItemsOneByOne();
    void OnIntroAnimFinished() { OnIntroAnimFinishedEvent.Raise(); }
    void TryAskReEnableNotifications();
    void OnDeviceRegistered(const std::string& token);
    void OnDeviceNotRegistered(const std::string& message);
    void ShowCarousel();
    void Leave();
    void ShowMenusAgain();

    /// The counter lags behind the balance until the player has seen each item.
    void RefreshCurrency() { ShowCurrency(m_currentIndex + 1); }
    void ShowCurrency(size_t firstUnseen);

    engine::Ref<engine::SceneObject> m_boxContents;
    engine::Ref<engine::SceneObject> m_rewardsContainer;
    engine::Ref<engine::SceneObject> m_gachaItemTemplate;
    engine::Ref<engine::Graphic> m_premiumCurrencyText;
    engine::Ref<engine::Button> m_openButton;
    engine::Ref<engine::SceneObject> m_skipButton;
    engine::Ref<engine::SceneObject> m_collectButton;
    engine::Ref<GachaItemUI> m_gachaItem; // the one that rises
    engine::Ref<engine::Animator> m_gachaItemAnimator;
    engine::Ref<engine::SceneObject> m_rewardsScrollbar;
    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::SceneObject> m_itemTotalBase;
    engine::Ref<engine::Graphic> m_itemTotalCount;
    engine::Ref<engine::Graphic> m_lootBoxCounterText;
    std::vector<std::string> m_nonstackableBoxes; // equal things out of these stay apart
    engine::Ref<UIStateRules> m_uiStateRules;
    // Seconds
    float m_rewardDelay = 1.0f;
    float m_rewardElementDisplayTime = 1.0f;
    float m_rewardElementWeaponBarTime = 1.0f;
    float m_rewardElementCurrencyTime = 1.0f;
    engine::Ref<engine::Texture> m_cubemap; // optional: what things mirror here
    std::string m_nextTriggerOverride;      // where it leads in the end; empty: back
    bool m_closePopupBeforeNextTriggerOverride = false;

    engine::Ref<GachaManager> m_gachaManager;
    std::vector<std::string> m_gachaBoxes; // still to open
    IncrementContext m_boxSource = IncrementContext::ItemsLockboxFree;
    bool m_wasPaidFor = false;
    std::vector<Item> drawnItems;
    std::vector<engine::Ref<engine::SceneObject>> m_gachaItemsUI; // one for each
    std::string m_currentBox;
    engine::RoutineHandle m_openBoxAnimCoroutine;
    engine::RoutineHandle m_skipCoroutine;
    size_t m_currentIndex = 0;
    float m_revealSpeedModifier = 1.0f; // of the time for each item
    bool m_waitingForTap = false;
    bool m_hidesMenus = false;
    bool m_skippingToNextItem = false;
};
