#include "screens/events/info/EventPrizeLadder.h"

#include "companions/CompanionQueries.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "content/sprites/WeaponSpriteDefinitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Images.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/events/EventDefinition.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "screens/events/EventLeaderboardPopup.h"
#include "screens/rewards/PrizeIconUI.h"
#include "screens/rewards/RewardParts.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/widgets/states/UIStateRules.h"
#include "utils/maths/NumberExtensions.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <cmath>

using ExtensionMethods::GetNormalised;
using LocaliseTextExtensions::SetParameters;

namespace
{

using Rungs = std::vector<EventPrizeLadderDefinition::PrizeLadderTier>;

const Rungs& ShownRungs()
{
    static const Rungs None;
    const EventPrizeLadderDefinition* ladder = EventLeaderboardPopup::CurrentEventDef()->PrizeLadderDef();
    return ladder ? ladder->m_prizeLadderTiers : None;
}

/// The points at which the bar has passed so many rungs.
int PointsAt(const Rungs& rungs, size_t rung)
{
    return rung == 0 ? 0 : rungs[rung - 1].m_score;
}

std::string PointsText(int points)
{
    return CurrencyHandler::GetCurrencyString(points, false);
}

/// Weapons and dogs come once, whichever way.
bool IsOwned(const Prize& prize)
{
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    return (prize.m_type == PrizeType::Weapon &&
            profile.GetValue(ProfileKeys::WeaponLevel(prize.m_prizeData)).ToInt32() >= 0) ||
           (prize.m_type == PrizeType::Companion && profile.GetCompanionLevel(prize.m_prizeData) >= 0);
}

} // namespace

void EventPrizeLadderBar::Describe(engine::TypeBuilder<EventPrizeLadderBar>& type)
{
    type.Field("m_slider", &EventPrizeLadderBar::m_slider);
}

void EventPrizeLadderBar::SetProgress(int points, int, bool)
{
    const float before = m_slider->Value();
    const float value = GetNumBarsAchieved(points) / static_cast<float>(std::max<size_t>(ShownRungs().size(), 1));
    m_prevFrameProgress = value - before;
    m_slider->SetValue(value);
}

float EventPrizeLadderBar::GetNumBarsAchieved(int points)
{
    const Rungs& rungs = ShownRungs();
    const auto next = std::ranges::find_if(rungs, [&](const auto& rung) { return rung.m_score > points; });
    const auto passed = static_cast<size_t>(next - rungs.begin());
    const int low = PointsAt(rungs, passed);
    const int high = passed < rungs.size() ? rungs[passed].m_score : low;
    const float onTheWay = low == high ? 0.0f : static_cast<float>(points - low) / static_cast<float>(high - low);
    return static_cast<float>(passed) + onTheWay;
}

int EventPrizeLadderBar::GetNumPointsAchieved(float bars)
{
    const Rungs& rungs = ShownRungs();
    if (rungs.empty())
        return 0;
    const auto rung = static_cast<size_t>(std::clamp(std::floor(bars), 0.0f, static_cast<float>(rungs.size() - 1)));
    const auto low = static_cast<float>(PointsAt(rungs, rung));
    const auto high = static_cast<float>(rungs[rung].m_score);
    return static_cast<int>(low + (bars - static_cast<float>(rung)) * (high - low));
}

void EventPrizeLadderScoreText::Describe(engine::TypeBuilder<EventPrizeLadderScoreText>& type)
{
    type.Field("m_text", &EventPrizeLadderScoreText::m_text);
}

void EventPrizeLadderScoreText::SetProgress(int points, int, bool)
{
    SetParameters(m_text, {PointsText(points)});
}

// Scrolling

void EventPrizeLadderScoreScrollRect::Describe(engine::TypeBuilder<EventPrizeLadderScoreScrollRect>& type)
{
    type.Field("m_scrollRect", &EventPrizeLadderScoreScrollRect::m_scrollRect)
        .Field("m_barSlider", &EventPrizeLadderScoreScrollRect::m_barSlider)
        .Field("m_bar", &EventPrizeLadderScoreScrollRect::m_bar)
        .Field("m_prizeLadderBar", &EventPrizeLadderScoreScrollRect::m_prizeLadderBar);
}

float EventPrizeLadderScoreScrollRect::ToScrollPosition(float barValue) const
{
    return GetNormalised(std::clamp(barValue, 0.0f, 1.0f) * m_bar->Size().x, 0.0f, m_scrollRect->Content()->Size().x);
}

void EventPrizeLadderScoreScrollRect::OnTabOpened()
{
    const float room = m_scrollRect->GetComponent<engine::RectTransform>()->Size().x;
    m_scrollRect->Content()->GetComponent<engine::LayoutElement>()->SetMinSize({room, 0});
    engine::LayoutQueue::LayoutNow(*m_scrollRect->Content());
    m_scrollRect->SetHorizontalPosition(ToScrollPosition(m_barSlider->Value()));
    m_barSliderCentreNormalised =
        m_barSlider->Value() + GetNormalised(room / 2 - m_bar->OffsetMin().x, 0.0f, m_bar->Size().x);
}

