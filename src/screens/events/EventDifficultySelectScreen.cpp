/*
 * Lets the player pick an event's difficulty from a carousel of cards, inside a popup that comes
 * before a journey. The popup hands the number of tiers to the select screen, which fills a card
 * for each and jumps to a page. From then on OnPageChange keeps the current index, the dots and
 * the lock in step, and the start button enters the event on that index. Cards compare their tier
 * with tier 0, so their bonuses are relative to the easiest one. Whether a tier is open or
 * complete is asked of the event manager and its progress.
 */
#include "screens/events/EventDifficultySelectScreen.h"

#include "base/Math.h"
#include "core/text/StringUtils.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameParts.h"
#include "liveops/events/SurvivalEventManager.h"
#include "screens/events/EventParts.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "text/TextKeys.h"
#include "ui/widgets/ScrollDots.h"
#include "utils/collections/ListUtils.h"

#include <numeric>

using LocaliseTextExtensions::SetText;

namespace
{

std::string TierKey(int tier)
{
    // Tiers count from 0 but their text keys from 1, so tier 0 is formatted with 1.
    return StringUtils::Format(Constants::EventDifficultyNameKeyFormat, tier + 1);
}

} // namespace

// A tier

void DifficultySelectItem::Describe(engine::TypeBuilder<DifficultySelectItem>& type)
{
    type.Field("m_difficultyTitle", &DifficultySelectItem::m_difficultyTitle)
        .Field("m_difficultyIcon", &DifficultySelectItem::m_difficultyIcon)
        .Field("m_recommendedLevelText", &DifficultySelectItem::m_recommendedLevelText)
        .Field("m_killPointsMultiplierNode", &DifficultySelectItem::m_killPointsMultiplierNode)
        .Field("m_killPointsMultiplierText", &DifficultySelectItem::m_killPointsMultiplierText)
        .Field("m_scMultiplierNode", &DifficultySelectItem::m_scMultiplierNode)
        .Field("m_scMultiplierText", &DifficultySelectItem::m_scMultiplierText)
        .Field("m_squadSavesNode", &DifficultySelectItem::m_squadSavesNode)
        .Field("m_squadSavesText", &DifficultySelectItem::m_squadSavesText)
        .Field("m_numSquadSavesText", &DifficultySelectItem::m_numSquadSavesText)
        .Field("m_revivesNode", &DifficultySelectItem::m_revivesNode)
        .Field("m_revivesText", &DifficultySelectItem::m_revivesText)
        .Field("m_numRevivesText", &DifficultySelectItem::m_numRevivesText)
        .Field("m_nonVIPTreatment", &DifficultySelectItem::m_nonVIPTreatment);
}

void DifficultySelectItem::Init(int index, const EventDefinition& event)
{
    // Stored first, because RefreshCompletedState and InitDifficultyConditions read the tier from
    // this field.
    m_difficultyTierIndex = index;
    RefreshCompletedState();
    SetText(m_difficultyTitle, TierKey(index));
    // Without an icon for this tier the card keeps the picture it already has.
    if (engine::Sprite* icon = SurvivalEventManager::GetDifficultyIcon(index))
        m_difficultyIcon->SetSprite(icon);
    SetText(m_recommendedLevelText,
            Localisation::TranslateWithParameter("EVENT_RECOM_WEAPON_LVL",
                                                 event.GetDifficulty(index)->GetRecommendedWeaponLevel()));
    InitDifficultyConditions(event);
    ListUtils::SetActive(m_nonVIPTreatment, true);
}

void DifficultySelectItem::RefreshCompletedState()
{
    m_completed = Game::Events().EventProgress().DifficultyComplete(m_difficultyTierIndex);
}

