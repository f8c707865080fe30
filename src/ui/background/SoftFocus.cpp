/*
 * Blurs by shrinking a picture through a chain of temporary textures and enlarging it again.
 * SoftFocus does this to each picture of its camera, with a strength that may be fractional.
 */
#include "ui/background/SoftFocus.h"

#include "engine/picture/Picture.h"
#include "engine/picture/RenderTexture.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cmath>
#include <vector>

void CopySoftly(engine::RenderTexture& from, float halvings, engine::RenderTexture& to)
{
    std::vector<engine::RenderTexture*> steps;
    engine::RenderTexture* last = &from;
    const auto copyTo = [&last](engine::RenderTexture& next) {
        engine::Picture::Blit(*last, next);
        last = &next;
    };
    while (static_cast<float>(steps.size()) < halvings)
    {
        // The last step takes only the remaining fraction, so the blur grows evenly. For 2.5
        // halvings a width of 1920 becomes 960, 480 and 339. With 0 there are no steps, only a
        // plain copy.
        const float share = std::exp2(-std::min(static_cast<float>(steps.size() + 1), halvings));
        const auto shrunk = [share](int pixels) {
            return std::max(static_cast<int>(static_cast<float>(pixels) * share), 1);
        };
        steps.push_back(
            engine::Picture::TakeTemporary({.width = shrunk(from.Width()), .height = shrunk(from.Height())}));
        steps.back()->SetFilter(engine::Texture::Filter::Linear);
        copyTo(*steps.back());
    }
    // Climbs back through the same textures, but no further than the target needs: with widths
    // 960, 480 and 240 and a target of 480, it goes from 240 to 480 and then to the target.
    for (size_t step = steps.size(); step > 1 && steps[step - 1]->Width() < to.Width(); --step)
        copyTo(*steps[step - 2]);
    copyTo(to);
    for (engine::RenderTexture* step : steps)
        engine::Picture::ReturnTemporary(step);
}

void SoftFocus::Describe(engine::TypeBuilder<SoftFocus>& type)
{
    type.Field("m_softness", &SoftFocus::m_softness);
}

void SoftFocus::OnRenderImage(engine::RenderTexture& source, engine::RenderTexture& destination)
{
    CopySoftly(source, m_softness, destination);
}
