#include "engine/controls/Selectable.h"

#include "engine/controls/Canvas.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Graphic.h"
#include "engine/input/Input.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

namespace engine
{

namespace
{

std::vector<Selectable*> g_selectables;

} // namespace

void Selectable::Describe(TypeBuilder<Selectable>& type)
{
    type.Field("interactable", &Selectable::m_interactable)
        .Field("main", &Selectable::m_isMain)
        .Field("graphic", &Selectable::m_graphic)
        .Field("normalColour", &Selectable::m_normalColour)
        .Field("highlightedColour", &Selectable::m_highlightedColour)
        .Field("pressedColour", &Selectable::m_pressedColour)
        .Field("disabledColour", &Selectable::m_disabledColour)
        .Field("content", &Selectable::m_content)
        .Field("edge", &Selectable::m_edge)
        .Field("focus", &Selectable::m_focus)
        .Field("sink", &Selectable::m_sink)
        .Method("set_interactable", &Selectable::SetInteractable);
}

const std::vector<Selectable*>& Selectable::All()
{
    return g_selectables;
}

void Selectable::OnEnable()
{
    g_selectables.push_back(this);
    m_isPressed = m_isHovered = m_isSelected = false;
    if (m_focus)
        m_focus->SetActive(false);
    Refresh(true);
}

void Selectable::OnDisable()
{
    std::erase(g_selectables, this);
    m_isPressed = m_isHovered = false;
    Show(Look::Normal, true);
    if (EventSystem* system = EventSystem::Current(); system && system->Selected() == GetObject())
        system->Select(nullptr);
}

void Selectable::GroupChanged()
{
    Refresh();
}

void Selectable::OnFieldsAnimated()
{
    if (ActiveAndEnabled())
        Refresh(true);
}

void Selectable::SetInteractable(bool interactable)
{
    m_interactable = interactable;
    if (ActiveAndEnabled())
        Refresh();
}

bool Selectable::IsInteractable() const
{
    return m_interactable && CanvasGroup::Above(*GetObject()).interactable;
}

Selectable::Look Selectable::CurrentLook() const
{
    if (!IsInteractable())
        return Look::Disabled;
    if (m_isPressed)
        return Look::Pressed;
    return m_isHovered || m_isSelected ? Look::Highlighted : Look::Normal;
}

void Selectable::Refresh(bool atOnce)
{
    const Look look = CurrentLook();
    if (look == m_look && !atOnce)
        return;
    m_look = look;
    Show(look, atOnce);
}

void Selectable::Show(Look look, bool)
{
    if (Graphic* graphic = m_graphic.get())
        graphic->SetColour(look == Look::Disabled      ? m_disabledColour
                           : look == Look::Pressed     ? m_pressedColour
                           : look == Look::Highlighted ? m_highlightedColour
                                                       : m_normalColour);
    const bool sunk = look == Look::Pressed;
    if (sunk == m_hasSunk)
        return;
    m_hasSunk = sunk;
    if (m_edge)
        m_edge->SetActive(!sunk);
    if (RectTransform* content = m_content ? m_content->GetComponent<RectTransform>() : nullptr)
        content->SetPositionY(content->AnchoredPosition().y + (sunk ? -m_sink : m_sink));
}

void Selectable::PointerEntered(const PointerEvent&)
{
    m_isHovered = true;
    Refresh();
}

void Selectable::PointerExited(const PointerEvent&)
{
    m_isHovered = false;
    Refresh();
}

void Selectable::PointerDown(const PointerEvent&)
{
    m_isPressed = true;
    Refresh();
}

void Selectable::PointerUp(const PointerEvent&)
{
    m_isPressed = false;
    Refresh();
}

void Selectable::Selected()
{
    m_isSelected = true;
    if (m_focus)
        m_focus->SetActive(Input::Touches().empty());
    Refresh();
}

void Selectable::Deselected()
{
    m_isSelected = false;
    if (m_focus)
        m_focus->SetActive(false);
    Refresh();
}

void Button::Describe(TypeBuilder<Button>& type)
{
    type.Field("onClick", &Button::m_onClick).Method("Press", &Button::Press);
}

void Button::Press()
{
    if (ActiveAndEnabled() && IsInteractable())
        m_onClick.Raise();
}

void Button::PointerClicked(const PointerEvent&)
{
    Press();
}

void Button::Submitted()
{
    Press();
}

void Toggle::Describe(TypeBuilder<Toggle>& type)
{
    type.Field("isOn", &Toggle::m_isOn)
        .Field("mark", &Toggle::m_mark)
        .Field("group", &Toggle::m_group)
        .Field("onValueChanged", &Toggle::m_onValueChanged)
        .Method("set_isOn", &Toggle::SetIsOn);
}

void Toggle::OnEnable()
{
    Selectable::OnEnable();
    if (m_group)
        m_group->Join(*this);
    ShowMark();
}

void Toggle::OnDisable()
{
    if (m_group)
        m_group->Leave(*this);
    Selectable::OnDisable();
}

void Toggle::SetGroup(ToggleGroup* group)
{
    if (m_group)
        m_group->Leave(*this);
    m_group = group;
    if (group && ActiveAndEnabled())
        group->Join(*this);
}

void Toggle::SetIsOnSilently(bool isOn)
{
    m_isOn = isOn;
    ShowMark();
}

void Toggle::SetIsOn(bool isOn)
{
    if (isOn == m_isOn || (!isOn && m_group && m_group->NeedsOn(*this)))
        return;
    SetIsOnSilently(isOn);
    if (isOn && m_group)
        m_group->TurnedOn(*this);
    m_onValueChanged.Raise(m_isOn);
}

void Toggle::ShowMark() const
{
    if (m_mark)
        m_mark->SetActive(m_isOn);
}

void Toggle::PointerClicked(const PointerEvent&)
{
    Submitted();
}

void Toggle::Submitted()
{
    if (ActiveAndEnabled() && IsInteractable())
        SetIsOn(!m_isOn);
}

void ToggleGroup::Describe(TypeBuilder<ToggleGroup>& type)
{
    type.Field("allowNone", &ToggleGroup::m_allowNone);
}

bool ToggleGroup::NeedsOn(const Toggle& toggle) const
{
    return !m_allowNone && std::none_of(m_toggles.begin(), m_toggles.end(), [&](const Ref<Toggle>& other) {
        return other && other != &toggle && other->IsOn();
    });
}

void ToggleGroup::Join(Toggle& toggle)
{
    Leave(toggle);
    m_toggles.emplace_back(&toggle);
    if (toggle.IsOn())
        TurnedOn(toggle);
}

void ToggleGroup::Leave(const Toggle& toggle)
{
    std::erase_if(m_toggles, [&](const Ref<Toggle>& member) { return !member || member == &toggle; });
}

void ToggleGroup::TurnedOn(const Toggle& toggle)
{
    for (const Ref<Toggle>& other : std::vector<Ref<Toggle>>(m_toggles))
        if (other && other != &toggle)
            other->SetIsOn(false);
}

} // namespace engine
