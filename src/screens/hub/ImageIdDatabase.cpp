#include "screens/hub/ImageIdDatabase.h"

#include "engine/controls/Sprite.h"

#include <algorithm>

void ImageIdPair::Describe(engine::TypeBuilder<ImageIdPair>& type)
{
    type.Field("Id", &ImageIdPair::Id).Field("m_imageResource", &ImageIdPair::m_imageResource);
}

void ImageIdDatabase::Describe(engine::TypeBuilder<ImageIdDatabase>& type)
{
    type.Field("m_images", &ImageIdDatabase::m_images);
}

ImageIdPair* ImageIdDatabase::GetWithId(std::string_view id)
{
    const auto found = std::ranges::find(m_images, id, &ImageIdPair::Id);
    return found != m_images.end() ? &*found : nullptr;
}
