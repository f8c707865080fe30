/*
 * Drives the sound system with a device that records instead of playing. Tests post actions by
 * event name and move time on with Frames; the system then starts, changes and stops voices on the
 * device, and the recorded map shows what a player would hear. That map, the positions of objects
 * and the presence of an output belong to the fixture, so a test can change the world between two
 * frames. What is active and what is heard are asked separately, since a sound can go on unheard.
 */
#include "engine/sound/SoundSystem.h"

#include "engine/data/Json.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <map>

namespace engine
{
namespace
{

/// Keeps what a real device would let the player hear.
class ListeningDevice final : public SoundDevice
{
public:
    // The samples are a plain pointer, used to tell clips apart; the fixture's m_clips keeps them
    // alive.
    struct Heard
    {
        const SoundSamples* samples;
        double offset;
        SoundVoiceState state;
    };

    explicit ListeningDevice(std::map<Voice, Heard>& heard) : m_heard(heard) {}
    // The map belongs to the fixture, so the voices of a device that goes away must be taken out
    // here.
    ~ListeningDevice() override { m_heard.clear(); }

    bool Lost() const override { return m_lost; }
    void Lose() { m_lost = true; }
    std::optional<Voice> Start(const std::shared_ptr<const SoundSamples>& samples, bool, double offset,
                               const SoundVoiceState& state) override
    {
        // Numbers rise and are not used again, so the map lists voices in the order in which they
        // started, across one device's life.
        m_heard[++m_last] = {samples.get(), offset, state};
        return m_last;
    }
    // Throws for a voice that was stopped or never started, so a late change fails the test.
    void Change(Voice voice, const SoundVoiceState& state) override { m_heard.at(voice).state = state; }
    void Stop(Voice voice) override { m_heard.erase(voice); }
    void Release(Voice voice) override { m_heard.erase(voice); }

private:
    std::map<Voice, Heard>& m_heard;
    Voice m_last = 0;
    bool m_lost = false;
};

class SoundSystemTest : public testing::Test
{
protected:
    static constexpr float Frame = 0.1f;

    SoundSystemTest()
    {
        // At 1000 values a second "short" has 250 values and lasts two and a half frames.
        for (const auto& [name, seconds] :
             std::map<std::string, float>{{"short", 0.25f}, {"long", 1}, {"other", 1}, {"speech", 5}})
            m_clips[name] = SoundSamples::FromValues(std::vector<float>(static_cast<size_t>(seconds * 1000)), 1000);
        const auto events = ReadSoundEvents(ParseJson(R"({"events": {
                "Short": "short",
                "Speech": "speech",
                "Long": {"play": "long", "range": [10, 100]},
                "Loop": {"play": "long", "loop": true, "range": [10, 100]},
                "Switched": {"switch": {"switch0": "short", "switch1": "long", "switch2": "other"}},
                "Engine": {"sequence": ["short", {"play": "long", "loop": true}, "other"]},
                "Birds": {"layers": [{"play": "long", "loop": true}, {"play": "short", "delay": 0.5, "again": 2}]},
                "Crowd": {"play": "long", "range": [10, 100], "mostHeard": 2}}})",
                                                      "test"),
                                            [this](const std::string& name) { return std::vector{m_clips.at(name)}; });
        for (const auto& event : events)
        {
            m_events[event->name] = event;
            m_system.Add(event);
        }
    }

    void Frames(int count)
    {
        for (int i = 0; i < count; ++i)
            m_system.Update(Frame);
    }

    // Names what sounds, oldest voice first, by comparing sample pointers. A clip that sounds
    // twice is listed twice.
    std::vector<std::string> HeardClips() const
    {
        std::vector<std::string> names;
        for (const auto& [voice, heard] : m_heard)
            for (const auto& [name, clip] : m_clips)
                if (clip.get() == heard.samples)
                    names.push_back(name);
        return names;
    }

    using Clips = std::vector<std::string>;

    // Stands before m_system, as do the other members that its callbacks use. Members are
    // destroyed in reverse order, so the map is still there when the last device clears it.
    std::map<SoundDevice::Voice, ListeningDevice::Heard> m_heard;
    // The system owns the device; this points to the one made last, so that a test can lose it.
    ListeningDevice* m_device = nullptr;
    bool m_outputThere = true;
    // Objects by their number. Taking one out tells the system that the object is gone.
    std::map<uint64_t, Vector3> m_world;
    std::map<std::string, std::shared_ptr<const SoundSamples>> m_clips;
    std::map<std::string, std::shared_ptr<const SoundEvent>> m_events;
    SoundSystem m_system{[this](uint64_t emitter) {
                             const auto found = m_world.find(emitter);
                             return found == m_world.end() ? std::nullopt : std::optional(found->second);
                         },
                         [this]() -> std::unique_ptr<SoundDevice> {
                             // No device stands for a machine without an output; the system asks
                             // again later.
                             if (!m_outputThere)
                                 return nullptr;
                             auto device = std::make_unique<ListeningDevice>(m_heard);
                             m_device = device.get();
                             return device;
                         }};
};

