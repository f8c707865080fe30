// What texts cost when they change. Each is turned into UTF-16 on the way, which takes a buffer from the heap.
#include "Allocations.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "support/Folders.h"
#include "text/Localisation.h"
#include "text/RegisterTypes.h"
#include "text/layout/SmartTextGenerator.h"

#include <array>

namespace
{

/// The game's own font and texts, in a box of the usual size.
class Page
{
public:
    // The engine already runs here, because members are built before this body, so the font can be
    // loaded from its content folder.
    Page()
    {
        m_settings.font = engine::Resources::Load<engine::Font>("Fonts/Main");
        m_settings.fontSize = 28;
        m_settings.richText = true;
        m_settings.generationExtents = {480, 90};
    }

    /// Texts that change places, so that none is found laid out already.
    void Measure(benchmark::State& state, const std::array<std::string, 2>& texts)
    {
        // The index flips before each use: the first call takes texts[1], the next texts[0], then
        // texts[1] again. Two calls in a row thus get the same words only if the caller passed the
        // same text twice.
        size_t next = 0;
        ::Measure(state, [&] {
            m_generator.Populate(texts[next ^= 1], m_settings, nullptr);
            return m_generator.CharacterCount();
        });
        // Read once after the timing, so it counts the characters of whichever text was laid out
        // last.
        state.counters["letters"] = m_generator.CharacterCount();
    }

    // Open to the benchmarks, which change it between building the page and measuring.
    SmartTextGenerationSettings m_settings;

private:
    static engine::EngineSettings Settings()
    {
        // Runs while m_engine is being initialised, so the types are registered before the engine
        // is built.
        RegisterTextTypes();
        engine::EngineSettings settings;
        settings.contentFolder = (BuildRoot() / "content").string();
        return settings;
    }

    // Must stay above the generator: members are built in this order and destroyed in reverse, so
    // the engine outlives the generator.
    engine::Engine m_engine{Settings()};
    SmartTextGenerator m_generator;
};

// The callers build their Page first, so an engine with the content folder is there when the
// language is loaded.
std::array<std::string, 2> TextsIn(std::string_view language)
{
    Localisation::Instance()->SwitchLanguage(language, false);
    return {Localisation::Translate("LOADING_TIP_000"), Localisation::Translate("LEVEL_DESC_01_04")};
}

void LayOutANumber(benchmark::State& state)
{
    // The unnamed page lives until the end of this statement, and so through the whole
    // measurement.
    Page().Measure(state, {"1,249m", "1,250m"});
}
BENCHMARK(LayOutANumber);

void LayOutATip(benchmark::State& state)
{
    Page page;
    page.Measure(state, TextsIn("english"));
}
BENCHMARK(LayOutATip);

void LayOutAnArabicTip(benchmark::State& state)
{
    Page page;
    page.m_settings.bidiMode = BidiMode::RightToLeft;
    page.Measure(state, TextsIn("arabic"));
}
BENCHMARK(LayOutAnArabicTip);

void LayOutATipInItsBestSize(benchmark::State& state)
{
    Page page;
    // Lets the generator look for a size between the two limits below, instead of taking the
    // page's 28 as given.
    page.m_settings.resizeTextForBestFit = true;
    page.m_settings.resizeTextMinSize = 20;
    page.m_settings.resizeTextMaxSize = 32;
    page.Measure(state, TextsIn("english"));
}
BENCHMARK(LayOutATipInItsBestSize);

void LayOutMarkup(benchmark::State& state)
{
    Page().Measure(state, {"Level <b>7</b> <c=#ffb347><s=1.5>1,250</s></c>", "Level <b>8</b> <i>new</i>"});
}
BENCHMARK(LayOutMarkup);

void AskForAnUnchangedText(benchmark::State& state)
{
    // The flip between the two texts changes nothing here, so every call after the first asks for
    // the words and settings of the one before.
    Page page;
    const std::string text = TextsIn("english").front();
    page.Measure(state, {text, text});
}
BENCHMARK(AskForAnUnchangedText);

void TranslateAKey(benchmark::State& state)
{
    // Not used by name, but it keeps the engine and its content alive while the keys are looked
    // up.
    Page page;
    Measure(state, [] { return Localisation::Translate("GENERAL_GOLD"); });
}
BENCHMARK(TranslateAKey);

void SwitchTheLanguage(benchmark::State& state)
{
    Page page;
    Measure(state, [] { return Localisation::Instance()->SwitchLanguage("german", false); });
}
BENCHMARK(SwitchTheLanguage);

} // namespace

BENCHMARK_MAIN();
