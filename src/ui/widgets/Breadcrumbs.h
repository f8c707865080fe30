#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"

#include <vector>

namespace engine
{
class TextLabel;
}

/// A stack of pages inside one scene. A page is an object with a BreadcrumbPage, and is opened by switching it on.
class BreadcrumbManager : public engine::Component
{
    ENGINE_TYPE(BreadcrumbManager, engine::Component)

public:
    /// The first that was made.
    static BreadcrumbManager* Instance() { return m_instance.get(); }

    engine::Event<engine::SceneObject&> OnPageAdded;
    engine::Event<engine::SceneObject&> OnPageRemoved;

    engine::SceneObject* CurrentPage() const { return m_breadcrumbs.empty() ? nullptr : m_breadcrumbs.back().get(); }
    void AddBreadcrumb(engine::SceneObject& page);
    /// Only the page on top can go.
    void RemoveBreadcrumb(engine::SceneObject& page);
    /// The first page stays.
    void GoBack();
    void GoToScreen(engine::SceneObject* page) { page->SetActive(true); }
    /// Back to a page of the stack.
    void SelectBreadcrumb(engine::SceneObject& page);

protected:
    void OnCreate() override;

private:
    std::vector<engine::Ref<engine::SceneObject>> m_objectsToStartOn;
    std::vector<engine::Ref<engine::SceneObject>> m_objectsToStartOff;
    static inline engine::Ref<BreadcrumbManager> m_instance;
    std::vector<engine::Ref<engine::SceneObject>> m_breadcrumbs; // the top last
};

class BreadcrumbPage : public engine::Component
{
    ENGINE_TYPE(BreadcrumbPage, engine::Component)

public:
    void OnClose();

protected:
    void OnEnable() override;
};

/// One crumb: named like its page, to which it leads back.
class BreadcrumbUIPage : public engine::Component
{
    ENGINE_TYPE(BreadcrumbUIPage, engine::Component)

public:
    void Initialise(engine::SceneObject& page);
    void EnableArrow(bool enable) { m_arrow->SetActive(enable); }
    void OnClick() { BreadcrumbManager::Instance()->SelectBreadcrumb(*m_currentPage); }

private:
    engine::Ref<engine::TextLabel> m_name;
    engine::Ref<engine::SceneObject> m_arrow; // towards the next crumb
    engine::Ref<engine::SceneObject> m_currentPage;
};

/// The stack as a row of crumbs, from the page that is on top when it starts.
class BreadcrumbUI : public engine::Component
{
    ENGINE_TYPE(BreadcrumbUI, engine::Component)

protected:
    void OnStart() override;

private:
    void AddPage(engine::SceneObject& page);
    void RemovePage(engine::SceneObject& page);

    engine::Ref<BreadcrumbUIPage> m_template;
    std::vector<engine::Ref<BreadcrumbUIPage>> m_pages;
};
