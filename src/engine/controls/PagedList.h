/*
 * Turns scrolling into page numbers: the neighbour methods and the wheel ask GlideToPage for a
 * page counted from m_page.
 */
#pragma once

#include "engine/controls/ScrollView.h"

namespace engine
{

/// A list that comes to rest on whole pages.
class PagedList final : public ScrollView
{
    ENGINE_TYPE(PagedList, ScrollView)

public:
    int PageCount() const;
    int CurrentPage() const { return m_page; }
    void JumpToPage(int page);
    void GlideToPage(int page);
    void NextPage() { GlideToPage(m_page + 1); }
    void PreviousPage() { GlideToPage(m_page - 1); }

    void DragEnded(const PointerEvent& event) override;
    // The sign of event.scroll counts, not its size: from page 2, -3 lines asks for page 3 and +1
    // for page 1.
    void Scrolled(const PointerEvent& event) override { GlideToPage(m_page + (event.scroll < 0.0f ? 1 : -1)); }

protected:
    void OnLateUpdate() override;

private:
    void SetPage(int page);
    float PositionOf(int page) const;

    BindingList m_onPageChanged;
    float m_glideSeconds = 0.2f;
    int m_page = 0;
    float m_glideSpeed = 0.0f;
    bool m_gliding = false;
};

} // namespace engine
