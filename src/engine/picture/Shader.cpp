/*
 * Turns shader source into GLSL programs in stages that mostly wait until they are asked for.
 * Bytes from the file become m_source, Text() parses them into passes, tags, keywords and
 * defaults, and Program() compiles one pass for one choice of keywords and keeps it in m_programs.
 * Queries go through Text(), so even a const call may parse. A failure to parse or to compile is
 * logged and replaced by Fallback.
 */
#include "engine/picture/Shader.h"

#include "base/Errors.h"
#include "engine/assets/Assets.h"
#include "engine/log/Log.h"
#include "engine/picture/drawing/ShaderProgram.h"

#include <algorithm>

namespace engine
{

namespace
{

constexpr std::string_view Folder = "Shaders/";

/// Stands in for a broken shader: what it should draw is missing, and the log says why.
constexpr std::string_view Fallback = R"(
#pass Colour
#vertex
void main() { gl_Position = vec4(0.0, 0.0, 2.0, 1.0); }
#fragment
out vec4 result;
void main() { result = vec4(0.0); }
)";

} // namespace

Shader::Shader() = default;
Shader::~Shader() = default;

Shader::Shader(std::string text) : m_source(std::move(text))
{
    KeepBulk();
    // Parses at once, so a mistake in the text is logged here and not at the first query.
    Text();
}

void Shader::ReadBulk(std::span<const std::byte> file)
{
    m_source.assign(reinterpret_cast<const char*>(file.data()), file.size());
}

/// What was compiled stays: a level warms its shaders up, and then sweeps away all that it has not drawn yet.
void Shader::DropBulk()
{
    // m_programs and m_defaults are left alone. References and views into the parsed text, such as
    // the results of State and Tag, end here; the next Text() parses anew.
    m_source.clear();
    m_text.reset();
}

const ShaderText& Shader::Text() const
{
    Need();
    if (m_text)
        return *m_text;
    // Cuts the name at its last dot: "Common.glsl" loads "Shaders/Common", and a name without a
    // dot is used whole. The parser gets the raw source of the included shader, not its parsed
    // passes.
    const auto include = [](std::string_view file) {
        const Shader* shader =
            Resources::Load<Shader>(std::string(Folder) + std::string(file.substr(0, file.rfind('.'))));
        if (!shader)
            throw base::FormatError("Shader: there is no \"" + std::string(file) + "\" to include");
        // m_source is read directly here, without the Text() that would otherwise make this call.
        shader->Need();
        return shader->m_source;
    };
    try
    {
        m_text = ShaderText::Parse(m_source, include);
    }
    catch (...)
    {
        Log::CurrentException(Path());
        // The replacement is stored like any other text, so the error is logged once and not at
        // each query.
        m_text = ShaderText::Parse(Fallback, include);
    }
    // Values from an earlier parse must not linger when the new text no longer names them.
    m_defaults.Clear();
    for (const ShaderText::Default& value : m_text->defaults)
        m_defaults.Set(value.name, value.value);
    return *m_text;
}

const ShaderValues& Shader::Defaults() const
{
    // Called for its side effect: parsing is what fills m_defaults.
    Text();
    return m_defaults;
}

int Shader::FindPass(std::string_view name) const
{
    // The order in the text decides. Given two passes of one name with lod 400 and then 200, a
    // maximum of 300 skips the first and finds the second.
    const auto& passes = Text().passes;
    const auto pass = std::find_if(passes.begin(), passes.end(),
                                   [&](const auto& p) { return p.name == name && p.lod <= m_maximumLod; });
    return pass == passes.end() ? -1 : static_cast<int>(pass - passes.begin());
}

std::string_view Shader::Tag(std::string_view name) const
{
    for (const ShaderText::Tag& tag : Text().tags)
        if (tag.name == name)
            return tag.value;
    return {};
}

uint32_t Shader::KeywordBit(std::string_view keyword) const
{
    const auto& keywords = Text().keywords;
    const auto found = std::find(keywords.begin(), keywords.end(), keyword);
    // The bit is the keyword's place in the list, so the third one gives 1 << 2 = 4. An unknown
    // one gives 0, which changes nothing when KeywordBits joins them.
    return found == keywords.end() ? 0u : 1u << (found - keywords.begin());
}

uint32_t Shader::KeywordBits(std::span<const std::string_view> keywords) const
{
    uint32_t bits = 0;
    for (const std::string_view keyword : keywords)
        bits |= KeywordBit(keyword);
    return bits;
}

/// Names only what the stage asks for: drivers then know it again, when its counterpart alone is another.
std::string Shader::Preamble(uint32_t keywords, std::string_view stage) const
{
    // GLSL wants #version ahead of all other code, so this text has to start the source.
    std::string preamble = "#version 300 es\nprecision highp float;\nprecision highp int;\n"
                           "precision highp sampler2D;\nprecision highp sampler2DShadow;\n"
                           "precision highp samplerCube;\n";
    for (size_t i = 0; i < Text().keywords.size(); ++i)
        if (stage.find(Text().keywords[i]) != stage.npos)
            preamble += "#define " + Text().keywords[i] + (keywords >> i & 1 ? " 1\n" : " 0\n");
    return preamble;
}

const ShaderProgram* Shader::Program(int pass, uint32_t keywords) const
{
    const ShaderText::Pass& text = Text().passes[static_cast<size_t>(pass)];
    // A pass that knows bits 011, asked for 110, is compiled and stored as 010.
    keywords &= text.keywords; // the others would only compile the same again
    std::unique_ptr<ShaderProgram>& program = m_programs[{pass, keywords}];
    if (program && program->Exists())
        return program.get();
    try
    {
        // VARYING lets both stages share one declaration: it is written by the vertex stage and
        // read by the fragment stage.
        program =
            std::make_unique<ShaderProgram>(Preamble(keywords, text.vertex) + "#define VARYING out\n" + text.vertex,
                                            Preamble(keywords, text.fragment) + "#define VARYING in\n" + text.fragment);
    }
    catch (...)
    {
        Log::CurrentException(Path() + ", pass " + text.name);
        const ShaderText fallback = ShaderText::Parse(Fallback, {});
        // Goes into the same slot of m_programs, so a broken pass is not compiled again for as
        // long as this program exists.
        program = std::make_unique<ShaderProgram>(Preamble(0, {}) + fallback.passes[0].vertex,
                                                  Preamble(0, {}) + fallback.passes[0].fragment);
    }
    return program.get();
}

void Shader::ForgetProgram(int pass, uint32_t keywords) const
{
    // Needs the same mask as Program, or a key with foreign bits would miss the entry. Pointers
    // that Program returned for it end here.
    m_programs.erase({pass, keywords & Text().passes[static_cast<size_t>(pass)].keywords});
}

const Shader& Shader::BuiltIn(std::string_view name)
{
    const Shader* shader = Resources::Load<Shader>(std::string(Folder) + std::string(name));
    if (!shader)
        throw base::Error("The built-in resources lack the shader \"" + std::string(name) + "\"");
    return *shader;
}

} // namespace engine