TEST_F(SoundSystemTest, IsActiveFromPostingUntilTheLastVoiceEnds)
{
    EXPECT_TRUE(m_system.Post("Short", SoundAction::Play));
    EXPECT_TRUE(m_system.IsActive("Short"));
    EXPECT_FALSE(m_system.IsActive("Short", 7)) << "on another object it is another sound";
    // The first frame begins the sound at 0, so 0.2 of its 0.25 seconds have passed after three.
    Frames(3); // the first one begins it
    EXPECT_TRUE(m_system.IsActive("Short"));
    m_system.Post("Short", SoundAction::Pause);
    // Two seconds, far longer than the clip: a pause must stop its clock too.
    Frames(20);
    EXPECT_TRUE(m_system.IsActive("Short"));
    EXPECT_EQ(HeardClips(), Clips());
    m_system.Post("Short", SoundAction::Resume);
    Frames(1);
    EXPECT_FALSE(m_system.IsActive("Short"));
}

TEST_F(SoundSystemTest, NameWithoutContentIsNeverActive)
{
    EXPECT_FALSE(m_system.Post("Unknown", SoundAction::Play));
    EXPECT_FALSE(m_system.IsActive("Unknown"));

    m_system.Post("Long", SoundAction::Play);
    // The fixture has added this event already, so it is now held twice and needs two removals.
    m_system.Add(m_events["Long"]);
    m_system.Remove(m_events["Long"]);
    EXPECT_TRUE(m_system.IsActive("Long")) << "another bank still has it";
    m_system.Remove(m_events["Long"]);
    // It ends with the last removal, before any frame has run.
    EXPECT_FALSE(m_system.IsActive("Long"));
    EXPECT_FALSE(m_system.Post("Long", SoundAction::Play));
    Frames(2);
    EXPECT_EQ(HeardClips(), Clips());
}

TEST_F(SoundSystemTest, SwitchAfterThePlayDecidesWhatSounds)
{
    m_system.Post("Switched", SoundAction::Play);
    m_system.Post("Switched", SoundAction::SetSwitch, 0, "switch1");
    m_system.Post("Switched", SoundAction::Play);
    m_system.Post("Switched", SoundAction::SetSwitch, 0, "switch2");
    Frames(1);
    // Both plays begin in this one frame, yet each keeps the switch that was posted after it: the
    // first "switch1", the second "switch2".
    EXPECT_EQ(HeardClips(), (Clips{"long", "other"}));

    // What already sounds keeps its variant; the next play takes the last switch, on this object only.
    m_world[7] = {};
    m_system.Post("Switched", SoundAction::SetSwitch, 0, "switch1");
    Frames(1);
    EXPECT_EQ(HeardClips(), (Clips{"long", "other"}));
    m_system.Post("Switched", SoundAction::Play);
    m_system.Post("Switched", SoundAction::Play, 7);
    Frames(1);
    // No switch was posted for object 7, so it plays the variant of "switch0".
    EXPECT_EQ(HeardClips(), (Clips{"long", "other", "long", "short"}));
}

