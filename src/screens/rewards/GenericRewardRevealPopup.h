#pragma once

#include "engine/controls/Graphic.h"
#include "engine/events/Event.h"
#include "profile/prizes/Prize.h"
#include "ui/UIPopup.h"

#include <memory>
#include <vector>

class GachaItemUI;
class RewardDefinition;

/// Shows a prize that the player has been given; it gives nothing itself.
///
///     GenericRewardRevealPopup::LaunchPrizeFlow(PrizeType::PremiumCurrency, 20, IncrementContext::NotRelevant);
class GenericRewardRevealPopup : public UIPopup
{
    ENGINE_TYPE(GenericRewardRevealPopup, UIPopup)

public:
    using Prizes = std::vector<std::shared_ptr<Prize>>;

    static constexpr const char* OpenedBy = "LaunchGenericRewards";
    /// Only the first prize is shown that can be. With `triggerBuild` the popup ends with building the weapon, or
    /// adopting the companion, whose parts these are.
    static void SetContents(Prizes prizes, IncrementContext context, bool triggerBuild = false);

    static void LaunchPrizeFlow(PrizeType type, int count, IncrementContext context);
    static void LaunchPrizeFlow(Prizes prizes, IncrementContext context);
    static void LaunchPrizeFlow(const RewardDefinition& reward, IncrementContext context);
    static void LaunchPrizeFlow(const Prize& prize, bool triggerBuild, IncrementContext context);
    static IncrementContext Context() { return s_context; }

    static inline engine::Event<> OnCloseButtonClicked;

    /// Another popup follows at once.
    void SetIsPrecedingOtherPopup(bool precedes) { m_isPrecedingOtherPopup = precedes; }

    void SkipToCarouselOnClick();
    void CloseOnClick();
    void BuildOnClick();

    void OnPopupEnter() override;

private:
    const Prize& CurrentPrize() const { return *m_prizesToDisplay.at(m_currentIndex); }
    void TellOfMore() const;
    engine::Routine ShowRewards();
    engine::Routine ShowReward();
    void ShowCloseButtons();
    void RefreshCurrency() { ShowCurrency(m_currentIndex + 1); }
    void ShowCurrency(size_t firstUnseen) const;

    static inline Prizes s_reward;
    static inline IncrementContext s_context = IncrementContext::NotRelevant;
    static inline bool s_triggerBuild = false;

    engine::Ref<GachaItemUI> m_rewardItemUI;
    // Seconds
    float m_rewardElementDisplayTime = 1.0f;
    float m_rewardElementWeaponBarTime = 1.0f;
    float m_rewardElementCurrencyTime = 1.0f;
    engine::Ref<engine::Graphic> m_premiumCurrencyText; // optional
    engine::Ref<engine::SceneObject> m_skipButton;
    engine::Ref<engine::SceneObject> m_doneButton;
    engine::Ref<engine::SceneObject> m_buildButton;
    engine::Ref<engine::Graphic> m_buildText;

    Prizes m_prizesToDisplay;
    size_t m_currentIndex = 0;
    engine::RoutineHandle m_showRewardsCoroutine;
    bool m_isPrecedingOtherPopup = false;
};

/// A button that leads to where there is more.
class GetMoreFromGachaUI : public engine::Component
{
    ENGINE_TYPE(GetMoreFromGachaUI, engine::Component)

public:
    void GetMoreButtonOnClick();
};
