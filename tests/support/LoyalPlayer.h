#pragma once

#include "content/weapons/WeaponKinds.h"
#include "game/StoryRun.h"
#include "support/NewPlayer.h"

#include <map>
#include <optional>
#include <set>
#include <string>

class WeaponDefinition;

/// A new player who stays. Once the tutorial leaves them alone, they take the road on which they are sent, carry the
/// best weapons that they have, and spend what they earn on these. Who loses a stage tries again, then sees to better
/// weapons, and only then goes back to an easier one.
class LoyalPlayer : public NewPlayer
{
public:
    enum class Road
    {
        Story,
        Stars, // all of the chapter that lacks fewest, and then its elite stages
        SideStory,
        Event,
        Daily,
    };

    explicit LoyalPlayer(SteppedGame& game) : NewPlayer(game) {}

    void Take(Road road) { m_road = road; }
    void Play() override;
    bool Learns = true; // to use weapons as they are meant to be

    // Of the stages of the story, counted through
    const std::map<int, int>& Runs() const { return m_runs; }
    int StepsBack() const { return m_stepsBack; } // because the newest was too hard

protected:
    engine::SceneObject* Choose(const std::vector<engine::SceneObject*>& controls) override;
    void Press(engine::SceneObject& control) override;
    /// Lists show what lies further down when the wheel is turned.
    static void ScrollTo(const engine::SceneObject& card);

private:
    using Controls = std::vector<engine::SceneObject*>;

    bool Write();
    bool WatchEnding();

    engine::SceneObject* ChooseAfterLoss() const;
    engine::SceneObject* ChooseOnMap() const;
    engine::SceneObject* ChooseInArmory() const;
    engine::SceneObject* ChooseWeapons(const Controls& controls) const;
    int LikingFor(const WeaponDefinition& weapon) const;
    void ReadChallenges();
    void NoteRun();
    static bool IsOnNewest();

    bool IsOnWay(std::string_view screen) const;
    StoryStage StageToPlay() const;
    /// One of those that they carry, if there is gold for it.
    const WeaponDefinition* WeaponToImprove() const;

    Road m_road = Road::Story;
    std::set<std::string> m_carried;
    std::optional<WeaponClass> m_wantedClass; // by a challenge
    std::map<int, int> m_runs;
    int m_losses = 0; // of the newest stage, since it was opened
    int m_stepsBack = 0;
    bool m_wantsEasierStage = false;
};
