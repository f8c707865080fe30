// Mixes whole runs to files through the game's own mixer, the whole and its parts, and tells how loud each is.
//
//     bench_Mix [level [folder [seconds]]]
//
// Without a level it measures the music alone, at each intensity of a run, and the seams of all loops.
#include "Mixdown.h"
#include "Stages.h"
#include "content/bundles/AssetBundleManager.h"
#include "engine/assets/AssetBundle.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundSet.h"
#include "presentation/sound/InGameAudio.h"
#include "support/BossHunter.h"
#include "ui/hud/RetryPopup.h"

#include <cstdio>
#include <cstdlib>
#include <set>
#include <string>

using engine::Sound;

namespace
{

// A share of the sound that gets a take and a file of its own. Groups are named by their full path
// in the mixer.
struct Part
{
    const char* name;
    std::vector<std::string> groups; // empty: all
};

// The order is that of the printed lines. HearOnly goes through this table to know what to mute,
// so a group added here falls silent in the takes of the other named parts.
const Part Parts[] = {
    {"whole", {}},
    {"music", {"Audio/Music"}},
    {"shots", {"Audio/SoundFX/Weapons"}},
    {"zombies", {"Audio/SoundFX/Zombies"}},
    {"player", {"Audio/SoundFX/Player", "Audio/SoundFX/Footstep"}},
    {"air", {"Audio/SoundFX/Environment"}},
};

// Works by muting the rest rather than by raising what is wanted, so the part keeps the level that
// it has in the whole. The names are dereferenced unchecked: the mixer has to know each of them.
void HearOnly(const std::vector<std::string>& groups)
{
    if (groups.empty())
        return;
    for (const Part& part : Parts)
        for (const std::string& group : part.groups)
            if (std::ranges::find(groups, group) == groups.end())
                Sound::Mixer().SetOwnVolume(*Sound::Mixer().FindGroup(group), 0.0f);
    // No part lists these, so the loop above cannot reach them. Without this they would sound in
    // the music, the shots and each other part; as it is, only the whole has them.
    for (const char* group : {"Audio/SoundFX/Interface", "Audio/SoundFX/Companions", "Audio/SoundFX/Voices"})
        Sound::Mixer().SetOwnVolume(*Sound::Mixer().FindGroup(group), 0.0f);
}

/// The same run each time, whatever is heard of it.
Mixed PlayRun(const std::string& level, const Part& part, float seconds)
{
    // Declared before the game, and so destroyed after it: the device writes into it by reference.
    Mixed mixed;
    SteppedGame game({.frame = PhoneFrame});
    game.StartMenus();
    game.EnterRun(level);
    HearOnly(part.groups);
    // Set only after the run was entered, so the menus and the loading are not in the recording.
    Sound::System().SetDevice(std::make_unique<MixdownDevice>(mixed));
    BossHunter player;
    // Ends at the time limit, when the world is gone or when the popup to retry shows up, so a
    // take may be shorter than asked for. The column of seconds tells how long it became.
    for (float time = 0.0f; time < seconds && SteppedGame::World() && !engine::FindComponent<RetryPopup>();
         time += PhoneFrame)
    {
        player.Play();
        game.Step();
    }
    // Replaces the device that writes into the array, before the array is handed out.
    Sound::System().SetDevice(std::make_unique<engine::SoundDevice>());
    return mixed;
}

void MeasureRun(const std::string& level, const std::filesystem::path& folder, float seconds)
{
    std::filesystem::create_directories(folder);
    std::printf("%-10s %8s %9s %9s %9s %9s\n", level.c_str(), "peak", "mean", "loudest", "> 200 Hz", "seconds");
    for (const Part& part : Parts)
    {
        // One full playthrough for each part: six parts at the usual 300 seconds make up to half
        // an hour of game time.
        const Mixed mixed = PlayRun(level, part, seconds);
        // The loudest column takes the loudest twentieth: of 300 seconds, which are 3000 tenths,
        // the 150 strongest. The array holds two values per moment, hence the halving for the
        // seconds.
        std::printf("%-10s %8.1f %9.1f %9.1f %9.1f %9.1f\n", part.name, PeakOf(mixed), LoudnessOf(mixed),
                    LoudnessOf(mixed, 0.05), LoudnessOf(Above(mixed, 200.0)),
                    static_cast<double>(mixed.size()) / 2 / MixRate);
        SaveWav(mixed, folder / (level + "-" + part.name + ".wav"));
    }
}

// Needs a game in which nothing else sounds, as main prepares it: whatever the mixer plays
// meanwhile is recorded too.
void MeasureMusic(SteppedGame& game, const std::filesystem::path& folder)
{
    std::filesystem::create_directories(folder);
    std::printf("%-34s %8s %9s %9s\n", "music", "peak", "mean", "> 200 Hz");
    for (const std::string event :
         {"Music/RunIntensityStartTrack0", "Music/RunIntensityLowTrack0", "Music/RunIntensityMediumTrack0",
          "Music/RunIntensityHighTrack0", "Music/RunIntensityEndTrack0", "Music/MusicStab"})
    {
        constexpr int Frames = 1200; // 40 seconds
        Mixed mixed;
        Sound::System().SetDevice(std::make_unique<MixdownDevice>(mixed));
        Sound::Post(event, engine::SoundAction::Play);
        game.Step(Frames);
        Sound::Post(event, engine::SoundAction::Stop);
        // The recorder still runs for these 120 frames, 4 seconds, so what sounds after the stop
        // is in the file and counts in the mean.
        game.Step(Frames / 10);
        Sound::System().SetDevice(std::make_unique<engine::SoundDevice>());
        std::printf("%-34s %8.1f %9.1f %9.1f\n", event.c_str(), PeakOf(mixed), LoudnessOf(mixed),
                    LoudnessOf(Above(mixed, 200.0)));
        // Drops the path before the slash: Music/MusicStab becomes MusicStab.wav.
        SaveWav(mixed, folder / (event.substr(event.find('/') + 1) + ".wav"));
    }
}

/// The step from the end of a loop to its beginning, as often as large as its largest other step. Above 1 it clicks.
float SeamOf(const engine::SoundSamples& loop)
{
    const std::vector<int16_t> samples = loop.Read();
    const auto channels = static_cast<size_t>(loop.Channels());
    // The subtraction is done in int, so even a step from -32768 to 32767 does not overflow.
    const auto step = [&](size_t from, size_t to) { return std::abs(static_cast<float>(samples[to] - samples[from])); };
    float largest = 1.0f;
    // Channels lie side by side, so the value before in the same channel is that many places back.
    // With two channels, index 2 is compared with 0 and 3 with 1.
    for (size_t i = channels; i < samples.size(); ++i)
        largest = std::max(largest, step(i - channels, i));
    float seam = 0.0f;
    // From the last value of each channel to its first; the worst channel counts.
    for (size_t channel = 0; channel < channels; ++channel)
        seam = std::max(seam, step(samples.size() - channels + channel, channel));
    // The floor is 65.5 units. In a quiet loop whose largest step is 20, a seam of 40 gives 40 /
    // 65.5 = 0.61 and not 2.
    return seam / std::max(largest, 0.002f * 32768.0f); // smaller steps are not heard
}

// A clip repeats if its node or one above it loops, so the flag is handed down. It is passed by
// value: a looping node does not mark its siblings.
void FindLoops(const engine::SoundNode& node, bool loops, std::set<const engine::SoundSamples*>& found)
{
    loops = loops || node.loop;
    for (const auto& clip : node.clips)
        if (loops)
            found.insert(clip.get());
    for (const engine::SoundNode& child : node.children)
        FindLoops(child, loops, found);
}

/// Of all bundles that a run has loaded.
void MeasureSeams()
{
    size_t count = 0;
    float worst = 0.0f;
    for (const char* const bundle : {"audio", "level_audio", "weapons"})
        for (const engine::SoundSet* const set : AssetBundleManager::Instance()->LoadAllAsset<engine::SoundSet>(bundle))
        {
            // A set, since several events may use the same clip; it is measured once for each
            // SoundSet.
            std::set<const engine::SoundSamples*> loops;
            for (const auto& event : set->GetEvents())
                for (const engine::SoundNode& node : event->sequence)
                    FindLoops(node, false, loops);
            for (const engine::SoundSamples* const loop : loops)
            {
                const float seam = SeamOf(*loop);
                worst = std::max(worst, seam);
                // Listed from half of what clicks, so that near cases show up too.
                if (seam > 0.5f)
                    std::printf("%s: a loop of %.2f s has a seam of %.2f\n", set->Path().c_str(), loop->Seconds(),
                                static_cast<double>(seam));
            }
            count += loops.size();
        }
    std::printf("%zu loops, largest seam %.2f of the largest step within\n", count, static_cast<double>(worst));
}

} // namespace

int main(int count, char** arguments)
{
    // An empty level counts as none, so the music can be measured into a chosen folder by passing
    // "" first.
    const std::string level = count > 1 ? arguments[1] : "";
    const std::filesystem::path folder = count > 2 ? arguments[2] : ".";
    if (!level.empty())
    {
        MeasureRun(level, folder, count > 3 ? std::strtof(arguments[3], nullptr) : 300.0f);
        return 0;
    }
    SteppedGame game({.frame = PhoneFrame});
    game.StartMenus();
    // MeasureSeams depends on this run, which brings in the bundles that it reads.
    game.EnterRun("Level01");
    GameContext::Instance()->InGameAudio->StopRunMusic();
    engine::DestroyNow(GameContext::Instance()->InGameAudio.get()); // or it would begin again
    // Gives sounds that are still playing time to end before the first recording.
    game.Step(100);
    Sound::Mixer().SetOwnVolume(*Sound::Mixer().FindGroup("Audio/SoundFX"), 0.0f);
    MeasureMusic(game, folder);
    MeasureSeams();
}
