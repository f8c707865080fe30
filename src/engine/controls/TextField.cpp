#include "engine/controls/TextField.h"

#include "base/Text.h"
#include "engine/controls/Aim.h"
#include "engine/controls/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <utility>

namespace engine
{

void TextField::Describe(TypeBuilder<TextField>& type)
{
    type.Field("text", &TextField::m_text)
        .Field("characterLimit", &TextField::m_characterLimit)
        .Field("label", &TextField::m_label)
        .Field("placeholder", &TextField::m_placeholder)
        .Field("caret", &TextField::m_caret)
        .Field("next", &TextField::m_next)
        .Field("onValueChanged", &TextField::m_onValueChanged)
        .Field("onEndEdit", &TextField::m_onEndEdit)
        .Method("set_text", &TextField::SetText);
}

void TextField::OnEnable()
{
    Selectable::OnEnable();
    ShowText();
}

void TextField::OnDisable()
{
    EndUnfinished();
    Selectable::OnDisable();
}

void TextField::SetTextSilently(const std::string& text)
{
    std::u16string units = base::ToUtf16(text);
    if (m_characterLimit > 0 && units.size() > static_cast<size_t>(m_characterLimit))
    {
        units.resize(static_cast<size_t>(m_characterLimit));
        if ((units.back() & 0xfc00) == 0xd800)
            units.pop_back(); // never half a character
    }
    m_text = base::ToUtf8(units);
    m_caretPlace = std::min(m_caretPlace, units.size());
    ShowText();
}

void TextField::SetText(const std::string& text)
{
    const std::string before = m_text;
    SetTextSilently(text);
    if (m_text != before)
        m_onValueChanged.Raise(m_text);
}

void TextField::Activate()
{
    if (m_editing || !IsInteractable())
        return;
    if (EventSystem* system = EventSystem::Current())
        system->Select(GetObject());
    m_editing = true;
    m_activatedInFrame = Time::Frame();
    m_textBefore = m_text;
    m_caretPlace = base::Utf16Length(m_text);
    ShowText();
}

void TextField::Deactivate()
{
    if (!m_editing)
        return;
    EndUnfinished();
    m_onEndEdit.Raise(m_text);
}

void TextField::EndUnfinished()
{
    if (std::exchange(m_editing, false))
        ShowText();
}

void TextField::PointerClicked(const PointerEvent&)
{
    Activate();
}

void TextField::Submitted()
{
    if (!m_editing)
        Activate();
}

void TextField::Deselected()
{
    Selectable::Deselected();
    Deactivate();
}

bool TextField::IsMeantByTyping() const
{
    const bool hasLetters = Input::TypedText().find_first_not_of(' ') != std::string::npos;
    if (!hasLetters && !Input::Down(Key::Backspace)) // by Space alone players mean to go on
        return false;
    const auto isLineInReach = [](const Selectable* control) {
        return dynamic_cast<const TextField*>(control) && Aim::At(*control->GetObject()).point;
    };
    const EventSystem* events = EventSystem::Current();
    return isLineInReach(this) &&
           (events->Selected() == GetObject() || std::ranges::count_if(All(), isLineInReach) == 1);
}

void TextField::OnUpdate()
{
    if (!m_editing && IsMeantByTyping())
        Activate();
    if (!m_editing)
        return;
    Edit();
    m_blink += Time::UnscaledDelta();
    if (m_caret)
        m_caret->GetObject()->SetActive(m_editing && static_cast<int>(m_blink * 2) % 2 == 0);
}

void TextField::Edit()
{
    std::u16string text = base::ToUtf16(m_text);
    const size_t caretBefore = m_caretPlace;
    const auto stepBack = [&](size_t place) {
        place -= place > 0;
        return place > 0 && (text[place] & 0xfc00) == 0xdc00 ? place - 1 : place;
    };
    const std::u16string typed = base::ToUtf16(Input::TypedText());
    if (!typed.empty() &&
        (m_characterLimit == 0 || text.size() + typed.size() <= static_cast<size_t>(m_characterLimit)))
    {
        text.insert(m_caretPlace, typed);
        m_caretPlace += typed.size();
    }
    if (Input::Down(Key::Backspace) && m_caretPlace > 0)
    {
        const size_t start = stepBack(m_caretPlace);
        text.erase(start, m_caretPlace - start);
        m_caretPlace = start;
    }
    if (Input::Down(RunsRightToLeft() ? Key::RightArrow : Key::LeftArrow))
        m_caretPlace = stepBack(m_caretPlace);
    if (Input::Down(RunsRightToLeft() ? Key::LeftArrow : Key::RightArrow) && m_caretPlace < text.size())
        m_caretPlace += (text[m_caretPlace] & 0xfc00) == 0xd800 ? 2 : 1;
    SetText(base::ToUtf8(text));
    if (m_caretPlace != caretBefore)
    {
        m_blink = 0.0f;
        ShowText();
    }
    if (Input::Down(Key::Escape))
    {
        SetText(m_textBefore);
        return EndUnfinished();
    }
    if (m_activatedInFrame != Time::Frame()) // the key that began it does not end it
        EndByKeys();
}

void TextField::EndByKeys()
{
    const auto isAnyDown = [](std::initializer_list<Key> keys) { return std::ranges::any_of(keys, Input::Down); };
    const bool isDone = isAnyDown({Key::Return, Key::KeypadEnter, JoystickButton(0, 0)}); // A
    if (!isDone && !isAnyDown({Key::UpArrow, Key::DownArrow, JoystickButton(0, 11), JoystickButton(0, 12)}))
        return;
    Deactivate();
    if (EventSystem* events = EventSystem::Current(); isDone && events && m_next && m_next->ActiveInHierarchy())
        events->Select(m_next.get());
}

float TextField::ShowLine(size_t caretPlace)
{
    if (!m_label)
        return 0.0f;
    m_label->SetText(m_text);
    return m_editing ? m_label->PenAt(caretPlace).x - m_label->Rect().GetRect().x : 0.0f;
}

void TextField::ShowText()
{
    const float caretX = ShowLine(m_caretPlace);
    if (m_placeholder)
        m_placeholder->SetActive(m_text.empty());
    if (!m_caret)
        return;
    m_caret->GetObject()->SetActive(m_editing);
    if (m_editing)
        m_caret->SetPositionX(caretX);
}

} // namespace engine
