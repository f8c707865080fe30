#pragma once

#include "base/Enum.h"
#include "engine/assets/BulkAsset.h"
#include "engine/events/Event.h"
#include "engine/maths/Geometry.h"
#include "engine/objects/Ref.h"
#include "engine/picture/Texture.h"

#include <memory>
#include <string_view>
#include <vector>

namespace engine
{

enum class FontStyle : uint8_t
{
    Normal,
    Bold,
    Italic,
    BoldItalic,
};
ENUM_NAMES(FontStyle, Normal, Bold, Italic, BoldItalic)

/// A typeface with the ones that stand in for characters it lacks. Glyphs are drawn into one atlas as they are asked
/// for.
class Font final : public BulkAsset
{
    ENGINE_TYPE_PLAIN(Font, BulkAsset)

public:
    Font();
    ~Font() override;

    /// All in pixels of the size asked for.
    struct Glyph
    {
        float advance = 0.0f;
        Rect box;     // from the pen on the base line; empty for blanks
        Rect texture; // in the atlas, 0 to 1
    };

    /// Makes sure that these characters are in the atlas. It may be rebuilt for that: places found before are void
    /// then.
    void Request(std::u16string_view characters, int size, FontStyle style = FontStyle::Normal);
    /// None when no typeface has the character or it was not requested.
    const Glyph* Find(char32_t character, int size, FontStyle style = FontStyle::Normal) const;

    float Ascent(int size) const;
    float LineHeight(int size) const;

    /// Fonts that draw the letters of East Asia where another has none, as in names of players from there. One is read
    /// when the first such letter comes, and dropped when none has come for a while.
    static void SetStandIns(std::vector<Ref<Font>> fonts);

    const Texture& Atlas() const;
    /// After the atlas was rebuilt, perhaps in the middle of a layout.
    static Event<Font*>& OnRebuilt();
    int Rebuilds() const { return m_rebuilds; } // so far

    /// What the packer writes: the files of both styles, the first typeface and then its stand-ins.
    static std::string Pack(const std::vector<std::string>& normal, const std::vector<std::string>& bold);

protected:
    void ReadBulk(std::span<const std::byte> file) override;
    void DropBulk() override;

private:
    struct Faces;
    struct Sheet;
    /// False when the atlas is full.
    bool TryRequest(std::u16string_view characters, int size, FontStyle style);
    void Rebuild();

    std::unique_ptr<Faces> m_faces;
    std::unique_ptr<Sheet> m_sheet; // none before the first letter: most fonts are for languages of others
    int m_rebuilds = 0;
};

} // namespace engine
