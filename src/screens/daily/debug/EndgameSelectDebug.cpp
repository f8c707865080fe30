/*
 * Shows two lists of item views, what can be chosen and what has been, and lets a press move an
 * item between them. The manager owns both lists: a handler changes the manager first, then
 * GenerateList draws everything anew from it. The base class does the shared work, and the weapon
 * and companion classes supply the template, the lists and the slot settings. Views are pooled, so
 * they are made once, refilled on each pass and hidden when there are too many.
 */
#include "screens/daily/debug/EndgameSelectDebug.h"

#include "content/companions/CompanionDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "screens/daily/debug/DebugCompanionSelectView.h"
#include "screens/equip/EquipWeaponItemUI.h"

#include <charconv>

using engine::SceneObject;

namespace
{

CompetitiveEndgameModeManager& Endgame()
{
    return *CompetitiveEndgameModeManager::Instance();
}

// Takes the setting by reference, so one helper serves both slot settings of both panels. Text
// that is no number leaves the setting untouched.
void SetNumber(int& setting, const engine::TextField& field)
{
    if (const auto number = EndgameSelectDebug::NumberIn(field))
        setting = *number;
}

} // namespace

std::optional<int> EndgameSelectDebug::NumberIn(const engine::TextField& field)
{
    const std::string& text = field.GetText();
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // Both tests are needed. "7x" parses as 7 without an error but stops before the x, so the end
    // test rejects it. Empty text and numbers too large for an int fail with an error. "-3"
    // passes, as no range is checked here.
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

void EndgameSelectDebug::Describe(engine::TypeBuilder<EndgameSelectDebug>& type)
{
    type.Field("m_availableListParent", &EndgameSelectDebug::m_availableListParent)
        .Field("m_selectedListParent", &EndgameSelectDebug::m_selectedListParent)
        .Field("m_minSlotsField", &EndgameSelectDebug::m_minSlotsField)
        .Field("m_maxSlotsField", &EndgameSelectDebug::m_maxSlotsField)
        .Field("m_selectionText", &EndgameSelectDebug::m_selectionText)
        .Field("m_dropDown", &EndgameSelectDebug::m_dropDown)
        .Method("SetMinSlots", &EndgameSelectDebug::SetMinSlots)
        .Method("SetMaxSlots", &EndgameSelectDebug::SetMaxSlots)
        .Method("OnWeaponSelectModeChanged", &EndgameSelectDebug::OnWeaponSelectModeChanged)
        .Method("OnClearWeapons", &EndgameSelectDebug::OnClearWeapons)
        .Method("OnRandomise", &EndgameSelectDebug::OnRandomise);
}

void EndgameSelectDebug::OnEnable()
{
    // Set silently because showing the current mode is no change of it: going through
    // OnWeaponSelectModeChanged would reset the seed and build the list a second time.
    m_dropDown->SetValueSilently(static_cast<int>(Endgame().m_weaponSelectMode));
    GenerateList();
}

void EndgameSelectDebug::OnWeaponSelectModeChanged(int mode)
{
    // The position in the drop-down is cast directly to the mode, so its options must stand in the
    // order of the enum's values.
    Endgame().m_weaponSelectMode = static_cast<CompetitiveEndgameModeManager::WeaponSelectionMode>(mode);
    OnRandomise();
}

void EndgameSelectDebug::OnRandomise()
{
    // The seed is reset before the list is built, so that the new list is made with it.
    // GenerateList is virtual and redraws whichever kind this panel shows.
    Endgame().ResetWeaponSelectSeed();
    GenerateList();
}

void EndgameSelectDebug::OnClearWeapons()
{
    Endgame().ClearSelectedWeapons();
    GenerateList();
}

void EndgameSelectDebug::ShowSelection(size_t selected, int slots) const
{
    // With 2 chosen, 4 slots and the type "Weapon" this reads "Selected 2/4 Weapons".
    m_selectionText->SetText(StringUtils::Format("Selected {0}/{1} {2}s", selected, slots, SelectType()));
}

SceneObject& EndgameSelectDebug::ElementAt(Elements& elements, size_t i, SceneObject* parent, bool& isNew) const
{
    // Callers must go up from 0 without gaps, because only one element is appended per call. With
    // 3 in the pool and 5 items, places 0 to 2 are reused and 3 and 4 are made.
    isNew = i >= elements.size();
    if (isNew)
        elements.emplace_back(engine::Instantiate(*ItemTemplate(), parent));
    // A reused element may have been hidden by HideFrom on an earlier, shorter pass.
    elements[i]->SetActive(true);
    return *elements[i];
}

namespace
{

// With 5 elements and 3 items this hides places 3 and 4. They stay in the pool for a longer list
// later.
void HideFrom(size_t first, const std::vector<engine::Ref<SceneObject>>& elements)
{
    for (size_t i = first; i < elements.size(); ++i)
        elements[i]->SetActive(false);
}

} // namespace

// Weapons

void EndgameWeaponSelectDebug::Describe(engine::TypeBuilder<EndgameWeaponSelectDebug>& type)
{
    type.Field("m_itemTemplate", &EndgameWeaponSelectDebug::m_itemTemplate);
}

SceneObject* EndgameWeaponSelectDebug::ItemTemplate() const
{
    return m_itemTemplate->GetObject();
}

void EndgameWeaponSelectDebug::GenerateList()
{
    // The manager's lists must be brought up to date first, as both calls of show below read them.
    Endgame().GenerateWeaponsList();
    ItemTemplate()->SetActive(true);
    const auto show = [this](const Utils::WeaponList& weapons, Elements& elements, SceneObject* parent, auto handler) {
        for (size_t i = 0; i < weapons.size(); ++i)
        {
            bool isNew = false;
            auto* item = ElementAt(elements, i, parent, isNew).GetComponent<EquipWeaponItemUI>();
            // Subscribe only once per element. A reused one still has its handler, and a second
            // would run the selection twice for one press.
            if (isNew)
                item->OnSelected.Add(this, handler);
            // Done for reused elements too, since place i may stand for another weapon than on the
            // last pass.
            item->Init(*weapons[i], nullptr);
        }
        HideFrom(weapons.size(), elements);
    };
    show(Endgame().m_availableWeapons, m_availableListElements, m_availableListParent.get(),
         &EndgameWeaponSelectDebug::OnSelectedItem);
    show(Endgame().m_selectedWeapons, m_selectedListElements, m_selectedListParent.get(),
         &EndgameWeaponSelectDebug::OnDeselectedItem);
    // The template is active only while the lists are filled, so it doesn't appear as an item
    // itself.
    ItemTemplate()->SetActive(false);
    ShowSelection(Endgame().m_selectedWeapons.size(), Endgame().m_weaponRunSlots);
}

void EndgameWeaponSelectDebug::OnSelectedItem(const WeaponDefinition& weapon)
{
    // Adds the definition found by the weapon's index, whereas removal passes on the very object
    // the item reported.
    Endgame().AddWeaponSelection(*Utils::GetWeaponDefinition(weapon.m_weaponIndex));
    GenerateList();
}

void EndgameWeaponSelectDebug::OnDeselectedItem(const WeaponDefinition& weapon)
{
    Endgame().RemoveWeaponSelection(weapon);
    GenerateList();
}

void EndgameWeaponSelectDebug::SetMinSlots()
{
    SetNumber(Endgame().m_weaponRunMinFilledSlots, *m_minSlotsField);
}

void EndgameWeaponSelectDebug::SetMaxSlots()
{
    // The total in the selection text follows at the next GenerateList, as nothing is redrawn
    // here.
    SetNumber(Endgame().m_weaponRunSlots, *m_maxSlotsField);
}

// Companions

void EndgameCompanionSelectDebug::Describe(engine::TypeBuilder<EndgameCompanionSelectDebug>& type)
{
    type.Field("m_itemTemplate", &EndgameCompanionSelectDebug::m_itemTemplate);
}

SceneObject* EndgameCompanionSelectDebug::ItemTemplate() const
{
    return m_itemTemplate->GetObject();
}

void EndgameCompanionSelectDebug::GenerateList()
{
    // Same steps as for weapons: update the manager, fill both pools, hide the rest, then write
    // the count.
    Endgame().GenerateCompanionsList();
    ItemTemplate()->SetActive(true);
    const auto show = [this](const CompetitiveEndgameModeManager::CompanionList& companions, Elements& elements,
                             SceneObject* parent, auto handler) {
        for (size_t i = 0; i < companions.size(); ++i)
        {
            bool isNew = false;
            auto* item = ElementAt(elements, i, parent, isNew).GetComponent<DebugCompanionSelectView>();
            // As with weapons, one subscription lasts for the element's whole life in the pool.
            if (isNew)
                item->OnSelected.Add(this, handler);
            item->Init(*companions[i]);
        }
        HideFrom(companions.size(), elements);
    };
    show(Endgame().m_availableCompanions, m_availableListElements, m_availableListParent.get(),
         &EndgameCompanionSelectDebug::OnSelectedItem);
    show(Endgame().m_selectedCompanions, m_selectedListElements, m_selectedListParent.get(),
         &EndgameCompanionSelectDebug::OnDeselectedItem);
    ItemTemplate()->SetActive(false);
    ShowSelection(Endgame().m_selectedCompanions.size(), Endgame().m_companionRunSlots);
}

void EndgameCompanionSelectDebug::OnSelectedItem(CompanionDefinition& companion)
{
    Endgame().AddCompanionSelection(companion);
    // Change the manager before redrawing, or the companion would still be drawn in its old list.
    GenerateList();
}

void EndgameCompanionSelectDebug::OnDeselectedItem(CompanionDefinition& companion)
{
    Endgame().RemoveCompanionSelection(companion);
    GenerateList();
}

void EndgameCompanionSelectDebug::SetMinSlots()
{
    SetNumber(Endgame().m_companionRunMinFilledSlots, *m_minSlotsField);
}

void EndgameCompanionSelectDebug::SetMaxSlots()
{
    SetNumber(Endgame().m_companionRunSlots, *m_maxSlotsField);
}