void EventPrizeLadderScoreScrollRect::SetProgress(int, int, bool)
{
    if (m_barSlider->Value() <= m_barSliderCentreNormalised)
        return;
    const float onwards = ToScrollPosition(m_prizeLadderBar->PrevFrameProgress());
    m_scrollRect->SetHorizontalPosition(std::clamp(m_scrollRect->HorizontalPosition() + onwards, 0.0f, 1.0f));
}

// Prizes

void EventPrizeLadderStaticPrize::Describe(engine::TypeBuilder<EventPrizeLadderStaticPrize>& type)
{
    type.Field("m_prizeImage", &EventPrizeLadderStaticPrize::m_prizeImage)
        .Field("m_prizeName", &EventPrizeLadderStaticPrize::m_prizeName)
        .Field("m_prizeLevel", &EventPrizeLadderStaticPrize::m_prizeLevel)
        .Field("m_unlockGoal", &EventPrizeLadderStaticPrize::m_unlockGoal)
        .Field("m_numbers", &EventPrizeLadderStaticPrize::m_numbers)
        .Field("m_model", &EventPrizeLadderStaticPrize::m_model);
}

void EventPrizeLadderStaticPrize::Init(const EventPrizeLadderDefinition::PrizeLadderTier& tier) const
{
    const Prize& prize = *tier.m_commonPrize;
    LocaliseTextExtensions::SetText(m_prizeName, prize.GetName(prize.m_quantity));
    SetParameters(m_unlockGoal, {PointsText(tier.m_score)});
    const bool isWeapon = prize.m_type == PrizeType::Weapon;
    m_prizeLevel->GetObject()->SetActive(isWeapon);
    if (isWeapon)
        ShowWeapon(prize.m_prizeData);
    else if (Utils::GetCompanionDefinition(prize.m_prizeData))
        m_prizeImage->SetSprite(Utils::GetCompanionSprites(prize.m_prizeData).BaseSprite());

    Prize parts = prize; // by which displays of numbers know weapons and companions
    parts.m_type = isWeapon ? PrizeType::WeaponPart : PrizeType::CompanionPart;
    m_numbers->SetPrize(parts);
    m_model->SetPrize(parts);
}

void EventPrizeLadderStaticPrize::ShowModel(bool show) const
{
    if (show)
        m_model->OnFocusRegained();
    else
        m_model->OnFocusLost();
}

void EventPrizeLadderStaticPrize::RemoveModel() const
{
    m_model->OnPopupExit();
}

void EventPrizeLadderStaticPrize::ShowWeapon(int weaponIndex) const
{
    if (const WeaponDefinition* weapon = Utils::GetWeaponDefinition(weaponIndex))
        SetParameters(m_prizeLevel, {weapon->m_weaponPowerLevelOffset});
    if (const WeaponSprites* sprites = RewardParts::SpritesOf(weaponIndex))
        m_prizeImage->SetSprite(sprites->DetailsSprite());
}

void PrizeLadderStepPrefabUI::Describe(engine::TypeBuilder<PrizeLadderStepPrefabUI>& type)
{
    type.Field("m_commonPrize", &PrizeLadderStepPrefabUI::m_commonPrize)
        .Field("m_scoreText", &PrizeLadderStepPrefabUI::m_scoreText)
        .Field("m_regularRewards", &PrizeLadderStepPrefabUI::m_regularRewards)
        .Field("m_regularAnimator", &PrizeLadderStepPrefabUI::m_regularAnimator);
}

void PrizeLadderStepPrefabUI::Init(const EventPrizeLadderDefinition::PrizeLadderTier& tier)
{
    m_tierdata = tier;
    m_commonPrize->SetPrize(*tier.m_commonPrize);
    LocaliseTextExtensions::SetText(m_scoreText, "EVENT_POINTS", {PointsText(tier.m_score)});
    SetProgress(0, 0, false);
}

void PrizeLadderStepPrefabUI::SetProgress(int points, int bestPoints, bool animated)
{
    const bool isComplete = std::max(points, bestPoints) >= m_tierdata.m_score || IsOwned(*m_tierdata.m_commonPrize);
    if (animated && m_awarded == isComplete)
        return;
    if (animated && isComplete)
    {
        m_regularAnimator->SetTrigger("AwardPrize");
        m_regularRewards->ApplyRulesWithTag(std::vector<std::string>{});
    }
    else
        m_regularRewards->ApplyRulesWithTag(isComplete ? "Awarded" : "NotAwarded");
    m_awarded = isComplete;
}
