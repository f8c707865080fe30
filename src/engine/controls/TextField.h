#pragma once

#include "engine/controls/Selectable.h"
#include "engine/controls/TextLabel.h"

#include <string>

namespace engine
{

/// A line that the player writes.
class TextField : public Selectable, public PointerClickHandler, public SubmitHandler
{
    ENGINE_TYPE(TextField, Selectable)

public:
    const std::string& GetText() const { return m_text; }
    void SetText(const std::string& text);
    void SetTextSilently(const std::string& text);
    int CharacterLimit() const { return m_characterLimit; } // UTF-16 code units; 0: none
    void SetCharacterLimit(int limit) { m_characterLimit = limit; }
    bool IsEditing() const { return m_editing; }
    void Activate();
    void Deactivate();
    /// Who backs out, or loses the field, has not finished: nobody hears of it.
    void EndUnfinished();

    void PointerClicked(const PointerEvent& event) override;
    void Submitted() override;
    void Deselected() override;
    bool KeepsKeys() const override { return m_editing; }

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;
    /// Shows the text, and tells how far from its label's left edge the caret stands.
    virtual float ShowLine(size_t caretPlace);
    virtual bool RunsRightToLeft() const { return false; }

private:
    /// Whoever types or deletes means the line at which they are, or else the only one within reach.
    bool IsMeantByTyping() const;
    void Edit();
    void EndByKeys();
    void ShowText();

    std::string m_text;
    int m_characterLimit = 0;
    Ref<TextLabel> m_label;
    Ref<SceneObject> m_placeholder; // shown while there is no text
    Ref<RectTransform> m_caret;
    Ref<SceneObject> m_next; // where Return leads whoever has written the line, once it shows
    BindingList m_onValueChanged;
    BindingList m_onEndEdit;

    bool m_editing = false;
    std::string m_textBefore;
    size_t m_caretPlace = 0; // code units before it
    float m_blink = 0.0f;
    int m_activatedInFrame = -1;
};

} // namespace engine
