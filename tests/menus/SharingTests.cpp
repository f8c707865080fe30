#include "engine/assets/Folders.h"
#include "engine/picture/Image.h"
#include "engine/picture/Picture.h"
#include "support/MenuTour.h"
#include "support/StartedGame.h"

#include <gmock/gmock.h>

#include <fstream>
#include <set>

namespace
{

class SharedCard : public StartedGameTest
{
protected:
    SharedCard() : StartedGameTest({.display = engine::EngineSettings::Display::OffScreen, .online = true})
    {
        engine::Picture::SetDrawing(false);
        StartMenus();
    }
};

TEST_F(SharedCard, LiesAsAPictureWhereTheAlertSays)
{
    MenuTour tour(*this);
    tour.GoTo(*std::ranges::find(tour.Stops(), "WeaponSharePopup", &MenuTour::Stop::name));
    engine::Picture::SetDrawing(true);
    Step(3);
    Click("WeaponSharePopup/Controls/Share");
    ASSERT_TRUE(StepUntil([] { return CanClick("Alert(Clone)/Panel/Buttons/First"); }));

    const std::string text = testing::PrintToString(TextsOf("Alert(Clone)"));
    std::filesystem::path picture;
    for (const auto& file : std::filesystem::directory_iterator(engine::CacheFolder()))
        if (text.find(file.path().string()) != std::string::npos)
            picture = file;
    ASSERT_FALSE(picture.empty()) << text;
    std::ifstream file(picture, std::ios::binary);
    const std::vector<uint8_t> png(std::istreambuf_iterator<char>(file), {});
    const engine::Image image = engine::Image::FromPng(png);
    EXPECT_GE(image.width, 600);
    EXPECT_GE(image.height, 300);
    std::set<uint32_t> colours;
    for (size_t at = 0; at + 4 <= image.pixels.size(); at += 4)
        colours.insert(uint32_t{image.pixels[at]} << 16 | uint32_t{image.pixels[at + 1]} << 8 | image.pixels[at + 2]);
    EXPECT_GT(colours.size(), 1000u) << "there is a weapon in it";
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

} // namespace
