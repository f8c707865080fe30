#include "support/Folders.h"

#include "engine/picture/Image.h"

#include <gmock/gmock.h>

#include <array>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <set>

using engine::Image;
using testing::HasSubstr;

namespace
{

/// Runs the game as a player would, but without a window.
class ProgramTest : public testing::Test
{
protected:
    ProgramTest()
    {
        std::filesystem::remove_all(m_folder);
        std::filesystem::create_directories(m_folder);
    }

    struct Outcome
    {
        int status;
        std::string output; // what it printed, errors and warnings included
    };
    Outcome Run(const std::string& options) const
    {
        const std::string command =
            BuildRoot().string() + "/cold-mile --headless --data " + (m_folder / "data").string() + ' ' + options;
        FILE* pipe = popen((command + " 2>&1").c_str(), "r");
        Outcome outcome{-1, {}};
        std::array<char, 4096> part;
        while (const size_t size = std::fread(part.data(), 1, part.size(), pipe))
            outcome.output.append(part.data(), size);
        outcome.status = pclose(pipe);
        return outcome;
    }

    const std::filesystem::path m_folder = ScratchFolder() / "program";
};

} // namespace

TEST_F(ProgramTest, PlaysALevelByScriptWithCleanLogAndPicture)
{
    std::ofstream(m_folder / "hands") << R"(
5.0 hold D
5.3 release D
5.5 press Space
6.0 click 900 400            # a shot
6.5 press R
7.0 touch 0 began 130 130    # the stick
7.1 touch 0 moved 60 130
7.4 touch 0 ended 60 130
)";
    const std::filesystem::path picture = m_folder / "last.png";
    const Outcome outcome =
        Run("--level Level02 --seconds 8 --input " + (m_folder / "hands").string() + " --picture " + picture.string());
    EXPECT_EQ(outcome.status, 0);
    EXPECT_EQ(outcome.output, "");

    std::ifstream file(picture, std::ios::binary);
    const std::vector<uint8_t> png{std::istreambuf_iterator<char>(file), {}};
    const Image image = Image::FromPng(png);
    EXPECT_EQ(image.width, 1280);
    EXPECT_EQ(image.height, 720);
    std::set<uint32_t> colours;
    for (size_t i = 0; i + 3 < image.pixels.size(); i += 4)
        colours.insert(image.pixels[i] << 16 | image.pixels[i + 1] << 8 | image.pixels[i + 2]);
    EXPECT_GT(colours.size(), 5000u); // a lit scene, not a menu and not the sky alone
}

TEST_F(ProgramTest, SaysWhatIsWrongWithItsOptions)
{
    const std::array<std::array<std::string, 2>, 6> cases{{
        {"--quick", "--quick"},
        {"--seconds", "--seconds"},
        {"--seconds soon", "soon"},
        {"--scene Nowhere", "Nowhere"},
        {"--input " + (m_folder / "missing").string(), "missing"},
        {"--picture " + (m_folder / "no/folder.png").string(), "folder.png"},
    }};
    for (const auto& [options, named] : cases)
    {
        const Outcome outcome = Run(options);
        EXPECT_NE(outcome.status, 0) << options;
        EXPECT_THAT(outcome.output, HasSubstr(named)) << options;
    }
}

TEST_F(ProgramTest, BeginsWithTheDevelopersMenuWhereTheyAskForIt)
{
    const Outcome outcome = Run("--scene MenuDebug --seconds 12 --verbose");
    EXPECT_EQ(outcome.status, 0);
    EXPECT_THAT(outcome.output, HasSubstr("Entered debug screen at 1280 x 720"));
}
