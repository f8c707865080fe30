/*
 * Collects the sprites below an object and hands them to the engine in one batch to be read ahead,
 * or does nothing while no picture is drawn. Both walks share ReadBelow and differ only in the
 * test that picks the images.
 */
#include "ui/loading/PicturesAhead.h"

#include "engine/controls/Images.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Picture.h"

#include <functional>
#include <set>

using engine::SceneObject;

namespace
{

void ReadBelow(const SceneObject& root, const std::function<bool(const SceneObject&)>& matters)
{
    if (!engine::Picture::IsDrawing())
        return;
    // A set, so that a sprite used by several images is read once.
    std::set<const engine::BulkAsset*> pictures;
    for (const auto* image : root.GetComponentsInChildren<engine::SpriteImage>(engine::Inactive::Include))
        if (const engine::Sprite* sprite = image->GetSprite(); sprite && matters(*image->GetObject()))
            pictures.insert(sprite);
    engine::BulkAsset::ReadAhead({pictures.begin(), pictures.end()});
}

} // namespace

void PicturesAhead::ReadShown(const SceneObject& screen)
{
    ReadBelow(screen, [&](const SceneObject& image) {
        const SceneObject* object = &image;
        // Climbs from the image and stops at the first inactive object. Only a climb that reaches
        // the screen counts; the screen's own state is not tested, as it may still be switched
        // off.
        while (object != &screen && object->ActiveSelf())
            object = object->Parent();
        return object == &screen;
    });
}

void PicturesAhead::ReadAll(const SceneObject& root)
{
    ReadBelow(root, [](const SceneObject&) { return true; });
}

void PicturesAhead::Read(const engine::Sprite& picture)
{
    if (engine::Picture::IsDrawing())
        engine::BulkAsset::ReadAhead({&picture});
}
