/*
 * Collects what a renderer shows into one mesh item and one set of sprites, and hands pointers to
 * them to the world. CurrentItem lets the derived class set the mesh through UpdateMesh, then adds
 * materials, exceptions and the wishes of the level of detail. Clips drive shader values by an
 * index from FindMaterialValue; the results go to m_values, so shared materials stay untouched.
 * Renderers that are switched on stand in one global list, where each knows its own index.
 */
#include "engine/picture/Renderer.h"

#include "engine/picture/Mesh.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Shader.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cmath>

namespace engine
{

namespace
{

constexpr int FramesUntilStill = 30;

std::vector<Renderer*>& EnabledRenderers()
{
    static std::vector<Renderer*> renderers;
    return renderers;
}

/// A number comes as the first component; what nobody set is 0.
Vector4 VectorIn(const ShaderValues::Value* value)
{
    if (const float* number = value ? std::get_if<float>(value) : nullptr)
        return {*number, 0.0f, 0.0f, 0.0f};
    const Vector4* vector = value ? std::get_if<Vector4>(value) : nullptr;
    return vector ? *vector : Vector4();
}

// A plain number has component -1 and is kept in x, where VectorIn puts it.
float& ComponentOf(Vector4& vector, int component)
{
    float* const components[] = {&vector.x, &vector.y, &vector.z, &vector.w};
    return *components[std::max(component, 0)];
}

} // namespace

void Renderer::Describe(TypeBuilder<Renderer>& type)
{
    type.Field("m_materials", &Renderer::m_materials)
        .Field("m_castsShadow", &Renderer::m_castsShadow)
        .Field("m_givesWay", &Renderer::m_givesWay);
}

Renderer::~Renderer() = default;

const std::vector<Renderer*>& Renderer::All()
{
    return EnabledRenderers();
}

void Renderer::OnEnable()
{
    m_index = EnabledRenderers().size();
    EnabledRenderers().push_back(this);
}

void Renderer::OnDisable()
{
    // Removes without shifting the rest: of four renderers, when index 1 leaves, the last one gets
    // index 1 and its place. The order of All is therefore not stable. For the last one itself,
    // this changes nothing before the pop.
    EnabledRenderers().back()->m_index = m_index;
    std::swap(EnabledRenderers()[m_index], EnabledRenderers().back());
    EnabledRenderers().pop_back();
}

void Renderer::SetSharedMaterials(std::vector<Ref<Material>> materials)
{
    m_materials = std::move(materials);
    // Runs after the new list is in place. Copies that no part shows any more are destroyed, so
    // references from OwnMaterial to them end here.
    std::erase_if(m_ownMaterials, [this](const std::unique_ptr<Material>& own) {
        return std::ranges::none_of(m_materials, [&](const Ref<Material>& shown) { return shown.get() == own.get(); });
    });
}

Material& Renderer::OwnMaterial(size_t part)
{
    // Repeats the last material, which already served the further parts, so the look stays the
    // same. With one material and part 2, the list grows to three and just the third entry gets
    // the copy.
    if (m_materials.size() <= part)
        m_materials.resize(part + 1, m_materials.empty() ? Ref<Material>() : m_materials.back());
    const Material* shown = m_materials[part].get();
    for (const std::unique_ptr<Material>& own : m_ownMaterials)
        if (own.get() == shown)
            return *own;
    m_ownMaterials.push_back(std::make_unique<Material>(shown ? *shown : Material::Default()));
    Material& own = *m_ownMaterials.back();
    own.SetName(own.Name() + " (Instance)");
    m_materials[part] = &own;
    return own;
}

const ShaderValues::Value* Renderer::FindInMaterials(ShaderValueId id) const
{
    // A material's own value wins over its shader's default, and both win over the next material.
    // An empty slot counts as the default material.
    const auto findIn = [id](const Material* chosen) {
        const Material& material = chosen ? *chosen : Material::Default();
        const ShaderValues::Value* value = material.Values().Find(id);
        return value ? value : material.GetShader().Defaults().Find(id);
    };
    for (const Ref<Material>& material : m_materials)
        if (const ShaderValues::Value* value = findIn(material.get()))
            return value;
    return m_materials.empty() ? findIn(nullptr) : nullptr;
}

int Renderer::FindMaterialValue(std::string_view name)
{
    constexpr std::string_view components = "xyzwrgba";
    const size_t point = name.find('.');
    DrivenValue wanted{name.substr(0, point), -1};
    if (point != std::string_view::npos)
    {
        // For "tint.g" the letter is found at 5, and 5 % 4 gives component 1, the same as y.
        // Endings of other than one letter, such as "tint.xy" or "tint.", are refused.
        const size_t component = components.find(name.substr(point + 1));
        if (point + 2 != name.size() || component == std::string_view::npos)
            return -1;
        wanted.component = static_cast<int>(component % 4);
    }
    const auto known = std::ranges::find(m_drivenValues, wanted);
    // Taken before push_back, which may invalidate the iterator. Entries are not removed, so an
    // index stays valid.
    const auto index = static_cast<int>(known - m_drivenValues.begin());
    if (known == m_drivenValues.end())
        m_drivenValues.push_back(wanted);
    return index;
}

float Renderer::GetMaterialValue(int value) const
{
    const DrivenValue& driven = m_drivenValues[static_cast<size_t>(value)];
    const ShaderValues::Value* own = m_values.Find(driven.id);
    Vector4 vector = VectorIn(own ? own : FindInMaterials(driven.id));
    return ComponentOf(vector, driven.component);
}

void Renderer::SetMaterialValue(int value, float number)
{
    const DrivenValue& driven = m_drivenValues[static_cast<size_t>(value)];
    const ShaderValues::Value* own = m_values.Find(driven.id);
    const Vector4 ofMaterials = VectorIn(FindInMaterials(driven.id));
    Vector4 vector = own ? VectorIn(own) : ofMaterials;
    ComponentOf(vector, driven.component) = number;
    // If the materials have (1, 1, 1, 1), setting y to 0.5 stores (1, 0.5, 1, 1) as an exception,
    // and setting it back to 1 removes that. While the exception stands, all four components hide
    // later changes in the materials.
    if (vector == ofMaterials)
        m_values.Remove(driven.id); // it follows them again
    else if (driven.component < 0)
        m_values.Set(driven.id, number);
    else
        m_values.Set(driven.id, vector);
}

bool Renderer::IsVisible() const
{
    const uint32_t frame = Picture::FrameNumber();
    return m_item.seenInFrame == frame || m_sprites.seenInFrame == frame;
}

void Renderer::AddTo(RenderWorld& world)
{
    // The world gets pointers into this renderer, so they last no longer than it does, and the
    // next call overwrites what they point to.
    if (const RenderItem* item = CurrentItem())
        world.items.push_back(item);
    if (const RenderSprites* sprites = CurrentSprites())
        world.sprites.push_back(sprites);
}

const RenderItem* Renderer::CurrentItem()
{
    if (!m_form.inPicture && !m_form.inShadows)
        return nullptr;
    UpdateMesh(m_item);
    if (!m_item.mesh)
        return nullptr;
    m_item.materials.clear();
    for (const Ref<Material>& material : m_materials)
        m_item.materials.push_back(material.get());
    m_item.values = m_values.Empty() ? nullptr : &m_values;
    m_item.layer = static_cast<uint8_t>(GetObject()->Layer());
    m_item.inPicture = m_form.inPicture;
    m_item.castsShadow = m_castsShadow && m_form.inShadows;
    m_item.opacity = m_form.opacity;
    m_item.givesWay = m_givesWay;
    m_item.thing = m_form.thing != 0 ? m_form.thing : InstanceId();
    return &m_item;
}

const RenderSprites* Renderer::CurrentSprites()
{
    if (!m_form.inPicture)
        return nullptr;
    UpdateSprites(m_sprites);
    if (m_sprites.Empty())
        return nullptr;
    m_sprites.material = SharedMaterial();
    m_sprites.layer = static_cast<uint8_t>(GetObject()->Layer());
    return &m_sprites;
}

void Renderer::PlaceMesh(RenderItem& item, const Mesh* mesh)
{
    const uint32_t version = Transform().Version();
    if (item.mesh == mesh && version == m_placedVersion && (!mesh || mesh->Version() == m_meshVersion))
    {
        // Counts calls without change: after the last move the item still counts as moving for 29
        // of them, and the 30th ends it.
        item.moves = item.moves && ++m_stillFrames < FramesUntilStill;
        return;
    }
    m_stillFrames = 0;
    // Has to be worked out before m_placedVersion is overwritten. Version 0 means not yet placed,
    // so the first placing is no movement, nor is a new mesh in the same place.
    item.moves = m_placedVersion != 0 && version != m_placedVersion;
    item.mesh = mesh;
    item.localToWorld = Transform().LocalToWorld();
    m_placedVersion = version;
    if (!mesh)
        return;
    item.bounds = BoundsOf(item.localToWorld, mesh->Data()->bounds);
    m_meshVersion = mesh->Version();
}

} // namespace engine
