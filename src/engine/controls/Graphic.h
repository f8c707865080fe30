#pragma once

#include "engine/animation/AnimatedComponent.h"
#include "engine/controls/Mask.h"
#include "engine/controls/RectTransform.h"
#include "engine/maths/Colour.h"
#include "engine/picture/CanvasPicture.h"

#include <array>
#include <vector>

namespace engine
{

class Canvas;
class Material;
class Texture;

/// Triangles of one control, in its own space, by what they are painted with.
class ControlMesh
{
public:
    struct Part
    {
        CanvasPaint paint;
        std::vector<CanvasVertex> corners;
        std::vector<uint16_t> indices;

        /// Corners from the bottom left, clockwise.
        void AddQuad(const Rect& place, const Rect& texture, uint32_t colour);
        void AddQuad(const std::array<CanvasVertex, 4>& quad);
    };

    Part& Add(const Texture* texture); // none: plain colour
    Part& Add(const CanvasPaint& paint);
    std::vector<Part>& Parts() { return m_parts; }
    void Clear() { m_parts.clear(); }

private:
    std::vector<Part> m_parts;
};

/// A sibling component that changes a control's triangles before they are drawn, in component order.
class MeshModifier
{
public:
    virtual ~MeshModifier() = default;
    virtual void ModifyMesh(ControlMesh& mesh) = 0;
};

/// A sibling component that exchanges what a control is painted with, in component order.
class MaterialModifier
{
public:
    virtual ~MaterialModifier() = default;
    virtual const Material* ModifyMaterial(const Material* material) = 0;
};

/// Whatever shows on a canvas. It is built anew when it says that something changed, once per frame, after the layout.
class Graphic : public Component, public RectListener, public AnimatedComponent
{
    ENGINE_TYPE(Graphic, Component)

public:
    const Colour& GetColour() const { return m_colour; }
    void SetColour(const Colour& colour);
    void SetAlpha(float alpha) { SetColour({m_colour.r, m_colour.g, m_colour.b, alpha}); }
    /// Changes the opacity over time, also while the game stands still.
    void FadeAlpha(float alpha, float seconds);

    const Material* GetMaterial() const { return m_material.get(); }

    /// Whether it stops touches.
    bool TouchTarget() const { return m_touchTarget; }
    /// Whether this point of its own space counts as touched, once inside the rectangle.
    virtual bool IsTouchedAt([[maybe_unused]] Vector2 localPoint) const { return true; }

    RectTransform& Rect() const;
    engine::Canvas* GetCanvas() const;

    // The marks. Each is cheap, and may be set as often as one likes.
    void MarkLayout();
    void MarkGeometry();
    void MarkMaterial() { MarkGeometry(); }
    void MarkAll();
    /// Whether the engine is putting the interface together right now.
    static bool InRebuild();

    void RectResized() override { MarkGeometry(); }
    void OnFieldsAnimated() override { MarkGeometry(); }

    /// Puts the triangles into the canvas's picture, building them first when something changed.
    void Draw(CanvasPicture& picture, const Matrix4& worldToCanvas, const Mask::Reach& mask);
    /// Whether it stands elsewhere than when it was last drawn.
    bool Moved() const { return Transform().Version() != m_drawnVersion; }

protected:
    void OnEnable() override;
    void OnDisable() override;
    /// Fills the empty mesh.
    virtual void Build([[maybe_unused]] ControlMesh& mesh) {}
    /// Sizes that the layout asks for may differ now.
    virtual void LayoutChanged() {}

    uint32_t VertexColour() const;

private:
    friend class ControlsModule;

    void Rebuild();
    void ModifyBy(Component& sibling);

    Colour m_colour = Colour::White();
    Ref<const Material> m_material;
    bool m_touchTarget = true;

    ControlMesh m_mesh;
    bool m_changed = true;
    uint32_t m_drawnVersion = 0;
    float m_fadeAlpha = 1.0f; // multiplies the colour's own
};

} // namespace engine
