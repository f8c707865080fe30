/*
 * Takes a shader file apart line by line: a line that is a known directive changes the result or
 * the parser's state, and any other is added to the section that is open. An included file goes
 * through the same Read in the middle of its parent, so its directives act as if they stood there.
 * Finish runs once, after all text is read: it puts the shared parts before each stage, works out
 * the keywords of each pass, and moves the result out.
 */
#include "engine/picture/drawing/ShaderText.h"

#include "base/Errors.h"
#include "base/Text.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <charconv>
#include <set>
#include <span>
#include <utility>

namespace engine
{

namespace
{

template <typename T>
struct Choice
{
    std::string_view name;
    T value;
};

constexpr Choice<PassState::Blend> Blends[] = {{"None", PassState::Blend::None},
                                               {"Alpha", PassState::Blend::Alpha},
                                               {"Premultiplied", PassState::Blend::Premultiplied},
                                               {"Add", PassState::Blend::Add},
                                               {"Multiply", PassState::Blend::Multiply}};
constexpr Choice<PassState::Cull> Culls[] = {
    {"Back", PassState::Cull::Back}, {"Front", PassState::Cull::Front}, {"None", PassState::Cull::None}};
constexpr Choice<PassState::DepthTest> DepthTests[] = {{"Nearer", PassState::DepthTest::Nearer},
                                                       {"NearerOrEqual", PassState::DepthTest::NearerOrEqual},
                                                       {"Always", PassState::DepthTest::Always}};
constexpr Choice<bool> Switches[] = {{"on", true}, {"off", false}};
constexpr Choice<int> Orders[] = {{"Background", 1000},
                                  {"Opaque", ShaderText::Opaque},
                                  {"Cutout", ShaderText::Cutout},
                                  {"Transparent", ShaderText::Transparent},
                                  {"Overlay", 4000}};

// The words are views into the line, so they live no longer than its text; whatever is kept of
// them is copied into strings. None of them is empty, which lets callers look at the first
// character.
std::vector<std::string_view> Words(std::string_view line)
{
    std::vector<std::string_view> words;
    while (!(line = base::Trim(line)).empty())
    {
        const size_t end = std::min(line.find_first_of(" \t"), line.size());
        words.push_back(line.substr(0, end));
        line.remove_prefix(end);
    }
    return words;
}

class Parser
{
public:
    explicit Parser(const ShaderText::Include& include) : m_include(include) {}

    // Calls itself through ReadInclude, and each call counts its own lines from 1. `m_line` is set
    // before the directive is read, because Fail reports it.
    void Read(std::string_view text)
    {
        int number = 0;
        while (!text.empty())
        {
            ++number;
            const size_t end = std::min(text.find('\n'), text.size());
            const std::string_view line = text.substr(0, end);
            // The last line may lack its newline; then `end` is already the size, and one more
            // would reach past it.
            text.remove_prefix(std::min(end + 1, text.size()));
            m_line = number;
            if (!ReadDirective(Words(line)))
                Section().append(line).append("\n");
        }
    }

    ShaderText Finish()
    {
        if (m_result.passes.empty())
            Fail("there is no #pass");
        for (size_t i = 0; i < m_result.passes.size(); ++i)
        {
            ShaderText::Pass& pass = m_result.passes[i];
            // Tested before the shared text is put in front, or a pass without a stage would look
            // filled.
            if (pass.vertex.empty() || pass.fragment.empty())
                Fail("pass " + pass.name + " needs #vertex and #fragment");
            pass.vertex = m_shared + m_passShared[i] + pass.vertex;
            pass.fragment = m_shared + m_passShared[i] + pass.fragment;
            const std::string code = pass.vertex + pass.fragment;
            // Bit i stands for keyword i: with SKINNED and CUTOUT declared, a pass that mentions
            // only CUTOUT gets 2. Shared text is part of the search, so a keyword in it counts for
            // each pass that receives it.
            for (size_t bit = 0; bit < m_result.keywords.size(); ++bit)
                if (code.find(m_result.keywords[bit]) != code.npos)
                    pass.keywords |= 1u << bit;
        }
        return std::move(m_result);
    }

private:
    enum class Stage
    {
        Shared,
        Vertex,
        Fragment,
    };

    // Gives the line in the file being read at the time, included or not. Errors found by Finish
    // carry the last line of the main file.
    [[noreturn]] void Fail(const std::string& what) const
    {
        throw base::FormatError("Shader, line " + std::to_string(m_line) + ": " + what);
    }

    // Before the first pass all text is shared, whatever the stage. The reference is good only
    // until the next pass is added, as the vectors may move.
    std::string& Section()
    {
        if (m_result.passes.empty())
            return m_shared;
        ShaderText::Pass& pass = m_result.passes.back();
        return m_stage == Stage::Vertex     ? pass.vertex
               : m_stage == Stage::Fragment ? pass.fragment
                                            : m_passShared.back();
    }

    bool ReadDirective(const std::vector<std::string_view>& words)
    {
        // GLSL has # lines of its own, such as `#if` and `#define`. What matches no form below, by
        // word or by count, returns false and stays in the code.
        if (words.empty() || words[0][0] != '#')
            return false;
        if (words[0] == "#keywords")
            AddKeywords({words.begin() + 1, words.end()});
        else if (words[0] == "#order" && words.size() == 2)
            m_result.order = ReadOrder(words[1]);
        else if (words[0] == "#tag" && words.size() == 3)
            m_result.tags.push_back({std::string(words[1]), std::string(words[2])});
        else if (words[0] == "#default" && words.size() > 2 && words.size() <= 6)
            m_result.defaults.push_back({std::string(words[1]), ReadVector(words)});
        else if (words[0] == "#include" && words.size() == 2)
            ReadInclude(words[1]);
        else if (words[0] == "#pass" && words.size() >= 2)
            BeginPass(words);
        else if (words[0] == "#vertex")
            m_stage = Stage::Vertex;
        else if (words[0] == "#fragment")
            m_stage = Stage::Fragment;
        else
            return false;
        return true;
    }

