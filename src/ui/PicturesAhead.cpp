/*
 * Gathers the sprites of the images below an object and hands them to a single ReadAhead call. The
 * two entry points differ only in the test they give to Read, which decides image by image.
 */
#include "ui/PicturesAhead.h"

#include "engine/controls/Images.h"
#include "engine/objects/Objects.h"

#include <functional>
#include <set>

using engine::SceneObject;

namespace
{

void Read(const SceneObject& root, const std::function<bool(const SceneObject&)>& matters)
{
    // A set, so that a sprite shared by several images is asked for once.
    std::set<const engine::BulkAsset*> pictures;
    for (const auto* image : root.GetComponentsInChildren<engine::SpriteImage>(engine::Inactive::Include))
        if (const engine::Sprite* sprite = image->GetSprite(); sprite && matters(*image->GetObject()))
            pictures.insert(sprite);
    engine::BulkAsset::ReadAhead({pictures.begin(), pictures.end()});
}

} // namespace

void PicturesAhead::ReadShown(const SceneObject& screen)
{
    Read(screen, [&](const SceneObject& image) {
        // Read also finds inactive images, so this climbs from the image until something is
        // switched off or the screen is reached. The screen's own switch is not looked at: a
        // screen that is still hidden has its pictures read as if it were shown.
        const SceneObject* object = &image;
        while (object != &screen && object->ActiveSelf())
            object = object->Parent();
        return object == &screen;
    });
}

void PicturesAhead::ReadAll(const SceneObject& root)
{
    Read(root, [](const SceneObject&) { return true; });
}
