/*
 * Describes what a picture file may say and rewrites its data into a template that the engine's
 * loader can build. TemplateOfPicture splits the children from the settings, has VisiblePartOf
 * strip them level by level, and puts the settings back as a component of the root. A "pose" entry
 * becomes a PicturePose component on the way, which does nothing until Strike is called.
 */
#include "pack/pictures/PictureSetup.h"

#include "content/levels/LevelLightingDefinition.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/objects/SceneObject.h"
#include "engine/picture/Light.h"
#include "engine/picture/LodGroup.h"
#include "engine/picture/Renderer.h"
#include "engine/types/TypeBuilder.h"
#include "pack/Overrides.h"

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

DataNode::List TakeList(DataNode& object, std::string_view key)
{
    DataNode::List list;
    if (object[key].IsList())
        list = std::move(ItemsToChange(object.At(key)));
    // Removed even if it was no list, so the caller can set the key anew; a missing list comes
    // back empty.
    object.Remove(key);
    return list;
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
    // These are the keys of a "pose" entry, which VisiblePartOf copies as it is into the
    // component.
    type.Field("clip", &PicturePose::m_clip).Field("at", &PicturePose::m_at);
}

void PicturePose::Strike()
{
    // Sampled by hand, because the caller measures and draws the object without letting a frame
    // pass. The clip is added first, under the name by which its time is then set.
    auto* player = GetObject()->AddComponent<engine::ClipPlayer>();
    player->AddClip(m_clip.get(), "Pose");
    player->Play();
    player->SetClipTime("Pose", m_at);
    player->Sample();
}

void RegisterPictureTypes()
{
    // The loader finds components by their type names, so this has to run before a picture's
    // template is loaded.
    engine::TypeRegistry::Add<PicturePose>();
    engine::TypeRegistry::Add<PictureSetup>();
}

DataNode VisiblePartOf(DataNode object)
{
    DataNode::List components = TakeList(object, "components");
    std::erase_if(components, [](const DataNode& component) { return !CanBeSeen(component); });
    // Added after the filter, which would throw it out: a PicturePose is neither a renderer, a LOD
    // group nor a light.
    if (const DataNode* pose = object.Find("pose"))
        components.emplace_back(*pose).Set("type", PicturePose::StaticType().Name());
    DataNode::List children = TakeList(object, "children");
    for (DataNode& child : children)
        child = VisiblePartOf(std::move(child));

    for (const std::string_view key : {"tag", "layer", "pose"})
        object.Remove(key);
    // Both lists are set even when empty; TemplateOfPicture counts on "components" being there.
    object.Set("components", std::move(components));
    object.Set("children", std::move(children));
    return object;
}

DataNode TemplateOfPicture(const DataNode& picture)
{
    DataNode setup = picture;
    DataNode root;
    root.Set("name", "Picture");
    root.Set("children", TakeList(setup, "children"));
    root = VisiblePartOf(std::move(root));
    // Appended only after VisiblePartOf, as the filter would drop a PictureSetup too.
    root.At("components").Append(std::move(setup));
    return root;
}

} // namespace pack
