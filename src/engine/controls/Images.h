#pragma once

#include "engine/controls/Graphic.h"
#include "engine/controls/Layout.h"
#include "engine/controls/Sprite.h"

namespace engine
{

/// Shows a sprite, or a plain colour without one.
class SpriteImage : public Graphic, public LayoutSource
{
    ENGINE_TYPE(SpriteImage, Graphic)

public:
    enum class Kind
    {
        Simple,
        Sliced, // corners keep their size, edges and middle stretch
        Filled, // only a share of it shows
    };
    ENUM_NAMES_IN_CLASS(Kind, Simple, Sliced, Filled)

    enum class FillFrom
    {
        Left,
        Right,
        Bottom,
        Top,
        Clock, // round the middle, clockwise from the top
    };
    ENUM_NAMES_IN_CLASS(FillFrom, Left, Right, Bottom, Top, Clock)

    const Sprite* GetSprite() const { return m_sprite.get(); }
    void SetSprite(const Sprite* sprite);
    float FillAmount() const { return m_fillAmount; }
    void SetFillAmount(float amount); // held within 0 and 1
    void SetKind(Kind kind);

    LayoutSize GetLayoutSize(Axis axis) const override;

protected:
    void Build(ControlMesh& mesh) override;

private:
    void BuildSliced(ControlMesh::Part& part) const;
    void BuildClock(ControlMesh::Part& part) const;
    engine::Rect Place() const;

    Ref<const Sprite> m_sprite;
    Kind m_kind = Kind::Simple;
    float m_border = 0.0f; // units of the control, for sliced ones
    FillFrom m_fillFrom = FillFrom::Left;
    float m_fillAmount = 1.0f;
    bool m_keepAspect = false;
};

/// Shows any texture, or a part of it: pictures from cameras, for one.
class TextureImage : public Graphic
{
    ENGINE_TYPE(TextureImage, Graphic)

public:
    void SetTexture(const Texture* texture);

protected:
    void Build(ControlMesh& mesh) override;

private:
    Ref<const Texture> m_texture;
    engine::Rect m_textureArea{0, 0, 1, 1};
};

} // namespace engine
