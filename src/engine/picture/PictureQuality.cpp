/*
 * Holds the table of quality levels and copies the chosen one into the live settings. Select
 * overwrites the whole of Picture::Quality, so settings changed singly before are lost, while the
 * table itself stays constant. Keywords reads whichever settings it is called on, changed or not.
 */
#include "engine/picture/PictureQuality.h"

#include "engine/picture/Picture.h"
#include "engine/picture/drawing/PictureModule.h"

#include <array>

namespace engine
{

namespace
{

struct Level
{
    const char* name;
    PictureQuality settings;
};

// Phones of every age run the first one, so it draws each thing once and has nothing to finish.
const std::array<Level, 4> Levels = {{
    {"Good",
     {.samples = 1,
      .finishing = false,
      .bloom = false,
      .fogBanks = false,
      .shadowSize = 1024,
      .softShadows = false,
      .lateShadows = true,
      .shadowDistance = 36.0f,
      .lodBias = 0.5f,
      .lamps = 2,
      .textureLimit = 1}},
    {"Beautiful", {.samples = 1, .bloom = false, .softShadows = false, .shadowDistance = 45.0f, .lodBias = 0.85f}},
    {"Fantastic", {}},
    {"Max", {.shadowSize = 3584, .shadowDistance = 60.0f, .lodBias = 1.5f}},
}};
// Counted from 0, this is "Fantastic", whose settings are the struct's defaults, so Selected fits
// them before anything is selected.
constexpr int Standard = 2;

int g_selected = Standard;

} // namespace

std::vector<std::string_view> PictureQuality::Keywords() const
{
    std::vector<std::string_view> keywords;
    // The first level gives GRADED and SHADOWS, the third only SOFT_SHADOWS.
    if (!finishing)
        keywords.push_back("GRADED");
    if (shadowSize > 0)
        keywords.push_back(softShadows ? "SOFT_SHADOWS" : "SHADOWS");
    return keywords;
}

const std::vector<std::string>& QualityLevels::Names()
{
    static const std::vector<std::string> names = [] {
        std::vector<std::string> all;
        for (const Level& level : Levels)
            all.emplace_back(level.name);
        return all;
    }();
    return names;
}

const PictureQuality& QualityLevels::Settings(int level)
{
    // A level outside the table throws std::out_of_range; a negative one turns into a huge index
    // and throws as well.
    return Levels.at(static_cast<size_t>(level)).settings;
}

void QualityLevels::Select(int level)
{
    // A bad level throws before anything is assigned, so settings and selection both stay as they
    // were.
    PictureQuality& quality = Picture::Quality() = Settings(level);
    // Several samples would take them longer than all the rest.
    const PictureModule* module = PictureModule::Current();
    if (module && module->DrawsInSoftware() && quality.samples > 1)
    {
        // Changes the live settings only. On a software driver "Fantastic" thus runs with 1 sample
        // and smoothed edges, though Settings(2) still says 4.
        quality.samples = 1;
        quality.smoothsEdges = true;
    }
    g_selected = level;
}

int QualityLevels::Selected()
{
    return g_selected;
}

} // namespace engine