// A negative override means that the tier sets no value of its own. For the easiest tier's coins
// the event's general maximum then serves as the base, while a negative value on the card's own
// tier gives no bonus. With an event maximum of 200, no override on tier 0 and 300 on this tier,
// the card shows +50%.
void DifficultySelectItem::InitDifficultyConditions(const EventDefinition& event) const
{
    const EventDifficultyData& easiest = *event.GetDifficulty(0);
    const EventDifficultyData& tier = *event.GetDifficulty(m_difficultyTierIndex);
    ShowBonus(m_killPointsMultiplierNode, m_killPointsMultiplierText, easiest.ZombieKillPointMultiplierOverride,
              tier.ZombieKillPointMultiplierOverride);
    const int coins = easiest.SoftCurrencyMaxPerStageOverride;
    ShowBonus(m_scMultiplierNode, m_scMultiplierText,
              static_cast<float>(coins < 0 ? event.m_softCurrencyPerStageMax : coins),
              static_cast<float>(tier.SoftCurrencyMaxPerStageOverride));
    InitSquadSavesText(tier.SquadSavesPerJourney);
    InitRevivesText(tier.MaxRevives);
}

int DifficultySelectItem::PercentageDiff(float value1, float value2)
{
    // The first value is the base and must not be 0, which ShowBonus rules out. From 8 to 9 is
    // 12.5 percent, and the half goes to the even neighbour, 12.
    return static_cast<int>(base::RoundHalfEven((value2 - value1) / value1 * 100.0f));
}

void DifficultySelectItem::ShowBonus(engine::Ref<engine::SceneObject> node, engine::Ref<engine::Graphic> text,
                                     float easiest, float value) const
{
    // A missing value or a base that cannot be divided by counts as no difference, and that hides
    // the node.
    const int bonus = value < 0.0f || easiest <= 0.0f ? 0 : PercentageDiff(easiest, value);
    node->SetActive(bonus != 0);
    SetText(text, StringUtils::Format("+{0}%", bonus));
}

void DifficultySelectItem::InitSquadSavesText(int saves) const
{
    // A negative number hides the whole node, as the tier then says nothing about squad saves.
    // With 0 the node stays but the number goes, since the text itself says that there are none.
    m_squadSavesNode->SetActive(saves >= 0);
    m_numSquadSavesText->GetObject()->SetActive(saves >= 1);
    SetText(m_numSquadSavesText, std::to_string(saves));
    SetText(m_squadSavesText, saves == 0   ? "EVENT_SQUAD_SAVES_NONE"
                              : saves == 1 ? "EVENT_SQUAD_SAVES_SINGULAR"
                                           : "EVENT_SQUAD_SAVES");
}

void DifficultySelectItem::InitRevivesText(int revives) const
{
    // Same scheme as for squad saves: -1 hides the node, 0 shows the text alone, and from 1 on the
    // number stands beside it.
    m_revivesNode->SetActive(revives >= 0);
    m_numRevivesText->GetObject()->SetActive(revives > 0);
    SetText(m_numRevivesText, std::to_string(revives));
    SetText(m_revivesText, revives == 0   ? "EVENT_REVIVES_NONE"
                           : revives == 1 ? "EVENT_REVIVES_SINGULAR"
                                          : "EVENT_REVIVES_PLURAL");
}

// All of them

void EventDifficultySelectScreen::Describe(engine::TypeBuilder<EventDifficultySelectScreen>& type)
{
    type.Field("m_difficultyItemPrefab", &EventDifficultySelectScreen::m_difficultyItemPrefab)
        .Field("m_scrollDots", &EventDifficultySelectScreen::m_scrollDots)
        .Field("m_scrollSnap", &EventDifficultySelectScreen::m_scrollSnap)
        .Field("m_carouselContent", &EventDifficultySelectScreen::m_carouselContent)
        .Field("m_startButton", &EventDifficultySelectScreen::m_startButton)
        .Field("m_lockedNode", &EventDifficultySelectScreen::m_lockedNode)
        .Field("m_lockedText", &EventDifficultySelectScreen::m_lockedText)
        .Field("m_startIndex", &EventDifficultySelectScreen::m_startIndex)
        .Method("OnPageChange", &EventDifficultySelectScreen::OnPageChange)
        .Method("StartJourneyOnClick", &EventDifficultySelectScreen::StartJourneyOnClick);
}

