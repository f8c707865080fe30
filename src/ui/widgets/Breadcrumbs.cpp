/*
 * Keeps a stack of pages and shows it as a row of crumbs. A page that is switched on adds itself
 * through BreadcrumbPage, and the manager's events tell BreadcrumbUI to add or drop a crumb. Pages
 * leave only from the top, which is why the bar can drop its last crumb without asking which page
 * went. A click on a crumb ends in SelectBreadcrumb, which unwinds the stack down to that page.
 */
#include "ui/widgets/Breadcrumbs.h"

#include "engine/controls/TextLabel.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "utils/collections/ListUtils.h"

using engine::SceneObject;

void BreadcrumbManager::Describe(engine::TypeBuilder<BreadcrumbManager>& type)
{
    type.Field("m_objectsToStartOn", &BreadcrumbManager::m_objectsToStartOn)
        .Field("m_objectsToStartOff", &BreadcrumbManager::m_objectsToStartOff)
        .Method("GoBack", &BreadcrumbManager::GoBack)
        .Method("GoToScreen", &BreadcrumbManager::GoToScreen);
}

void BreadcrumbManager::OnCreate()
{
    // Set before the start objects are switched on, because a page among them looks the manager up
    // when it is enabled. A later manager does not replace one that is set.
    if (!m_instance)
        m_instance = this;
    // Off comes before on, so an object in both lists ends up on.
    ListUtils::SetActive(m_objectsToStartOff, false);
    ListUtils::SetActive(m_objectsToStartOn, true);
}

void BreadcrumbManager::AddBreadcrumb(SceneObject& page)
{
    // A page that is switched on again while on top, as both ways back do, must not enter the
    // stack twice.
    if (CurrentPage() == &page)
        return;
    m_breadcrumbs.emplace_back(&page);
    OnPageAdded.Raise(page);
}

void BreadcrumbManager::RemoveBreadcrumb(SceneObject& page)
{
    if (CurrentPage() != &page)
    {
        engine::Log::Error("Tried to remove breadcrumb not at top of stack");
        return;
    }
    // The pop has to come before the next page is switched on: that page then finds itself on top,
    // and AddBreadcrumb ignores it.
    page.SetActive(false);
    m_breadcrumbs.pop_back();
    if (SceneObject* top = CurrentPage())
        top->SetActive(true);
    OnPageRemoved.Raise(page);
}

void BreadcrumbManager::GoBack()
{
    if (m_breadcrumbs.size() > 1)
        RemoveBreadcrumb(*m_breadcrumbs.back());
}

void BreadcrumbManager::SelectBreadcrumb(SceneObject& page)
{
    // With A, B, C on the stack and A selected, C and then B go. Listeners hear of each before its
    // pop, so CurrentPage() is still the leaving page. A page that is not on the stack empties it.
    for (SceneObject* top = CurrentPage(); top && top != &page; top = CurrentPage())
    {
        top->SetActive(false);
        OnPageRemoved.Raise(*top);
        m_breadcrumbs.pop_back();
    }
    page.SetActive(true);
}

void BreadcrumbPage::Describe(engine::TypeBuilder<BreadcrumbPage>& type)
{
    type.Method("OnClose", &BreadcrumbPage::OnClose);
}

void BreadcrumbPage::OnEnable()
{
    if (BreadcrumbManager* manager = BreadcrumbManager::Instance())
        manager->AddBreadcrumb(*GetObject());
}

void BreadcrumbPage::OnClose()
{
    if (BreadcrumbManager* manager = BreadcrumbManager::Instance())
        manager->RemoveBreadcrumb(*GetObject());
}

void BreadcrumbUIPage::Describe(engine::TypeBuilder<BreadcrumbUIPage>& type)
{
    type.Field("m_name", &BreadcrumbUIPage::m_name)
        .Field("m_arrow", &BreadcrumbUIPage::m_arrow)
        .Method("OnClick", &BreadcrumbUIPage::OnClick);
}

void BreadcrumbUIPage::Initialise(SceneObject& page)
{
    m_currentPage = &page;
    m_name->SetText(page.Name());
}

void BreadcrumbUI::Describe(engine::TypeBuilder<BreadcrumbUI>& type)
{
    type.Field("m_template", &BreadcrumbUI::m_template);
}

void BreadcrumbUI::OnStart()
{
    // The template only serves to be copied; AddPage switches each copy on.
    m_template->GetObject()->SetActive(false);
    const engine::Ref<BreadcrumbManager> manager = BreadcrumbManager::Instance();
    manager->OnPageAdded.Add(this, &BreadcrumbUI::AddPage);
    manager->OnPageRemoved.Add(this, &BreadcrumbUI::RemovePage);
    // Pages below the top get no crumb, so the bar can run out of crumbs before the stack is
    // empty.
    if (SceneObject* page = manager->CurrentPage())
        AddPage(*page);
}

void BreadcrumbUI::AddPage(SceneObject& page)
{
    BreadcrumbUIPage* crumb = engine::Instantiate(*m_template, GetObject());
    crumb->Initialise(page);
    // The newest crumb has nothing after it, so the arrow goes to the one before.
    crumb->EnableArrow(false);
    crumb->GetObject()->SetActive(true);
    if (!m_pages.empty())
        m_pages.back()->EnableArrow(true);
    m_pages.emplace_back(crumb);
}

void BreadcrumbUI::RemovePage(SceneObject&)
{
    if (m_pages.empty()) // a page from before the bar started
        return;
    engine::Destroy(m_pages.back()->GetObject());
    m_pages.pop_back();
    if (!m_pages.empty())
        m_pages.back()->EnableArrow(false);
}
