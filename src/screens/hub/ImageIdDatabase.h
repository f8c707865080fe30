#pragma once

#include "engine/assets/Asset.h"
#include "ui/OnScreen.h"

#include <string>
#include <string_view>
#include <vector>

struct ImageIdPair
{
    ENGINE_RECORD(ImageIdPair)

    void Unload() { m_imageResource.Unload(); }

    std::string Id;
    SpriteResource m_imageResource;
};

/// Pictures by name, which are loaded when they are shown.
class ImageIdDatabase : public engine::DataAsset
{
    ENGINE_TYPE(ImageIdDatabase, engine::DataAsset)

public:
    /// The first of that name, or none.
    ImageIdPair* GetWithId(std::string_view id);

    std::vector<ImageIdPair> m_images;
};
