/*
 * Pairs a badge picture with a weapon source, both filled in by content; the source is Chapter
 * until content sets another.
 */
#pragma once

#include "content/weapons/WeaponKinds.h"
#include "engine/controls/Images.h"
#include "engine/types/TypeBuilder.h"

/// The badge of weapons that come from one source.
struct ContentImagePair
{
    ENGINE_RECORD(ContentImagePair)

    engine::Ref<engine::SpriteImage> ContentImage;
    ::ContentSource ContentSource = ::ContentSource::Chapter;
};

// Inline because the definition stands in a header.
inline void ContentImagePair::Describe(engine::TypeBuilder<ContentImagePair>& type)
{
    type.Field("ContentImage", &ContentImagePair::ContentImage)
        .Field("ContentSource", &ContentImagePair::ContentSource);
}
