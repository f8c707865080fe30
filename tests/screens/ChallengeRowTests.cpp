/*
 * Checks what a challenge row shows for given progress, on the same widget that the results
 * screen's item component drives. The constructor boots the game as far as its context and
 * instantiates the row; Init feeds it numbers, and Look turns the active children into a short
 * text. One row and one challenge definition serve a whole test, so each Init also has to clear
 * away what the one before it showed.
 */
#include "support/StartedGame.h"

#include "content/challenges/ChallengeDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/controls/Images.h"
#include "engine/objects/Objects.h"
#include "screens/menu/results/ResultsChallengeItemUI.h"
#include "text/SmartText.h"

namespace
{

/// The row as screens get it.
class ChallengeRow : public StartedGameTest
{
protected:
    ChallengeRow()
    {
        engine::Scenes::Load("Boot");
        StepUntil([] { return GameContext::Initialised(); });
        m_row = engine::Instantiate(*engine::Resources::Load<engine::SceneObject>("Widgets/ChallengeRow"));
        // The key and the ten repetitions together make the label "Kill 10 zombies" that is
        // expected below.
        m_challenge.m_stringKey = "CHALLENGE_KILL";
        m_challenge.m_repetitions = 10;
    }

    void Init(int completions, bool previouslyCompleted, float progress, int target)
    {
        m_row->GetComponent<ResultsChallengeItemUI>()->Init(&m_challenge, completions, previouslyCompleted, progress,
                                                            target, true, false);
    }
    /// What shows besides the description, from the left.
    std::string Look() const
    {
        // Each part but the last ends in a space, so a row with nothing but its star reads "star
        // ". The ring counts as full when its Part is hidden.
        std::string look;
        const auto shows = [&](const char* name) { return m_row->FindChild(name)->ActiveSelf(); };
        if (shows("Star"))
            look += "star ";
        if (shows("Ring"))
            look += m_row->FindChild("Ring")->FindChild("Part")->ActiveSelf() ? "ring " : "full ring ";
        if (shows("Progress"))
            look += m_row->FindChild("Progress")->GetComponent<SmartText>()->GetText() + ' ';
        return look + (shows("Gold") ? "gold" : "");
    }

    engine::SceneObject* m_row;
    ChallengeDefinition m_challenge;
};

TEST_F(ChallengeRow, ShowsHowFarTheChallengeIs)
{
    const struct
    {
        int completions;
        bool previouslyCompleted;
        float progress;
        int target;
        const char* look;
        const char* why;
    } cases[] = {
        {0, false, 6, 10, "ring 6/10 gold", "on the way"},
        {0, false, 0, 1, "ring gold", "once is not counted"},
        {1, false, 2, 4, "star full ring 6/4 gold", "done, and on the way to the next time"},
        {0, true, 0, 10, "star ", "done before"},
    };
    for (const auto& test : cases)
    {
        Init(test.completions, test.previouslyCompleted, test.progress, test.target);
        EXPECT_EQ(Look(), test.look) << test.why;
    }
    Init(0, false, 6, 10);
    // 6 of 10 fills the ring to 0.6.
    EXPECT_FLOAT_EQ(m_row->FindChild("Ring")->FindChild("Part")->GetComponent<engine::SpriteImage>()->FillAmount(),
                    0.6f);
    EXPECT_EQ(m_row->FindChild("Label")->GetComponent<SmartText>()->GetText(), "Kill 10 zombies");

    // With an upper limit finished rounds are not added: the same numbers that gave 6/4 now give
    // 2/4.
    m_challenge.m_amountType = ChallengeDefinition::ChallengeAmountType::LESS_THAN_OR_EQUAL_TO;
    Init(1, false, 2, 4);
    EXPECT_EQ(Look(), "star full ring 2/4 gold") << "not more than so often";

    // Without a challenge the whole row is hidden.
    m_row->GetComponent<ResultsChallengeItemUI>()->Init(nullptr, 0, false, 0, 0, true, true);
    EXPECT_FALSE(m_row->ActiveSelf());
}

} // namespace
