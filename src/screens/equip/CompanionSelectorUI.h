#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"

#include <string>
#include <vector>

namespace engine
{
class Animator;
class PagedList;
} // namespace engine
class CompanionDefinition;
class CompanionOptionUI;

/// The player's companions, a card below the other, to choose one from. It lies on the content of its list.
class CompanionSelectorUI : public engine::Component
{
    ENGINE_TYPE(CompanionSelectorUI, engine::Component)

public:
    const std::vector<engine::Ref<CompanionOptionUI>>& CompanionUIItems() const { return m_companionUIItems; }
    void RefreshUI();
    void OnCompanionSelectionFinished(int companionIndex);
    /// "forward" or "backward"
    void CompanionFocusedChanged(const std::string& direction);

    /// Another companion than the profile's, by its index. Whoever listens stores it.
    engine::Event<int> CompanionSelectionChanged;

protected:
    void OnCreate() override;

private:
    /// Those that the player has come first.
    void SortCompanions();
    /// Each card below the last; the list ends with the last that is shown.
    void StackCards() const;
    engine::Routine FocusOnceLaidOut();
    void FocusSelectedCompanion();
    void PageChanged(int page);
    void UpdateCardAnimators() const;

    engine::Ref<CompanionOptionUI> m_companionOptionUIPrefab;
    engine::Ref<engine::PagedList> m_scrollSnap;
    engine::Ref<engine::Animator> m_animator;

    int m_focused_companion = 0; // a place in the two lists
    std::vector<engine::Ref<CompanionOptionUI>> m_companionUIItems;
    std::vector<engine::Ref<CompanionDefinition>> m_companions;
};
