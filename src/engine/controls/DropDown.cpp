/*
 * Keeps one choice out of a list of texts and shows the list on a canvas of its own while it is
 * open. A click or a submit toggles the list; a click on a row goes through Choose, which closes
 * it and sets the value. The open list hangs on the selection: OnUpdate closes it once something
 * outside the drop-down is selected.
 */
#include "engine/controls/DropDown.h"

#include "engine/controls/Canvas.h"
#include "engine/controls/EventSystem.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <utility>

namespace engine
{

void DropDown::Describe(TypeBuilder<DropDown>& type)
{
    type.Field("options", &DropDown::m_options)
        .Field("value", &DropDown::m_value)
        .Field("label", &DropDown::m_label)
        .Field("list", &DropDown::m_listOriginal)
        .Field("onValueChanged", &DropDown::m_onValueChanged)
        .Method("set_value", &DropDown::SetValue);
}

void DropDown::OnEnable()
{
    Selectable::OnEnable();
    SetValueSilently(m_value);
}

void DropDown::OnDisable()
{
    Close();
    Selectable::OnDisable();
}

void DropDown::SetOptions(std::vector<std::string> options)
{
    m_options = std::move(options);
    SetValueSilently(m_value);
}

void DropDown::SetValueSilently(int value)
{
    // With three options 7 becomes 2 and -1 becomes 0; without options the value is 0 and the
    // label empty.
    m_value = std::clamp(value, 0, std::max(static_cast<int>(m_options.size()) - 1, 0));
    if (m_label)
        m_label->SetText(m_options.empty() ? "" : m_options[static_cast<size_t>(m_value)]);
}

void DropDown::SetValue(int value)
{
    const int before = m_value;
    SetValueSilently(value);
    if (m_value != before)
        m_onValueChanged.Raise(m_value);
}

void DropDown::Open()
{
    if (m_list || !m_listOriginal || m_options.empty() || !IsInteractable())
        return;
    constexpr int OverAllElse = 30000;
    SceneObject* list = Instantiate(*m_listOriginal, GetObject());
    list->GetOrAddComponent<Canvas>()->SetSortingOrder(OverAllElse);
    m_list = list;
    // Selecting the drop-down itself keeps OnUpdate from closing the new list.
    if (EventSystem* system = EventSystem::Current())
        system->Select(GetObject());
    Button* row = list->GetComponentInChildren<Button>(Inactive::Include);
    for (size_t i = 0; row && i < m_options.size(); ++i)
    {
        // The last option takes the row itself, the earlier ones copies: of three options, 0 and 1
        // are copied. The row stays unchanged until then, so no copy is made from a row with a
        // listener.
        Button* option = i + 1 < m_options.size() ? Instantiate(*row, row->GetObject()->Parent()) : row;
        if (TextLabel* label = option->GetObject()->GetComponentInChildren<TextLabel>(Inactive::Include))
            label->SetText(m_options[i]);
        option->OnClick().AddListener(this, [this, i](const Argument&) { Choose(static_cast<int>(i)); });
        option->GetObject()->SetSiblingIndex(static_cast<int>(i));
    }
    list->SetActive(true);
}

void DropDown::OnUpdate()
{
    // Whoever chooses something else wants no list any more.
    const EventSystem* system = m_list ? EventSystem::Current() : nullptr;
    if (system && !(system->Selected() && system->Selected()->IsBelow(GetObject())))
        Close();
}

void DropDown::Close()
{
    Destroy(m_list.get());
    m_list = nullptr;
}

void DropDown::Choose(int value)
{
    // Closed first, so listeners to the value find the list shut.
    Close();
    SetValue(value);
}

void DropDown::PointerClicked(const PointerEvent&)
{
    Submitted();
}

void DropDown::Submitted()
{
    if (IsOpen())
        Close();
    else
        Open();
}

} // namespace engine