TEST_F(SoundSystemTest, SequenceHoldsItsLoopUntilAdvanced)
{
    m_system.Post("Engine", SoundAction::Play);
    Frames(1);
    EXPECT_EQ(HeardClips(), Clips{"short"});
    // Three seconds, three times the length of "long", so the loop must have gone round.
    Frames(30);
    EXPECT_EQ(HeardClips(), Clips{"long"});
    m_system.Post("Engine", SoundAction::AdvanceSequence);
    Frames(1);
    EXPECT_EQ(HeardClips(), Clips{"other"});
    // With the frame before it this makes 1.2 seconds, more than "other" lasts.
    Frames(11);
    EXPECT_FALSE(m_system.IsActive("Engine"));
}

TEST_F(SoundSystemTest, APartIsDrawnAgainInStepUntilTheEventStops)
{
    const Clips alone{"long"};
    const Clips both{"long", "short"};
    m_system.Post("Birds", SoundAction::Play);
    // The second layer sounds from 0.5 to 0.75, then again every 2 seconds: 2.5 to 2.75, 4.5 to
    // 4.75. Four frames reach 0.3, before its first time.
    Frames(4);
    EXPECT_EQ(HeardClips(), alone);
    for (int time = 0; time < 3; ++time)
    {
        // 3 frames lead from 0.3 to 0.6. Later 17 and the 3 below make up one period of 20 frames.
        Frames(time == 0 ? 3 : 17);
        EXPECT_EQ(HeardClips(), both);
        Frames(3);
        EXPECT_EQ(HeardClips(), alone);
    }
    m_system.Post("Birds", SoundAction::Stop);
    // Longer than a period, so a part that still returned would have had its turn.
    Frames(25);
    EXPECT_EQ(HeardClips(), Clips());
    EXPECT_FALSE(m_system.IsActive("Birds"));
}

TEST_F(SoundSystemTest, SeekAfterPlayBeginsThere)
{
    m_system.Post("Long", SoundAction::Play);
    m_system.Post("Long", SoundAction::Seek, 0, 0.75f);
    Frames(1);
    ASSERT_EQ(m_heard.size(), 1u);
    EXPECT_DOUBLE_EQ(m_heard.begin()->second.offset, 0.75);
    // A quarter of a second is left of the clip after 0.75, which the frame above and these three
    // use up.
    Frames(3);
    EXPECT_FALSE(m_system.IsActive("Long"));

    m_system.Post("Long", SoundAction::Play);
    // A place before the start delays the sound, here by half a second.
    m_system.Post("Long", SoundAction::Seek, 0, -0.5f);
    Frames(4);
    EXPECT_EQ(HeardClips(), Clips()) << "it is still to come";
    Frames(3);
    EXPECT_EQ(HeardClips(), Clips{"long"});
}

TEST_F(SoundSystemTest, PartsThatReturnKeepTimeWhenItBeginsLater)
{
    m_system.Post("Birds", SoundAction::Play);
    m_system.Post("Birds", SoundAction::Seek, 0, 8.3f); // they are heard 0.5 seconds after each second one
    // Parts are due at 0.5, 2.5 and so on to 8.5. The first frame begins at 8.3, so two frames
    // reach 8.4, four 8.6 and eight 9.0, when the short clip is over.
    Frames(2);
    EXPECT_EQ(HeardClips(), Clips{"long"});
    Frames(2);
    EXPECT_EQ(HeardClips(), (Clips{"long", "short"}));
    Frames(4);
    EXPECT_EQ(HeardClips(), Clips{"long"});
}