    /// A file may be included more than once, and so may its keywords.
    void AddKeywords(std::span<const std::string_view> keywords)
    {
        for (const std::string_view keyword : keywords)
            if (std::ranges::find(m_result.keywords, keyword) == m_result.keywords.end())
                m_result.keywords.emplace_back(keyword);
        // Each keyword needs a bit of the 32-bit mask in ShaderText::Pass.
        if (m_result.keywords.size() > 32)
            Fail("there are more than 32 keywords");
    }

    void ReadInclude(std::string_view quoted)
    {
        if (quoted.size() < 3 || quoted.front() != '"' || quoted.back() != '"')
            Fail("#include wants a name in quotes");
        const std::string_view file = quoted.substr(1, quoted.size() - 2);
        if (!IncludeHere(std::string(file)))
            return;
        // Read overwrites the line number, so it is put back for errors further down in this file.
        const int line = m_line;
        Read(m_include(file));
        m_line = line;
    }

    Vector4 ReadVector(const std::vector<std::string_view>& words) const
    {
        // Parts that are not given stay 0: `#default _Offset 1 2` becomes (1, 2, 0, 0). Numbers
        // start at the third word, hence `i - 2`.
        std::array<float, 4> parts{};
        for (size_t i = 2; i < words.size(); ++i)
            if (std::from_chars(words[i].data(), words[i].data() + words[i].size(), parts[i - 2]).ec != std::errc())
                Fail("\"" + std::string(words[i]) + "\" is no number");
        return {parts[0], parts[1], parts[2], parts[3]};
    }

    /// Each stage gets a file once, be it for all passes, for its own pass, or for itself.
    bool IncludeHere(const std::string& file)
    {
        // Counts the passes begun so far, so 0 means the text before the first. A file taken in by
        // pass 1 before `#vertex` is noted as "1 Fog.glsl" and skipped in both its stages, while
        // pass 2 can still have it.
        const std::string pass = std::to_string(m_result.passes.size());
        const std::string all = "0 " + file;
        const std::string both = pass + " " + file;
        const std::string own = pass + (m_stage == Stage::Vertex ? " vertex " : " fragment ") + file;
        if (m_included.contains(all) || m_included.contains(both))
            return false;
        // Noted before the file is read, so a file that includes itself in the same section is not
        // read again.
        return m_included.insert(m_stage == Stage::Shared ? both : own).second;
    }

    int ReadOrder(std::string_view word) const
    {
        // A leading digit decides: "2460" is read as a number, "Cutout" is looked up. The cast is
        // needed because isdigit must not be given a negative char.
        return std::isdigit(static_cast<unsigned char>(word[0])) ? ReadInteger(word) : Choose(Orders, word);
    }

    int ReadInteger(std::string_view word) const
    {
        int number = 0;
        if (std::from_chars(word.data(), word.data() + word.size(), number).ec != std::errc())
            Fail("\"" + std::string(word) + "\" is no number");
        return number;
    }

    template <typename T, size_t Count>
    T Choose(const Choice<T> (&choices)[Count], std::string_view word) const
    {
        for (const Choice<T>& choice : choices)
            if (choice.name == word)
                return choice.value;
        // Fail does not return, so no value is needed after the loop.
        Fail("\"" + std::string(word) + "\" is not known here");
    }

    void BeginPass(const std::vector<std::string_view>& words)
    {
        ShaderText::Pass pass;
        pass.name = words[1];
        for (size_t i = 2; i < words.size(); ++i)
        {
            // `blend=Alpha` splits into "blend" and "Alpha". Without an equals sign the value is
            // empty, which neither the tables nor ReadInteger accept, so the line fails.
            const size_t equals = std::min(words[i].find('='), words[i].size());
            const std::string_view name = words[i].substr(0, equals);
            const std::string_view value = words[i].substr(std::min(equals + 1, words[i].size()));
            if (name == "blend")
                pass.state.blend = Choose(Blends, value);
            else if (name == "cull")
                pass.state.cull = Choose(Culls, value);
            else if (name == "depthTest")
                pass.state.depthTest = Choose(DepthTests, value);
            else if (name == "depthWrite")
                pass.state.depthWrite = Choose(Switches, value);
            else if (name == "colourWrite")
                pass.state.colourWrite = Choose(Switches, value);
            else if (name == "lod")
                pass.lod = ReadInteger(value);
            else
                Fail("a pass has no \"" + std::string(name) + "\"");
        }
        // Both lists grow together, since Finish pairs them by index. The stage goes back to
        // shared, or the new pass's opening lines would land in the stage that the last pass ended
        // with.
        m_result.passes.push_back(std::move(pass));
        m_passShared.emplace_back();
        m_stage = Stage::Shared;
    }

    // Only a reference: the caller's function has to outlive the parser.
    const ShaderText::Include& m_include;
    ShaderText m_result;
    std::string m_shared;
    std::vector<std::string> m_passShared;
    std::set<std::string> m_included;
    Stage m_stage = Stage::Shared;
    int m_line = 0;
};

} // namespace

ShaderText ShaderText::Parse(std::string_view text, const Include& include)
{
    Parser parser(include);
    parser.Read(text);
    return parser.Finish();
}

} // namespace engine
