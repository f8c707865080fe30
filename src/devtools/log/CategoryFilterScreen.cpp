/*
 * Keeps which log categories are enabled and which text messages are filtered by. Init loads the
 * categories and makes a toggle for each from a template; a toggle that changes reports to
 * OnCategoryEnabled, which updates the list of enabled names. The category search only shows and
 * hides toggles. Init must run before GetCategoryColor, which reads the loaded categories.
 */
#include "devtools/log/CategoryFilterScreen.h"

#include "engine/assets/Assets.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/TextField.h"
#include "engine/controls/TextLabel.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "utils/values/Texts.h"

#include <algorithm>

using Brenzo::Core::Logging::DebugCategories;

// CategoryToggleUI

void CategoryToggleUI::Describe(engine::TypeBuilder<CategoryToggleUI>& type)
{
    type.Field("m_toggle", &CategoryToggleUI::m_toggle)
        .Field("m_text", &CategoryToggleUI::m_text)
        .Field("m_color", &CategoryToggleUI::m_color)
        .Method("OnValueChanged", &CategoryToggleUI::OnValueChanged);
}

// Must come before the first value change, because OnValueChanged reports through m_filter.
void CategoryToggleUI::Init(CategoryFilterScreen& filter, const Category& category)
{
    m_filter = &filter;
    m_category = category;
    m_text->SetText(category.name);
    m_color->SetColour(category.color);
}

void CategoryToggleUI::SetIsOn(bool isOn)
{
    m_toggle->SetIsOn(isOn);
}

void CategoryToggleUI::OnValueChanged(bool isOn)
{
    m_filter->OnCategoryEnabled(m_category.name, isOn);
}

// CategoryFilterScreen

void CategoryFilterScreen::Describe(engine::TypeBuilder<CategoryFilterScreen>& type)
{
    using Self = CategoryFilterScreen;
    type.Field("m_toggleTemplate", &Self::m_toggleTemplate)
        .Field("m_toggleContainer", &Self::m_toggleContainer)
        .Field("m_categorySearchField", &Self::m_categorySearchField)
        .Field("m_messageSearchField", &Self::m_messageSearchField)
        .Method("SetAllToggles", &Self::SetAllToggles)
        .Method("CloseOnClick", &Self::CloseOnClick)
        .Method("CategorySearchOnClick", &Self::CategorySearchOnClick)
        .Method("CategoryClearOnClick", &Self::CategoryClearOnClick)
        .Method("MessageFilterOnClick", &Self::MessageFilterOnClick)
        .Method("MessageFilterClearOnClick", &Self::MessageFilterClearOnClick);
}

void CategoryFilterScreen::Init()
{
    m_debugCategories = engine::Resources::Load<DebugCategories>(DebugCategoriesPath);
    for (const DebugCategories::Category& category : m_debugCategories->categories)
    {
        engine::SceneObject* toggle = engine::Instantiate(*m_toggleTemplate, m_toggleContainer.get());
        // The template must carry a CategoryToggleUI, as the component is used at once.
        m_categoryToggles.push_back(toggle->GetComponent<CategoryToggleUI>());
        m_categoryToggles.back()->Init(*this, category);
    }
    InitCategoryToggles();
    // Comes last, when each toggle has the screen and the category it needs to report a change.
    SetAllToggles(true);
}

void CategoryFilterScreen::InitCategoryToggles(const std::string& searchText)
{
    // Hides the object only: the toggle's state and the enabled names stay, so a category out of
    // sight keeps its setting.
    for (const auto& toggle : m_categoryToggles)
        toggle->GetObject()->SetActive(Utils::StringContainsIgnoreCase(toggle->GetCategory().name, searchText));
}

engine::Colour CategoryFilterScreen::GetCategoryColor(std::string_view name) const
{
    const auto& categories = m_debugCategories->categories;
    const auto found = std::ranges::find(categories, name, &DebugCategories::Category::name);
    // An unknown name gives a colour of four zeros instead of an error. Names must match exactly
    // here, while the search ignores case.
    return found != categories.end() ? found->color : engine::Colour(0, 0, 0, 0);
}

void CategoryFilterScreen::SetAllToggles(bool isOn)
{
    // Includes the toggles that a search has hidden.
    for (const auto& toggle : m_categoryToggles)
        toggle->SetIsOn(isOn);
}

void CategoryFilterScreen::OnCategoryEnabled(const std::string& name, bool enabled)
{
    // Erased first, so a name is held at most once even if the same state is reported twice.
    // Enabling A in [A, B] gives [B, A].
    std::erase(m_enabledCategories, name);
    if (enabled)
        m_enabledCategories.push_back(name);
}

void CategoryFilterScreen::CategorySearchOnClick()
{
    InitCategoryToggles(m_categorySearchField->GetText());
}

void CategoryFilterScreen::CategoryClearOnClick()
{
    // Emptied too, so the field does not show a search that no longer applies.
    m_categorySearchField->SetText("");
    InitCategoryToggles();
}

void CategoryFilterScreen::MessageFilterOnClick()
{
    m_messageFilter = m_messageSearchField->GetText();
}

void CategoryFilterScreen::MessageFilterClearOnClick()
{
    // No filter is held from here until the next MessageFilterOnClick.
    m_messageFilter.reset();
    m_messageSearchField->SetText("");
}
