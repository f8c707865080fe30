/*
 * Warms up a list of shader variants before they are drawn, and judges by computing time whether
 * the driver already knows them. Uses() joins the three lists into one whose order matters: IsNew
 * and WarmUp walk it forwards, AddTo backwards. IsNew is more than a question, since it warms up
 * what it tries.
 */
#include "engine/picture/ShaderSet.h"

#include "engine/device/Device.h"
#include "engine/picture/Shader.h"
#include "engine/picture/ShaderCompilers.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <ctime>
#include <ranges>
#include <set>

namespace engine
{

namespace
{

/// Of this thread, however busy the machine is.
double ThreadSeconds()
{
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

} // namespace

void ShaderSet::Variant::Describe(TypeBuilder<Variant>& type)
{
    type.Field("m_shader", &Variant::m_shader).Field("m_keywords", &Variant::m_keywords);
}

void ShaderSet::Describe(TypeBuilder<ShaderSet>& type)
{
    type.Field("m_variants", &ShaderSet::m_variants)
        .Field("m_rareVariants", &ShaderSet::m_rareVariants)
        .Field("m_variantsOverPicture", &ShaderSet::m_variantsOverPicture);
}

std::vector<ShaderSet::Use> ShaderSet::Uses() const
{
    // Variants without a shader are left out, so the callers may dereference m_shader unchecked.
    // The pointers lead into the member lists and hold until those change.
    std::vector<Use> uses;
    for (const auto& [variants, use] :
         {std::pair(&m_variantsOverPicture, ShaderUse::OverPicture), std::pair(&m_rareVariants, ShaderUse::Rare),
          std::pair(&m_variants, ShaderUse::Common)})
        for (const Variant& variant : *variants)
            if (variant.m_shader)
                uses.push_back({&variant, use});
    return uses;
}

bool ShaderSet::IsNew() const
{
    if (!Device::Get().drawsInSoftware)
        return true;                       // other drivers are quick, and keep their secrets
    constexpr double MostWhenKnown = 0.03; // seconds of computing
    std::set<const Shader*> tried;
    return std::ranges::any_of(Uses(), [&](const Use& use) {
        const Shader* shader = use.variant->m_shader.get();
        if (tried.contains(shader))
            return false;
        const double before = ThreadSeconds();
        // Only a WarmUp that returns true settles a shader; otherwise its next variant is tried as
        // well. The search stops at the first that takes more than 0.03 seconds.
        if (Picture::WarmUp(*shader, use.variant->m_keywords, use.use))
            tried.insert(shader);
        return ThreadSeconds() - before > MostWhenKnown;
    });
}

/// The one of each shader that is tried comes last: a game that ends too early goes on next time.
void ShaderSet::AddTo(ShaderCompilers& compilers) const
{
    // Uses A1, A2, B1 are added as B1, A2, A1, while IsNew tries A1 first.
    for (const Use& use : Uses() | std::views::reverse)
        compilers.Add(*use.variant->m_shader, use.variant->m_keywords, use.use);
}

void ShaderSet::WarmUp()
{
    // Has to be asked before the loop, which would itself make the driver know the shaders.
    const bool isNew = IsNew();
    for (const Use& use : Uses())
        if (isNew || use.use == ShaderUse::Common)
            Picture::WarmUp(*use.variant->m_shader, use.variant->m_keywords, use.use);
    m_warm = true;
}

} // namespace engine