// Can be called again on the same screen: existing cards are reused and refilled, and new ones are
// made just for the shortfall. There has to be a current event, and it needs at least as many
// tiers as are asked for.
void EventDifficultySelectScreen::Init(int numItems)
{
    const EventDefinition& event = *Game::Events().CurrentEvent();
    // A page remembered from another track would mean nothing here, so it is forgotten. On the
    // first call the track is still empty, which differs from any track as well.
    if (m_lastTrackType != event.TrackType)
        m_currentIndex = -1;
    m_lastTrackType = event.TrackType;
    m_scrollDots->Init(numItems);
    while (static_cast<int>(m_items.size()) < numItems)
        m_items.emplace_back(engine::Instantiate(*m_difficultyItemPrefab, m_carouselContent.get())
                                 ->GetComponent<DifficultySelectItem>());
    for (int index = 0; index < numItems; ++index)
        m_items[static_cast<size_t>(index)]->Init(index, event);
    // New cards have just joined the carousel, so it is laid out before SelectDifficulty jumps to
    // one of them.
    engine::LayoutQueue::LayoutNow(*m_carouselContent->GetComponent<engine::RectTransform>());
    // -1 stands for no page chosen yet. Otherwise the player returns to the page last looked at on
    // this track.
    const int page = m_currentIndex == -1 ? m_startIndex : m_currentIndex;
    SelectDifficulty(page);
    // Called directly too, so that dots, index and lock are right even if the jump reports no
    // change.
    OnPageChange(page);
}

void EventDifficultySelectScreen::OnPageChange(int index)
{
    m_scrollDots->SetDot(index);
    m_currentIndex = index;
    UpdateLockedState(index);
}

void EventDifficultySelectScreen::UpdateLockedState(int index) const
{
    const bool isOpen = Game::Events().IsDifficultyAvaible(index);
    m_startButton->SetInteractable(isOpen);
    m_lockedNode->SetActive(!isOpen);
    // The text names the tier that has to be completed first, so it is needed just for a locked
    // page.
    if (!isOpen)
        SetText(m_lockedText,
                Localisation::Translate("DAILY_GOAL_COMPLETE") + ' ' +
                    Localisation::Translate(TierKey(Game::Events().GetCurrentDifficultyUnlockRequired(index))));
}

void EventDifficultySelectScreen::StartJourneyOnClick()
{
    // Takes the page in view as the choice, so Init must have run before, or the index would still
    // be -1.
    Game::Events().EnterEventOnDifficulty(m_currentIndex);
}

void EventDifficultySelectScreen::SetCompletedAnimationPending(int index)
{
    // An index without a card throws instead of writing past the end, so Init has to come first.
    m_items.at(static_cast<size_t>(index))->CompletedAnimationPending = true;
}

void EventDifficultySelectScreen::DebugCompleteAllDifficulties() const
{
    std::vector<int> tiers(m_items.size());
    // With three cards this yields 0, 1 and 2, so the tiers covered are those that have a card.
    std::iota(tiers.begin(), tiers.end(), 0);
    Game::Events().EventProgress().SetDifficultyCratesOpened(tiers);
}

// Before a journey

void EventDifficultyPopup::Describe(engine::TypeBuilder<EventDifficultyPopup>& type)
{
    type.Field("m_tiers", &EventDifficultyPopup::m_tiers).Method("StartOnClick", &EventDifficultyPopup::StartOnClick);
}

// A stage passed, points earned or a death each show that a journey is under way, and its tier is
// then settled.
bool EventDifficultyPopup::IsNeeded()
{
    const EventProgress& progress = Game::Events().EventProgress();
    // The map begins a journey by itself, on the easiest tier.
    const bool hasSetOut = progress.CurrentStage() > 0 || progress.JourneyPoints() > 0 || progress.DidPlayerDie();
    return !hasSetOut && Game::Events().HasChoiceOfDifficulty();
}

void EventDifficultyPopup::OnPopupEnter()
{
    UIPopup::OnPopupEnter();
    m_tiers->Init(static_cast<int>(Game::Events().CurrentEvent()->m_difficultyTiers.size()));
}

void EventDifficultyPopup::StartOnClick()
{
    // The tier is entered before the journey starts, so that the journey begins on the chosen one,
    // and the screen changes last.
    m_tiers->StartJourneyOnClick();
    Game::Events().EventProgress().StartJourney();
    Trigger("SelectEvent");
}
