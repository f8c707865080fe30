/*
 * Lists the weapons and companions selected in the endgame mode, and can ask its manager for the
 * next crate of either kind. Display rebuilds both lists from the manager's selections by copying
 * a template view for each item. All of it does nothing while the mode is disabled.
 */
#include "screens/daily/debug/DebugZQ1InRunMenu.h"

#include "content/weapons/WeaponDefinition.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "screens/daily/debug/DebugCompanionSelectView.h"
#include "screens/equip/EquipWeaponItemUI.h"

namespace
{

using Objects = std::vector<engine::Ref<engine::SceneObject>>;

/// One copy of the template for each, beside it.
template <typename View, typename List, typename Show>
void Rebuild(const View& original, Objects& elements, const List& items, Show show)
{
    // The copies of the last time go first, and the list is emptied with them, so that none is
    // destroyed twice.
    for (const auto& element : elements)
        engine::Destroy(element.get());
    elements.clear();
    engine::SceneObject& object = *original.GetObject();
    // The template is switched on while it is being copied, and off again at the end, even when
    // there are no items. Only the copies remain visible.
    object.SetActive(true);
    for (const auto& item : items)
    {
        engine::SceneObject* copy = engine::Instantiate(object, object.Parent());
        elements.emplace_back(copy);
        copy->SetActive(true);
        // The items are pointers or the like and are dereferenced unchecked, so the list must hold
        // no null.
        show(*copy->template GetComponent<View>(), *item);
    }
    object.SetActive(false);
}

} // namespace

void DebugZQ1InRunMenu::Describe(engine::TypeBuilder<DebugZQ1InRunMenu>& type)
{
    type.Field("m_weaponUITemplate", &DebugZQ1InRunMenu::m_weaponUITemplate)
        .Field("m_companionUITemplate", &DebugZQ1InRunMenu::m_companionUITemplate)
        .Method("CollectNextWeapon", &DebugZQ1InRunMenu::CollectNextWeapon)
        .Method("CollectNextCompanion", &DebugZQ1InRunMenu::CollectNextCompanion);
}

void DebugZQ1InRunMenu::Display()
{
    // With the mode disabled the lists stay as they were last built.
    if (!CompetitiveEndgameModeManager::IsEnabled())
        return;
    const CompetitiveEndgameModeManager& endgame = *CompetitiveEndgameModeManager::Instance();
    Rebuild(*m_weaponUITemplate, m_weaponSelectedListElements, endgame.m_selectedWeapons,
            [](EquipWeaponItemUI& view, WeaponDefinition& weapon) { view.Init(weapon, nullptr); });
    Rebuild(*m_companionUITemplate, m_companionSelectedListElements, endgame.m_selectedCompanions,
            [](DebugCompanionSelectView& view, CompanionDefinition& companion) { view.Init(companion); });
}

// Only asks the manager for a crate. The lists are not rebuilt here; that takes a call of Display.
void DebugZQ1InRunMenu::CollectNextWeapon()
{
    if (CompetitiveEndgameModeManager::IsEnabled())
        CompetitiveEndgameModeManager::Instance()->CollectWeaponCrate();
}

void DebugZQ1InRunMenu::CollectNextCompanion()
{
    if (CompetitiveEndgameModeManager::IsEnabled())
        CompetitiveEndgameModeManager::Instance()->CollectCompanionCrate();
}
