/*
 * Finds inline images by key and scales them to the height of the text. A set maps the keys to
 * places in its own list, while a group merges its fixed sets and those added at run time into one
 * copied list with its own map. The group listens to its member sets; each change they announce
 * rebuilds the merged list and is then passed on through the group's own event.
 */
#include "text/InlineImageSet.h"

#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <ranges>

using engine::Ref;
using engine::TypeBuilder;

namespace
{

// The result points into the list, so a rebuild that clears or refills that list makes it invalid.
const InlineImageInfo* Find(const std::map<std::string, int, std::less<>>& places,
                            const std::vector<InlineImageInfo>& images, std::string_view key)
{
    const auto found = places.find(key);
    return found == places.end() ? nullptr : &images[static_cast<size_t>(found->second)];
}

} // namespace

void InlineImageInfo::Describe(TypeBuilder<InlineImageInfo>& type)
{
    type.Field("Key", &InlineImageInfo::Key)
        .Field("Image", &InlineImageInfo::Image)
        .Field("MatchingGlyphHeight", &InlineImageInfo::MatchingGlyphHeight)
        .Field("Pivot", &InlineImageInfo::Pivot)
        .Field("AdvanceOffset", &InlineImageInfo::AdvanceOffset)
        .Field("InheritColour", &InlineImageInfo::InheritColour);
}

// AdvanceOffset is in the image's own units and is scaled along: width 32, offset 4 and matching
// height 24 give (32 + 4) * 12 / 24 = 18 for glyphs of height 12. Without an image only the offset
// counts.
float InlineImageInfo::GetSpriteWidth(float glyphHeight) const
{
    const float width = Image ? Image->Size().x : 0.0f;
    return (width + static_cast<float>(AdvanceOffset)) * glyphHeight / static_cast<float>(MatchingGlyphHeight);
}

engine::Vector2 InlineImageInfo::GetSpriteSize(float glyphHeight) const
{
    return Image ? Image->Size() * (glyphHeight / static_cast<float>(MatchingGlyphHeight)) : engine::Vector2();
}

void InlineImageSet::Describe(TypeBuilder<InlineImageSet>& type)
{
    type.Field("m_InlineImageList", &InlineImageSet::m_InlineImageList);
}

const InlineImageInfo* InlineImageSet::GetByKey(std::string_view key) const
{
    return Find(m_inlineImageDict, m_InlineImageList, key);
}

void InlineImageSet::RebuildDictionary()
{
    m_inlineImageDict.clear();
    for (int i = 0; i < Count(); ++i)
    {
        InlineImageInfo& image = m_InlineImageList[static_cast<size_t>(i)];
        image.Index = i;
        // try_emplace leaves an existing key alone, so the first of several images with one key is
        // found.
        if (!image.Key.empty())
            m_inlineImageDict.try_emplace(image.Key, i);
    }
}

void InlineImageSetGroup::Describe(TypeBuilder<InlineImageSetGroup>& type)
{
    type.Field("m_inlineImageSets", &InlineImageSetGroup::m_inlineImageSets);
}

void InlineImageSetGroup::OnCreate()
{
    for (const Ref<InlineImageSet>& set : m_inlineImageSets)
        if (set)
            Listen(*set);
    RebuildDictionary();
}

const InlineImageInfo* InlineImageSetGroup::GetByKey(std::string_view key) const
{
    return Find(m_cachedInlineImageDict, m_cachedInlineImageList, key);
}

void InlineImageSetGroup::RebuildDictionary()
{
    m_cachedInlineImageList.clear();
    m_cachedInlineImageDict.clear();
    // The first to claim a key keeps it, so sets added at run time win over the fixed ones.
    AddImagesOf(m_realtimeInlineImageSets);
    AddImagesOf(m_inlineImageSets);
}

void InlineImageSetGroup::AddImagesOf(const std::vector<Ref<InlineImageSet>>& sets)
{
    // Going backwards lets the last set of the list win a shared key, while within a set the first
    // image still wins.
    for (const Ref<InlineImageSet>& set : std::views::reverse(sets))
        for (int i = 0; set && i < set->Count(); ++i)
        {
            const InlineImageInfo& image = set->Item(i);
            const int index = Count();
            if (image.Key.empty() || !m_cachedInlineImageDict.try_emplace(image.Key, index).second)
                continue;
            m_cachedInlineImageList.push_back(image);
            // The copy gets its place in the merged list; its index in the set it came from could
            // point elsewhere.
            m_cachedInlineImageList.back().Index = index;
        }
}

void InlineImageSetGroup::Listen(InlineImageSet& set)
{
    set.OnImageSetChanged.Add(this, &InlineImageSetGroup::MemberChanged);
}

void InlineImageSetGroup::MemberChanged()
{
    RebuildDictionary();
    OnImageSetChanged.Raise();
}

void InlineImageSetGroup::AddRealtimeInlineImageSet(InlineImageSet& set)
{
    m_realtimeInlineImageSets.emplace_back(&set);
    Listen(set);
    MemberChanged();
}

void InlineImageSetGroup::RemoveRealtimeInlineImageSet(InlineImageSet& set)
{
    set.OnImageSetChanged.Remove(this, &InlineImageSetGroup::MemberChanged);
    const auto removed = std::ranges::find(m_realtimeInlineImageSets, Ref<InlineImageSet>(&set));
    if (removed != m_realtimeInlineImageSets.end())
        m_realtimeInlineImageSets.erase(removed); // the order decides between sets with the same key
    // The merged list holds copies, so the images of the removed set stay until this rebuild.
    MemberChanged();
}
