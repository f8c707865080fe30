#pragma once

#include "engine/controls/Images.h"
#include "engine/controls/Pointer.h"
#include "engine/events/Event.h"

#include <vector>

namespace engine
{
class Button;
class ScrollView;
} // namespace engine
class SideStoriesItemUI;

/// Lets the view beside it, which has one story a page, come to rest on whole pages, and shows the one in the middle
/// larger than its neighbours. Each story brings a picture and a sign that lie elsewhere and fade with it.
class SideStoriesScrollSnap : public engine::Component,
                              public engine::BeginDragHandler,
                              public engine::DragHandler,
                              public engine::EndDragHandler
{
    ENGINE_TYPE(SideStoriesScrollSnap, engine::Component)

public:
    enum class ScrollDirection : int32_t
    {
        Horizontal,
        Vertical,
    };
    ENUM_NAMES_IN_CLASS(ScrollDirection, Horizontal, Vertical)
    using Panels = std::vector<engine::Ref<SideStoriesItemUI>>;

    /// The panels, in the order of their pages.
    void RefreshChildren(const Panels& panels);
    bool PagesInitialized() const { return m_numPages > 0; }
    /// The one in the middle; −1 before there are pages.
    int CurrentPage() const { return m_currentViewPage; }
    float ItemSize() const { return m_itemSize; }

    // A page that does not exist changes nothing.

    void ChangePage(int page);
    void ChangePageInstantly(int page);
    void NextScreen();
    void PreviousScreen();
    /// A whole view further, from where the last drag began.
    void NextScreenCommand();
    void PrevScreenCommand();
    void ResetPage();

    void DragBegan(const engine::PointerEvent& event) override;
    void Dragged(const engine::PointerEvent& event) override;
    void DragEnded(const engine::PointerEvent& event) override;

    engine::Event<int> onPageChange;
    engine::Event<SideStoriesItemUI&> OnCurrentSideStoryChange; // another is in the middle
    engine::Event<> OnPagesInitialized;                         // and whenever there are more or fewer

protected:
    void OnCreate() override;
    void OnUpdate() override { UpdatePanelEffects(); }
    void OnLateUpdate() override;

private:
    bool IsHorizontal() const { return m_scrollDirection == ScrollDirection::Horizontal; }
    engine::Axis PagingAxis() const { return IsHorizontal() ? engine::Axis::Horizontal : engine::Axis::Vertical; }
    engine::RectTransform& Content() const;
    float ContentPosition() const;
    std::vector<engine::SceneObject*> ActiveItems() const;
    SideStoriesItemUI* PanelOf(int page) const;

    void UpdateListItemsSize();
    void UpdateListItemPositions();
    void UpdateCurrentPage();
    void UpdatePanelEffects() const;
    void SetShare(float share);
    void GlideTo(int page);
    void Glide();
    void SettleOnPage();
    void PageChanged(int page);

    ScrollDirection m_scrollDirection = ScrollDirection::Horizontal;
    engine::Ref<engine::ScrollView> m_scrollRect;
    engine::Ref<engine::Button> m_nextButton; // optional
    engine::Ref<engine::Button> m_prevButton;
    int m_itemsVisibleAtOnce = 1;
    bool m_autoLayoutItems = true; // items get the length of a page
    bool m_linkScrolrectScrollSensitivity = false;
    bool m_useFastSwipe = true;
    int m_fastSwipeThreshold = 100; // units, at least
    int m_fastSwipeTarget = 10;     // frames, at most
    float m_preferredWidth = 600.0f;
    // In the middle, and from the distance on, which is in pages
    float m_scaleStart = 1.0f;
    float m_scaleEnd = 1.0f;
    float m_alphaStart = 1.0f;
    float m_alphaEnd = 1.0f;
    float m_backingAlphaStart = 1.0f;
    float m_backingAlphaEnd = 1.0f;
    float m_scaleDistance = 1.0f;
    std::vector<engine::Ref<engine::SpriteImage>> m_storybackings; // at least one for each page, like the next
    std::vector<engine::Ref<engine::SpriteImage>> m_storylogos;

    Panels m_storyItems;
    int m_numPages = 0;
    int m_startingPage = 0;                   // also the last that was told
    std::vector<float> m_pageAnchorPositions; // of the content, along the axis
    float m_listContainerMinPosition = 0.0f;
    float m_listContainerMaxPosition = 0.0f;
    engine::Vector2 m_listContainerCachedSize;
    float m_itemSize = 0.0f; // of a page
    int m_itemsCount = 0;
    int m_currentViewPage = -1;

    float m_lerpTarget = 0.0f;
    bool m_lerp = false;
    float m_lastPosition = 0.0f;
    engine::Vector2 m_positionOnDragStart;
    int m_pageOnDragStart = 0;
    bool m_isDragged = false;
    int m_fastSwipeCounter = 0; // frames
};
