/*
 * Builds buttons for the squad abilities that the player triggers, at most one to a holder, and
 * passes callouts and presses on to them. InitSquadUI first clears the old ones through
 * RemoveButtons, then instantiates prefabs under the holders while ShowKeysUpTo stretches the
 * shared key. The index for PressButton follows m_abilityButtons, not the holders.
 */
#include "ui/hud/SquadAbilityHUDButtons.h"

#include "companions/Squad.h"
#include "content/AssetNames.h"
#include "content/bundles/AssetBundleManager.h"
#include "engine/animation/Animator.h"
#include "engine/controls/RectTransform.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "ui/hud/HUDAbilityButton.h"

#include <cmath>

using engine::RectTransform;
using engine::SceneObject;

void SquadAbilityHUDButtons::Describe(engine::TypeBuilder<SquadAbilityHUDButtons>& type)
{
    type.Field("m_squadAbilityUIHolders", &SquadAbilityHUDButtons::m_squadAbilityUIHolders)
        .Field("m_keys", &SquadAbilityHUDButtons::m_keys)
        .Field("m_sharedKey", &SquadAbilityHUDButtons::m_sharedKey);
}

void SquadAbilityHUDButtons::RemoveButtons()
{
    for (const auto& button : m_abilityButtons)
        if (button)
            engine::Destroy(button->GetObject());
    m_abilityButtons.clear();
    m_keys->SetActive(false);
}

void SquadAbilityHUDButtons::ShowKeysUpTo(const SceneObject& holder) const
{
    const auto place = [](const SceneObject& of) { return of.GetComponent<RectTransform>()->AnchoredPosition().x; };
    m_keys->SetActive(true);
    // With the first holder at x -100 and this one at -220, the width is 120; for the first holder
    // itself it is 0. InitSquadUI calls this after each button, so the last one placed decides.
    m_sharedKey->SetSize(engine::Axis::Horizontal, std::fabs(place(holder) - place(*m_squadAbilityUIHolders.front())));
}

void SquadAbilityHUDButtons::InitSquadUI()
{
    RemoveButtons();
    const Squad* squad = GameContext::Instance()->WorldManager->m_levelSquad.get();
    if (!squad)
        return;
    auto holder = m_squadAbilityUIHolders.begin();
    for (const OwnedAbility& ability : squad->Abilities)
    {
        if (!ability->AbilityData().m_isHandledByPlayer)
            continue;
        if (holder == m_squadAbilityUIHolders.end())
            return;
        // The holder is used up before the prefab is checked. If the second of three abilities has
        // no usable prefab, the other two stand in the first and third holders, under the indices
        // 0 and 1.
        SceneObject* place = holder++->get();
        const auto* prefab = AssetBundleManager::Instance()->LoadAsset<SceneObject>(
            Constants::LevelCompanionsAssetBundle, ability->AbilityData().m_hudButtonPrefabPath);
        if (!prefab || !prefab->GetComponent<HUDAbilityButton>())
            continue;
        auto* button = engine::Instantiate(*prefab, place)->GetComponent<HUDAbilityButton>();
        button->Init(*ability);
        m_abilityButtons.emplace_back(button);
        ShowKeysUpTo(*place);
    }
}

void SquadAbilityHUDButtons::SetAbilityButtonsState(bool shown) const
{
    for (const auto& holder : m_squadAbilityUIHolders)
        holder->SetActive(shown);
}

void SquadAbilityHUDButtons::CallOut(bool callOut) const
{
    for (const auto& button : m_abilityButtons)
        if (button && button->Animator())
            button->Animator()->SetBool("SaviorCallout", callOut);
}

void SquadAbilityHUDButtons::PressButton(int index) const
{
    // Callers keep index between 0 and ButtonCount() - 1; the test here is for a button that is
    // gone.
    if (const auto& button = m_abilityButtons[static_cast<size_t>(index)])
        button->OnButtonPressed();
}
