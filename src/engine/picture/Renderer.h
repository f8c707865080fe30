#pragma once

#include "engine/animation/AnimatedComponent.h"
#include "engine/objects/Component.h"
#include "engine/picture/Material.h"
#include "engine/picture/drawing/RenderWorld.h"
#include "engine/picture/drawing/Sprites.h"

#include <memory>
#include <vector>

namespace engine
{

/// What makes an object visible. Each kind says what mesh it draws; materials, shadows and exceptions are the same for
/// all.
class Renderer : public Component, public AnimatedComponent
{
    ENGINE_TYPE(Renderer, Component)

public:
    ~Renderer() override;

    /// One for each part of the mesh; the last serves all further parts. Materials beyond the parts lie on the last
    /// part one over the other, as burns do on skin. None: plain, lit.
    const std::vector<Ref<Material>>& SharedMaterials() const { return m_materials; }
    void SetSharedMaterials(std::vector<Ref<Material>> materials);
    Material* SharedMaterial() const { return m_materials.empty() ? nullptr : m_materials[0].get(); }
    void SetSharedMaterial(Material* material) { SetSharedMaterials({material}); }
    /// This renderer's own copy, made on first use and named "<name> (Instance)".
    Material& OwnMaterial(size_t part = 0);

    /// The mesh that others may show too; none for what is shown without one.
    virtual Mesh* SharedMesh() const { return nullptr; }

    /// Values that win over the materials', for this renderer only.
    const ShaderValues& Values() const { return m_values; }
    void SetValues(ShaderValues values) { m_values = std::move(values); }
    // Clips drive these values, and leave the materials to the others that share them.
    int FindMaterialValue(std::string_view name) override;
    float GetMaterialValue(int value) const override;
    void SetMaterialValue(int value, float number) override;

    bool CastsShadow() const { return m_castsShadow; }
    /// Whether its leaves give way before the eyes of somebody who walks through them. The trunk stays.
    void SetGivesWay(bool givesWay) { m_givesWay = givesWay; }

    /// The box around it in the world.
    virtual Bounds WorldBounds() = 0;
    /// Whether a camera saw it in the last frame.
    virtual bool IsVisible() const;

    /// What a group of levels of detail wants of one of its forms.
    struct Form
    {
        bool inPicture = true;
        bool inShadows = true;
        int32_t thing = 0;    // the same for all forms of one thing
        float opacity = 1.0f; // below 1 while it gives way to another form, which it lies over
    };
    void SetForm(const Form& form) { m_form = form; }
    /// Whether it changes its shape or place all the time.
    virtual bool ChangesShape() const { return false; }

    /// All that are switched on.
    static const std::vector<Renderer*>& All();
    /// Adds all that it shows, as of now.
    virtual void AddTo(RenderWorld& world);
    /// The mesh that it shows where it stands, as of now; none when there is none to see.
    const RenderItem* CurrentItem();

protected:
    Renderer() = default;

    /// Sets the item's mesh, placement, bounds and bones.
    virtual void UpdateMesh([[maybe_unused]] RenderItem& item) {}
    /// Sets the sprites, their bounds and how they look.
    virtual void UpdateSprites([[maybe_unused]] RenderSprites& sprites) {}
    /// Whether its group of levels of detail wants it in the picture.
    bool InPicture() const { return m_form.inPicture; }
    /// Puts the mesh where the object stands. Only what moved is computed anew.
    void PlaceMesh(RenderItem& item, const Mesh* mesh);

    void OnEnable() override;
    void OnDisable() override;

private:
    /// What a clip drives: a number, or one component of a vector or colour.
    struct DrivenValue
    {
        ShaderValueId id;
        int component; // negative: it is a number
        bool operator==(const DrivenValue&) const = default;
    };
    const ShaderValues::Value* FindInMaterials(ShaderValueId id) const;
    const RenderSprites* CurrentSprites();

    std::vector<Ref<Material>> m_materials;
    std::vector<std::unique_ptr<Material>> m_ownMaterials; // those of the above that are nobody else's
    ShaderValues m_values;
    std::vector<DrivenValue> m_drivenValues;
    bool m_castsShadow = true;
    bool m_givesWay = false;

    Form m_form;
    size_t m_index = 0; // among all
    RenderItem m_item;
    RenderSprites m_sprites;
    uint32_t m_placedVersion = 0; // of the transform
    uint32_t m_meshVersion = 0;
    int m_stillFrames = 0;
};

} // namespace engine
