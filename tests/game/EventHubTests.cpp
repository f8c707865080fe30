#include "game/StaticGameEventHub.h"

#include "engine/Probe.h"
#include "presentation/cutscenes/CutsceneType.h"

using engine::test::Lines;
using engine::test::Story;
using engine::test::TakeStory;

namespace
{

TEST(EventHub, CutscenesAreAnnouncedBeforeTheirKind)
{
    const engine::Subscription listeners[] = {
        StaticGameEventHub::OnIntroCutsceneStarted.Add([] { Story().push_back("intro"); }),
        StaticGameEventHub::OnOutroCutsceneStarted.Add([] { Story().push_back("outro"); }),
    };
    EXPECT_FALSE(StaticGameEventHub::InvokeCutsceneStarted(CutsceneType::Intro)) << "only the kind has a listener";
    EXPECT_EQ(TakeStory(), Lines{"intro"});

    const auto any = StaticGameEventHub::OnCutsceneStarted.Add([] { Story().push_back("any"); });
    EXPECT_TRUE(StaticGameEventHub::InvokeCutsceneStarted(CutsceneType::Outro));
    EXPECT_TRUE(StaticGameEventHub::InvokeCutsceneStarted(static_cast<CutsceneType>(7)));
    EXPECT_EQ(TakeStory(), (Lines{"any", "outro", "any"}));
}

} // namespace
