#pragma once

#include "engine/assets/Asset.h"
#include "engine/controls/Sprite.h"
#include "engine/events/Event.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

/// A picture that texts show between their letters: <img=coin/>.
struct InlineImageInfo
{
    ENGINE_RECORD(InlineImageInfo)

    std::string Key;
    engine::Ref<engine::Sprite> Image;
    int MatchingGlyphHeight = 10; // the font size at which the picture has its own size
    engine::Vector2 Pivot;        // the point that stands on the line, as a share of the picture
    int AdvanceOffset = 2;        // room behind it, in its own units
    bool InheritColour = false;   // from the text around it
    int Index = 0;                // in its set

    /// The room it takes in a line.
    float GetSpriteWidth(float glyphHeight) const;
    engine::Vector2 GetSpriteSize(float glyphHeight) const;
};

/// Pictures by their keys.
class AInlineImageSet : public engine::DataAsset
{
    ENGINE_TYPE_PLAIN(AInlineImageSet, engine::DataAsset)

public:
    virtual int Count() const = 0;
    virtual const InlineImageInfo& Item(int index) const = 0;
    /// None when there is no such picture.
    virtual const InlineImageInfo* GetByKey(std::string_view key) const = 0;
    virtual void RebuildDictionary() = 0;

    engine::Event<> OnImageSetChanged;

protected:
    AInlineImageSet() = default;
};

class InlineImageSet final : public AInlineImageSet
{
    ENGINE_TYPE(InlineImageSet, AInlineImageSet)

public:
    InlineImageSet() = default;
    explicit InlineImageSet(std::vector<InlineImageInfo> images) : m_InlineImageList(std::move(images))
    {
        RebuildDictionary();
    }

    int Count() const override { return static_cast<int>(m_InlineImageList.size()); }
    const InlineImageInfo& Item(int index) const override { return m_InlineImageList.at(static_cast<size_t>(index)); }
    const InlineImageInfo* GetByKey(std::string_view key) const override;
    /// Of pictures with one key the first counts.
    void RebuildDictionary() override;

    void OnAfterLoad() override { RebuildDictionary(); }

private:
    std::vector<InlineImageInfo> m_InlineImageList;
    std::map<std::string, int, std::less<>> m_inlineImageDict;
};

/// Several sets as one. Later sets win over earlier ones, and those added while the game runs over all others.
class InlineImageSetGroup final : public AInlineImageSet
{
    ENGINE_TYPE(InlineImageSetGroup, AInlineImageSet)

public:
    int Count() const override { return static_cast<int>(m_cachedInlineImageList.size()); }
    const InlineImageInfo& Item(int index) const override
    {
        return m_cachedInlineImageList.at(static_cast<size_t>(index));
    }
    const InlineImageInfo* GetByKey(std::string_view key) const override;
    void RebuildDictionary() override;

    void AddRealtimeInlineImageSet(InlineImageSet& set);
    void RemoveRealtimeInlineImageSet(InlineImageSet& set);

    void OnCreate() override;

private:
    void Listen(InlineImageSet& set);
    void MemberChanged();
    void AddImagesOf(const std::vector<engine::Ref<InlineImageSet>>& sets);

    std::vector<engine::Ref<InlineImageSet>> m_inlineImageSets;
    std::vector<engine::Ref<InlineImageSet>> m_realtimeInlineImageSets;
    std::vector<InlineImageInfo> m_cachedInlineImageList; // copies, with places of their own
    std::map<std::string, int, std::less<>> m_cachedInlineImageDict;
};