TEST_F(SoundSystemTest, LoopSoundsOncePerObjectAndEndsWithIt)
{
    m_world[7] = {};
    m_system.Post("Loop", SoundAction::Play, 7);
    Frames(2);
    m_system.Post("Loop", SoundAction::Play, 7);
    m_system.Post("Long", SoundAction::Play, 7);
    Frames(2);
    // The second play of the loop adds no voice: one is the loop, the other "Long".
    EXPECT_EQ(m_heard.size(), 2u);

    m_world.erase(7);
    Frames(2);
    EXPECT_EQ(m_heard.size(), 1u) << "a single sound is heard out where its object was";
    EXPECT_FALSE(m_system.IsActive("Loop", 7));
}

TEST_F(SoundSystemTest, StateOutlivesTheDevice)
{
    m_system.Post("Speech", SoundAction::Play);
    m_system.Post("Loop", SoundAction::Play);
    Frames(2);
    // Must be set before the device is lost, or the system could open a new one at once.
    m_outputThere = false;
    m_device->Lose();
    Frames(3);
    EXPECT_TRUE(m_heard.empty());
    EXPECT_TRUE(m_system.IsActive("Speech"));

    m_outputThere = true;
    Frames(15); // an output is looked for from time to time
    ASSERT_EQ(m_heard.size(), 2u);
    // Found by its length, as the loop's clip lasts 1 second.
    const auto speech = std::ranges::find_if(m_heard, [&](auto& e) { return e.second.samples->Seconds() == 5.0; });
    EXPECT_GT(speech->second.offset, 1.0) << "it goes on where it would be by now";
}

TEST_F(SoundSystemTest, DistanceAndLimitsChooseWhatIsHeard)
{
    for (uint64_t i = 1; i <= 5; ++i)
    {
        // The crowd stands at 15, 30, 45, 60 and 75, all within the range of 100, but at most 2 of
        // them may be heard. The loop at 101 is just out of range.
        m_world[i] = {static_cast<float>(i) * 15.0f, 0, 0};
        m_system.Post("Crowd", SoundAction::Play, i);
    }
    m_world[6] = {101, 0, 0};
    m_system.Post("Loop", SoundAction::Play, 6);
    Frames(2);
    ASSERT_EQ(m_heard.size(), 2u) << "the two nearest of the crowd, and nothing that is out of range";
    // The voice started first belongs to the nearest one, at 15, and must be louder than the one
    // at 30.
    EXPECT_GT(m_heard.begin()->second.state.gain, std::next(m_heard.begin())->second.state.gain);

    m_system.SetListener({100, 0, 0}, Vector3::Forward(), Vector3::Up());
    Frames(1);
    // From x = 100 the nearest of the crowd are those at 75 and 60. The loop is now 1 away, which
    // makes the third voice.
    ASSERT_EQ(m_heard.size(), 3u);
    for (const auto& [voice, heard] : m_heard)
        EXPECT_GE(heard.state.place->position.x, 60.0f);
    EXPECT_TRUE(m_system.IsActive("Crowd", 1)) << "what is not heard goes on all the same";
}

TEST_F(SoundSystemTest, MixerPitchStretchesTime)
{
    m_system.SetMixer(
        SoundMixer(ParseJson(R"({"groups": {"Audio": {}}, "values": {"Pitch": {"pitch": "Audio"}}})", "test")));
    m_system.Mixer().SetValue("Pitch", 0.5f);
    m_system.Post("Short", SoundAction::Play);
    // The first frame begins the sound, so 0.4 seconds have passed. At half speed that is 0.2 of
    // the clip's 0.25; the sixth frame reaches the end.
    Frames(5);
    EXPECT_TRUE(m_system.IsActive("Short"));
    EXPECT_FLOAT_EQ(m_heard.begin()->second.state.pitch, 0.5f);
    Frames(1);
    EXPECT_FALSE(m_system.IsActive("Short"));
}

} // namespace
} // namespace engine
