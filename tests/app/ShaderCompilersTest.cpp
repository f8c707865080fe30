#include "engine/picture/ShaderCompilers.h"
#include "engine/Engine.h"
#include "engine/assets/AssetBundle.h"
#include "engine/device/Device.h"
#include "engine/picture/Shader.h"
#include "engine/picture/ShaderSet.h"
#include "support/ColdShaders.h"

#include <gmock/gmock.h>

#include <ctime>

using namespace engine;

namespace
{

/// Seconds that it takes this thread.
double WarmUp(const std::string& keyword)
{
    const auto now = [] {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
    };
    const double before = now();
    Picture::WarmUp(Shader::BuiltIn("Lit"), std::vector{keyword});
    return now() - before;
}

class ShaderCompilersTest : public testing::Test
{
protected:
    void SetUp() override
    {
        if (!Device::Get().drawsInSoftware)
            GTEST_SKIP() << "a graphics card needs no help";
    }

    const ColdShaders m_cold;
    Engine m_engine{Settings()};

private:
    static EngineSettings Settings()
    {
        EngineSettings settings;
        settings.display = EngineSettings::Display::OffScreen;
        settings.contentFolder = BuildRoot() / "content";
        return settings;
    }
};

} // namespace

TEST_F(ShaderCompilersTest, LeaveLittleToDo)
{
    ShaderCompilers compilers;
    compilers.Add(Shader::BuiltIn("Lit"), std::vector<std::string>{"SKINNED"}, ShaderUse::Common);
    const auto compiling = compilers.Start();
    ASSERT_TRUE(compiling);
    while (!compiling->Done())
        m_engine.Step(0.02f);
    EXPECT_EQ(compilers.Progress(), 1.0f);

    WarmUp("GLOSS"); // with all that the first one needs
    const double known = WarmUp("SKINNED");
    EXPECT_LT(3 * known, WarmUp("HELD"));
}

/// What sways is drawn with a shader of its own only in the wind, so that nobody can tell by that one.
TEST_F(ShaderCompilersTest, AreAskedForNewShadersInStillAirToo)
{
    const auto* set =
        AssetBundle::LoadFromFile(BuildRoot() / "content/AssetBundles/shader")->Load<ShaderSet>("TorchShaderVariants");
    Picture::WarmUp(Shader::BuiltIn("Water"), std::vector<std::string>{"MOVING", "TINTED"}); // known from the marsh
    EXPECT_TRUE(set->IsNew());
}
