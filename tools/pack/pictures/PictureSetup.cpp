#include "pack/pictures/PictureSetup.h"

#include "content/levels/LevelLightingDefinition.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/objects/SceneObject.h"
#include "engine/picture/Light.h"
#include "engine/picture/LodGroup.h"
#include "engine/picture/Renderer.h"
#include "engine/types/TypeBuilder.h"

using engine::DataNode;

namespace pack
{

namespace
{

bool CanBeSeen(const DataNode& component)
{
    const engine::Type* type = engine::TypeRegistry::Find(component["type"].Text());
    if (!type)
        return true; // for the loader to refuse
    return type->IsOrDerivesFrom(engine::Renderer::StaticType()) || *type == engine::LodGroup::StaticType() ||
           *type == engine::Light::StaticType();
}

} // namespace

void PictureCamera::Describe(engine::TypeBuilder<PictureCamera>& type)
{
    type.Field("position", &PictureCamera::position)
        .Field("rotation", &PictureCamera::rotation)
        .Field("fieldOfView", &PictureCamera::fieldOfView)
        .Field("parallelHeight", &PictureCamera::parallelHeight)
        .Field("on", &PictureCamera::on)
        .Field("margin", &PictureCamera::margin);
}

void PictureSetup::Describe(engine::TypeBuilder<PictureSetup>& type)
{
    type.Field("size", &PictureSetup::size)
        .Field("style", &PictureSetup::style)
        .Field("light", &PictureSetup::light)
        .Field("camera", &PictureSetup::camera)
        .Field("colour", &PictureSetup::colour)
        .Field("edge", &PictureSetup::edge)
        .Field("blurred", &PictureSetup::blurred);
}

void PicturePose::Describe(engine::TypeBuilder<PicturePose>& type)
{
    type.Field("clip", &PicturePose::m_clip).Field("at", &PicturePose::m_at);
}

void PicturePose::Strike()
{
    auto* player = GetObject()->AddComponent<engine::ClipPlayer>();
    player->AddClip(m_clip.get(), "Pose");
    player->Play();
    player->SetClipTime("Pose", m_at);
    player->Sample();
}

void RegisterPictureTypes()
{
    engine::TypeRegistry::Add<PicturePose>();
    engine::TypeRegistry::Add<PictureSetup>();
}

DataNode VisiblePartOf(const DataNode& object)
{
    DataNode::List components;
    for (const DataNode& component : object["components"].Items())
        if (CanBeSeen(component))
            components.push_back(component);
    if (const DataNode* pose = object.Find("pose"))
        components.emplace_back(*pose).Set("type", PicturePose::StaticType().Name());
    DataNode::List children;
    for (const DataNode& child : object["children"].Items())
        children.push_back(VisiblePartOf(child));

    DataNode visible = object;
    for (const std::string_view key : {"tag", "layer", "pose", "components", "children"})
        visible.Remove(key);
    visible.Set("components", std::move(components));
    visible.Set("children", std::move(children));
    return visible;
}

DataNode TemplateOfPicture(const DataNode& picture)
{
    DataNode setup = picture;
    setup.Remove("children");
    DataNode root;
    root.Set("name", "Picture");
    root.Set("children", picture["children"]);
    root = VisiblePartOf(root);
    root.At("components").Append(std::move(setup));
    return root;
}

} // namespace pack
