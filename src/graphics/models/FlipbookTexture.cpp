/*
 * Moves a material's texture offset from picture to picture of a sheet, by the level's time. The
 * base class runs the whole course, and the derived one changes only which material is taken and
 * who may write to it in a frame.
 */
#include "graphics/models/FlipbookTexture.h"

#include "engine/picture/Material.h"
#include "engine/picture/Renderer.h"
#include "engine/picture/Texture.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "utils/collections/ListUtils.h"

#include <algorithm>
#include <utility>

void FlipbookTextureNonShared::Describe(engine::TypeBuilder<FlipbookTextureNonShared>& type)
{
    using Self = FlipbookTextureNonShared;
    type.Field("flipBooks", &Self::flipBooks)
        .Field("picsPerX", &Self::picsPerX)
        .Field("picsPerY", &Self::picsPerY)
        .Field("flipLoop", &Self::flipLoop)
        .Field("flipOn", &Self::flipOn)
        .Field("framesPerSecond", &Self::framesPerSecond);
}

engine::Material* FlipbookTextureNonShared::TakeMaterial(engine::Renderer& renderer) const
{
    return &renderer.OwnMaterial();
}

void FlipbookTextureNonShared::OnStart()
{
    flipMaterial = TakeMaterial(*GetComponent<engine::Renderer>());
    if (!flipBooks.empty())
        flipMaterial->Values().Set("_MainTex", ListUtils::RandomItem(flipBooks).get());
}

int FlipbookTextureNonShared::CurrentIndex() const
{
    // At least 1, as the remainder below divides by it.
    const int count = std::max(picsPerX * picsPerY, 1);
    // Once the last picture was reached, it stays, though the time runs on.
    if (!flipLoop && lastIndex >= count - 1)
        return count - 1;
    // At 25 pictures a second, 1.5 seconds give 37, which on a sheet of 16 is picture 5.
    return flipOn ? static_cast<int>(engine::Time::Level() * framesPerSecond) % count : 0;
}

void FlipbookTextureNonShared::OnUpdate()
{
    if (!flipMaterial)
        OnStart();
    const int index = CurrentIndex();
    // The claim comes first: whoever loses it keeps its lastIndex unchanged.
    if (!ClaimFrame() || std::exchange(lastIndex, index) == index)
        return;
    const float column = static_cast<float>(index % picsPerX) / static_cast<float>(picsPerX);
    // Offsets count from the bottom, pictures from the top. On a sheet of 4 by 4, picture 5 lies
    // at column 0.25 and row 0.5, so its offset is 0.25, 0.5.
    const float row = static_cast<float>(index / picsPerX + 1) / static_cast<float>(picsPerY);
    flipMaterial->SetTextureOffset("_MainTex", {column, 1.0f - row});
}

engine::Material* FlipbookTexture::TakeMaterial(engine::Renderer& renderer) const
{
    return renderer.SharedMaterial();
}

bool FlipbookTexture::ClaimFrame()
{
    const int now = engine::Time::Frame();
    // A material not seen before starts at -1, so its first caller gets the frame.
    int& last = s_lastFrames.try_emplace(flipMaterial->InstanceId(), -1).first->second;
    return std::exchange(last, now) != now;
}
