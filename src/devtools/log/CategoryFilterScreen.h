#pragma once

#include "core/log/DebugCategories.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class Graphic;
class TextField;
class TextLabel;
class Toggle;
} // namespace engine
class CategoryFilterScreen;

/// Whether messages of one category show.
class CategoryToggleUI : public engine::Component
{
    ENGINE_TYPE(CategoryToggleUI, engine::Component)

public:
    using Category = Brenzo::Core::Logging::DebugCategories::Category;

    void Init(CategoryFilterScreen& filter, const Category& category);
    const Category& GetCategory() const { return m_category; }
    void SetIsOn(bool isOn);
    void OnValueChanged(bool isOn);

private:
    engine::Ref<engine::Toggle> m_toggle;
    engine::Ref<engine::TextLabel> m_text;
    engine::Ref<engine::Graphic> m_color;

    engine::Ref<CategoryFilterScreen> m_filter;
    Category m_category;
};

/// The panel of DebugLoggingScreen that chooses categories and a text. What is chosen counts once it is closed.
class CategoryFilterScreen : public engine::Component
{
    ENGINE_TYPE(CategoryFilterScreen, engine::Component)

public:
    engine::Event<> OnScreenClosed;

    /// With all categories.
    void Init();
    /// Shows those whose names contain the text; all without one.
    void InitCategoryToggles(const std::string& searchText = {});

    const std::vector<std::string>& EnabledCategories() const { return m_enabledCategories; }
    int CategoryCount() const { return static_cast<int>(m_categoryToggles.size()); }
    const std::optional<std::string>& MessageFilter() const { return m_messageFilter; }
    /// Transparent for one that is not known.
    engine::Colour GetCategoryColor(std::string_view name) const;

    void SetAllToggles(bool isOn);
    void OnCategoryEnabled(const std::string& name, bool enabled);

    void CloseOnClick() { OnScreenClosed.Raise(); }
    void CategorySearchOnClick();
    void CategoryClearOnClick();
    void MessageFilterOnClick();
    void MessageFilterClearOnClick();

private:
    static constexpr std::string_view DebugCategoriesPath = "DebugCategories";

    engine::Ref<engine::SceneObject> m_toggleTemplate;
    engine::Ref<engine::SceneObject> m_toggleContainer;
    engine::Ref<engine::TextField> m_categorySearchField;
    engine::Ref<engine::TextField> m_messageSearchField;

    engine::Ref<Brenzo::Core::Logging::DebugCategories> m_debugCategories;
    std::vector<engine::Ref<CategoryToggleUI>> m_categoryToggles; // in the asset's order
    std::vector<std::string> m_enabledCategories;
    std::optional<std::string> m_messageFilter;
};
