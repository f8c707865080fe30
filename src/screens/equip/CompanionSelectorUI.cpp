/*
 * Keeps a vertical list of cards, one for each companion whose class isn't hidden, and tracks
 * which has the focus. Card i shows companion i, so whenever the companions are sorted anew the
 * cards must be refilled, as RefreshUI does. Focus follows the pages of the scroll list, while a
 * choice is only raised as an event and not written to the profile here.
 */
#include "screens/equip/CompanionSelectorUI.h"

#include "base/Sort.h"
#include "companions/CompanionQueries.h"
#include "engine/animation/Animator.h"
#include "engine/controls/PagedList.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameParts.h"
#include "presentation/sound/ButtonAudioTrigger.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/equip/CompanionOptionUI.h"

#include <algorithm>

namespace
{

bool IsAdopted(const CompanionDefinition& companion)
{
    return Game::Profile().GetCompanionLevel(companion.m_companionIndex) >= 0;
}

} // namespace

void CompanionSelectorUI::Describe(engine::TypeBuilder<CompanionSelectorUI>& type)
{
    type.Field("m_companionOptionUIPrefab", &CompanionSelectorUI::m_companionOptionUIPrefab)
        .Field("m_scrollSnap", &CompanionSelectorUI::m_scrollSnap)
        .Field("m_animator", &CompanionSelectorUI::m_animator)
        .Method("PageChanged", &CompanionSelectorUI::PageChanged);
}

void CompanionSelectorUI::OnCreate()
{
    m_companions = Utils::GetCompanionList();
    // Removed before the cards are made, so hidden classes get none and both lists have the same
    // length.
    std::erase_if(m_companions, [](const auto& one) { return Utils::IsHiddenCompanionClass(one->m_companionClass); });
    SortCompanions();
    while (m_companionUIItems.size() < m_companions.size())
    {
        CompanionOptionUI* card = engine::Instantiate(*m_companionOptionUIPrefab, GetObject());
        card->SetName(m_companionOptionUIPrefab->Name());
        card->Init(*this);
        m_companionUIItems.push_back(card);
    }
    // Comes after the loop so that the buttons on the new cards are covered too.
    ButtonAudioTrigger::AddButtonSoundsToHierarchy(*GetObject());
    StackCards();
    StartRoutine(FocusOnceLaidOut());
}

void CompanionSelectorUI::SortCompanions()
{
    // False sorts before true, so adopted companions lead: an adopted one with order 7 comes
    // before one not adopted with order 2.
    const auto rank = [](const auto& one) { return std::pair(!IsAdopted(*one), one->m_sortingOrder); };
    base::StableSort(m_companions, [&](const auto& one, const auto& other) { return rank(one) < rank(other); });
}

void CompanionSelectorUI::StackCards() const
{
    float height = 0.0f;
    for (const auto& card : m_companionUIItems)
    {
        auto& rect = *card->GetComponent<engine::RectTransform>();
        // Positions go down from 0: three shown cards of height 100 lie at 0, -100 and -200, and
        // the list becomes 300 high. An inactive card adds nothing.
        rect.SetPositionY(-height);
        if (card->GetObject()->ActiveSelf())
            height += rect.Size().y;
    }
    GetComponent<engine::RectTransform>()->SetSize(engine::Axis::Vertical, height);
}

void CompanionSelectorUI::RefreshUI()
{
    // Adoption may have changed since the last sort. Only the companions move; the cards stay and
    // are refilled by place.
    SortCompanions();
    for (size_t place = 0; place < m_companions.size(); ++place)
    {
        m_companionUIItems[place]->GetObject()->SetActive(IsAdopted(*m_companions[place]));
        m_companionUIItems[place]->RefreshUI(*m_companions[place]);
    }
    // Must follow the loop, as the height counts only cards that are active by now.
    StackCards();
    FocusSelectedCompanion();
    UpdateCardAnimators();
}

engine::Routine CompanionSelectorUI::FocusOnceLaidOut()
{
    // Waits for the end of two frames, so that the jump comes after the new cards have been laid
    // out.
    co_await engine::EndOfFrame();
    co_await engine::EndOfFrame();
    FocusSelectedCompanion();
}

void CompanionSelectorUI::FocusSelectedCompanion()
{
    const int selected = Game::Profile().GetValue(ProfileKeys::UISelectedCompanion);
    const auto found = std::ranges::find(m_companions, selected, [](const auto& one) { return one->m_companionIndex; });
    // A selected companion that isn't in the list leaves page and focus as they are.
    if (found == m_companions.end())
        return;
    const auto place = static_cast<int>(found - m_companions.begin());
    m_scrollSnap->JumpToPage(place);
    m_focused_companion = place;
}

void CompanionSelectorUI::PageChanged(int page)
{
    // Goes one place at a time, so moving from 1 to 4 makes three "forward" steps. It ends because
    // each step comes closer to the page.
    while (m_focused_companion != page)
        CompanionFocusedChanged(m_focused_companion < page ? "forward" : "backward");
}

void CompanionSelectorUI::CompanionFocusedChanged(const std::string& direction)
{
    // The comparisons count as 1 or 0: "forward" adds 1, "backward" subtracts 1, and any other
    // text leaves the focus in place.
    m_focused_companion += (direction == "forward") - (direction == "backward");
    UpdateCardAnimators();
}

void CompanionSelectorUI::UpdateCardAnimators() const
{
    int place = 0;
    for (const auto& card : m_companionUIItems)
        card->SetFocused(place++ == m_focused_companion);
}

void CompanionSelectorUI::OnCompanionSelectionFinished(int companionIndex)
{
    // Choosing the current companion again raises no event, but the list closes all the same.
    if (companionIndex != Game::Profile().GetValue(ProfileKeys::UISelectedCompanion).ToInt32())
        CompanionSelectionChanged.Raise(companionIndex);
    m_animator->SetTrigger("CloseCompanions");
}
