/*
 * Picks what a scripted player presses next in the menus: the way back from an item's page first,
 * then an unseen card, then an unseen tab, and the inherited choice once nothing new is left. Each
 * press is recorded unless a lesson is on, and that record is what moves the search on.
 */
#include "support/BrowsingPlayer.h"

#include "engine/controls/Aim.h"
#include "engine/controls/Selectable.h"
#include "screens/armory/lists/ArmoryItems.h"
#include "screens/hub/HubModeButton.h"
#include "support/SteppedGame.h"
#include "ui/UIManager.h"
#include "ui/tabbar/FrameButtonUI.h"

#include <algorithm>

using engine::SceneObject;

bool BrowsingPlayer::IsNew(const SceneObject& control) const
{
    return std::ranges::count(m_seen, &control, &engine::Ref<SceneObject>::get) == 0;
}

SceneObject* BrowsingPlayer::NextCard() const
{
    for (const auto* button : SteppedGame::UI().CurrentScreenOrPopup()->GetComponentsInChildren<engine::Button>())
    {
        SceneObject& card = *button->GetObject();
        const bool isOnHub = card.GetComponent<HubModeButton>() && card.Name() != "Story"; // that one leads on
        if ((isOnHub || card.GetComponent<ArmoryItemUI>()) && button->IsInteractable() && IsNew(card))
            return &card;
    }
    return nullptr;
}

SceneObject* BrowsingPlayer::WhatToPress()
{
    const std::vector<SceneObject*> controls = engine::Aim::ControlsInReach();
    if (IsTold() || controls.empty())
        return LoyalPlayer::WhatToPress();
    const auto back = std::ranges::find(controls, "Back", &SceneObject::Name);
    if (m_isBehindCard && back != controls.end())
        return *back;
    if (SceneObject* card = NextCard())
    {
        // A card that cannot be aimed at yet is still the answer: only Press marks it as seen, so
        // later calls find it again and scroll further.
        if (!engine::Aim::At(*card).point)
            ScrollTo(*card);
        return card;
    }
    const auto tab = std::ranges::find_if(controls, [this](const SceneObject* control) {
        return control->GetComponent<FrameButtonUI>() && IsNew(*control);
    });
    return tab != controls.end() ? *tab : LoyalPlayer::WhatToPress();
}

void BrowsingPlayer::Press(SceneObject& control)
{
    // Any press other than on an armory item clears this, Back included, so Back is preferred only
    // straight after such a card.
    m_isBehindCard = !IsTold() && control.GetComponent<ArmoryItemUI>();
    if (!IsTold())
        m_seen.emplace_back(&control);
    LoyalPlayer::Press(control);
}
