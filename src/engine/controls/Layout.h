#pragma once

#include "base/Enum.h"
#include "engine/controls/RectTransform.h"

#include <vector>

namespace engine
{

/// How long a control wants to be along one axis.
struct LayoutSize
{
    float min = 0.0f;
    float preferred = 0.0f;
    float flexible = 0.0f; // its share of what is left over
};

/// A component that knows how large its control should be. A negative value says nothing. Where several do, the highest
/// priority counts, and among equals the largest value.
class LayoutSource
{
public:
    virtual ~LayoutSource() = default;
    /// Called for children before their parents, width before height.
    virtual void MeasureLayout([[maybe_unused]] Axis axis) {}
    virtual LayoutSize GetLayoutSize(Axis axis) const = 0;
    virtual int LayoutPriority() const { return 0; }
    /// From the lower edge up to what a text's letters stand on; 0 for all that is no text.
    virtual float Baseline() const { return 0.0f; }
};

/// A component that places its control or its children.
class LayoutController
{
public:
    virtual ~LayoutController() = default;
    /// Called for parents before their children, width before height.
    virtual void ApplyLayout(Axis axis) = 0;
};

/// What must be laid out anew. It happens once per frame, only for what is listed, or at once on request.
class LayoutQueue
{
public:
    /// The control's wishes changed: the outermost group that depends on them is laid out.
    static void Add(SceneObject& object);
    static void LayoutNow(RectTransform& root);
    static void Run();
    static void Clear();

    static LayoutSize SizeOf(const SceneObject& object, Axis axis);
};

/// Wishes for a control's size, over those of what it shows.
class LayoutElement : public Component, public LayoutSource, public AnimatedComponent
{
    ENGINE_TYPE(LayoutElement, Component)

public:
    LayoutSize GetLayoutSize(Axis axis) const override;
    int LayoutPriority() const override { return m_priority; }
    bool IgnoresLayout() const { return m_ignoreLayout; }

    float PreferredWidth() const { return m_preferredWidth; }
    void SetPreferredWidth(float width);
    void SetMinSize(Vector2 size);
    void SetFlexibleSize(Vector2 shares);

