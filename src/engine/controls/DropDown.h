#pragma once

#include "engine/controls/Selectable.h"
#include "engine/controls/TextLabel.h"

#include <string>
#include <vector>

namespace engine
{

/// One of several choices, opened as a list.
class DropDown : public Selectable, public PointerClickHandler, public SubmitHandler
{
    ENGINE_TYPE(DropDown, Selectable)

public:
    void SetOptions(std::vector<std::string> options);
    /// The list with one row, which is copied for each option; an inactive child.
    void SetList(SceneObject* original) { m_listOriginal = original; }
    int Value() const { return m_value; }
    /// Listeners hear only of a different value.
    void SetValue(int value);
    void SetValueSilently(int value);
    BindingList& OnValueChanged() { return m_onValueChanged; }
    bool IsOpen() const { return bool(m_list); }
    void Open();
    void Close();

    void PointerClicked(const PointerEvent& event) override;
    void Submitted() override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;

private:
    void Choose(int value);

    std::vector<std::string> m_options;
    int m_value = 0;
    Ref<TextLabel> m_label;
    Ref<SceneObject> m_listOriginal;
    BindingList m_onValueChanged;
    Ref<SceneObject> m_list;
};

} // namespace engine
