#pragma once

#include "engine/assets/BulkAsset.h"
#include "engine/picture/ShaderValues.h"
#include "engine/picture/drawing/ShaderText.h"

#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <span>

namespace engine
{

class ShaderProgram;

/// How things are drawn: passes in GLSL, compiled for each choice of keywords when it is first needed. See ShaderText
/// for the file's form.
class Shader final : public BulkAsset
{
    ENGINE_TYPE_PLAIN(Shader, BulkAsset)

public:
    Shader();
    /// Throws base::FormatError.
    explicit Shader(std::string text);
    ~Shader() override;

    int PassCount() const { return static_cast<int>(Text().passes.size()); }
    /// The first of that name that is not too fine; -1 when there is none.
    int FindPass(std::string_view name) const;
    /// Whether it is the one that is found by its name.
    bool IsChosen(int pass) const { return FindPass(Text().passes[static_cast<size_t>(pass)].name) == pass; }
    /// Passes of a finer level of detail are left out.
    void SetMaximumLod(int lod) { m_maximumLod = lod; }
    const PassState& State(int pass) const { return Text().passes[static_cast<size_t>(pass)].state; }
    int Order() const { return Text().order; }
    const ShaderValues& Defaults() const;
    /// Empty without such a tag.
    std::string_view Tag(std::string_view name) const;

    /// Keywords are bits; one that the shader does not know is none.
    uint32_t KeywordBit(std::string_view keyword) const;
    uint32_t KeywordBits(std::span<const std::string_view> keywords) const;
    /// One that does not compile draws nothing; the log said why.
    const ShaderProgram* Program(int pass, uint32_t keywords) const;
    /// Frees it until it is asked for again.
    void ForgetProgram(int pass, uint32_t keywords) const;

    /// A shader of the built-in resources: BuiltIn("Lit") is "Shaders/Lit".
    static const Shader& BuiltIn(std::string_view name);

private:
    void ReadBulk(std::span<const std::byte> file) override;
    void DropBulk() override;
    const ShaderText& Text() const;
    std::string Preamble(uint32_t keywords, std::string_view stage) const;

    std::string m_source;
    int m_maximumLod = std::numeric_limits<int>::max();
    mutable std::optional<ShaderText> m_text;
    mutable ShaderValues m_defaults;
    mutable std::map<std::pair<int, uint32_t>, std::unique_ptr<ShaderProgram>> m_programs;
};

} // namespace engine