    void OnFieldsAnimated() override { LayoutQueue::Add(*GetObject()); }

protected:
    void OnEnable() override { LayoutQueue::Add(*GetObject()); }
    void OnDisable() override { LayoutQueue::Add(*GetObject()); }

private:
    bool m_ignoreLayout = false;
    int m_priority = 1;
    float m_minWidth = -1.0f;
    float m_minHeight = -1.0f;
    float m_preferredWidth = -1.0f;
    float m_preferredHeight = -1.0f;
    float m_flexibleWidth = -1.0f;
    float m_flexibleHeight = -1.0f;
};

/// Where things stand in what is larger, from the upper left to the lower right.
enum class TextAnchor
{
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight,
};
ENUM_NAMES(TextAnchor, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft,
           LowerCenter, LowerRight)

/// Shares from the left and from the top.
constexpr Vector2 ShareOf(TextAnchor anchor)
{
    return {static_cast<float>(static_cast<int>(anchor) % 3) / 2.0f,
            static_cast<float>(static_cast<int>(anchor) / 3) / 2.0f};
}

/// Places all children that take part.
class LayoutGroup : public Component,
                    public LayoutSource,
                    public LayoutController,
                    public RectListener,
                    public AnimatedComponent
{
    ENGINE_TYPE(LayoutGroup, Component)

public:
    LayoutSize GetLayoutSize(Axis axis) const override { return m_sizes[static_cast<size_t>(axis)]; }
    void RectResized() override { MarkChanged(); }
    void OnFieldsAnimated() override { MarkChanged(); }

    struct Padding
    {
        ENGINE_RECORD(Padding)
        float left = 0.0f;
        float right = 0.0f;
        float top = 0.0f;
        float bottom = 0.0f;
    };
    const Padding& GetPadding() const { return m_padding; }
    void SetPadding(const Padding& padding);
    TextAnchor Alignment() const { return m_alignment; }
    void SetAlignment(TextAnchor alignment);

protected:
    void OnEnable() override { MarkChanged(); }
    void OnDisable() override { MarkChanged(); }
    void MarkChanged() { LayoutQueue::Add(*GetObject()); }

    /// Active children, without those that ignore the layout or are about to go.
    std::vector<RectTransform*> Participants() const;
    float PaddingAlong(Axis axis) const;
    void SetLayoutSize(Axis axis, const LayoutSize& size) { m_sizes[static_cast<size_t>(axis)] = size; }
    /// From the left or the top of this control's rectangle.
    void PlaceChild(RectTransform& child, Axis axis, float position, float size) const;
    float FirstPosition(Axis axis, float contentLength) const;

private:
    Padding m_padding;
    TextAnchor m_alignment = TextAnchor::UpperLeft;
    LayoutSize m_sizes[2];
};

/// Children in a row or in a column. In a row with a lower alignment, texts of all sizes stand on one line.
class LineLayout final : public LayoutGroup
{
    ENGINE_TYPE(LineLayout, LayoutGroup)

public:
    void SetSpacing(float spacing);
    void MeasureLayout(Axis axis) override;
    void ApplyLayout(Axis axis) override;

private:
    bool m_vertical = false;
    float m_columnFrom = 0.0f; // a row of at least this height becomes a column; 0: never
    float m_spacing = 0.0f;
    bool m_controlWidth = true; // children get the size they wish for; else they keep theirs
    bool m_controlHeight = true;
    bool m_expandWidth = false; // what is left over is shared out even where nobody asks
    bool m_expandHeight = false;
    bool m_reverse = false;

    bool IsColumn() const;
    LayoutSize SizeOf(const RectTransform& child, Axis axis) const;
    void ApplyAlong(Axis axis);
    void ApplyAcross(Axis axis);
};

/// Children of one size in rows.
class GridLayout final : public LayoutGroup
{
    ENGINE_TYPE(GridLayout, LayoutGroup)

public:
    void MeasureLayout(Axis axis) override;
    void ApplyLayout(Axis axis) override;

private:
    int Columns(float width) const;

    Vector2 m_cellSize{100, 100};
    Vector2 m_spacing;
    int m_columns = 0; // 0: as many as fit
};

/// Makes a control as large as its content asks.
class SizeFitter final : public Component, public LayoutController, public RectListener
{
    ENGINE_TYPE(SizeFitter, Component)

public:
    void ApplyLayout(Axis axis) override;
    void RectResized() override { LayoutQueue::Add(*GetObject()); }

protected:
    void OnEnable() override { LayoutQueue::Add(*GetObject()); }

private:
    enum class Fit
    {
        None,
        Min,
        Preferred,
    };
    ENUM_NAMES_IN_CLASS(Fit, None, Min, Preferred)
    Fit m_width = Fit::None;
    Fit m_height = Fit::Preferred;
};

/// Keeps a control's proportions.
class AspectFitter final : public Component, public LayoutController, public RectListener
{
    ENGINE_TYPE(AspectFitter, Component)

public:
    void SetAspect(float widthByHeight);
    void ApplyLayout(Axis axis) override;
    void RectResized() override { LayoutQueue::Add(*GetObject()); }

protected:
    void OnEnable() override { LayoutQueue::Add(*GetObject()); }

private:
    enum class Mode
    {
        WidthFromHeight,
        HeightFromWidth,
        FitInParent,
        CoverParent,
    };
    ENUM_NAMES_IN_CLASS(Mode, WidthFromHeight, HeightFromWidth, FitInParent, CoverParent)
    Mode m_mode = Mode::FitInParent;
    float m_aspect = 1.0f; // width by height
};

} // namespace engine
