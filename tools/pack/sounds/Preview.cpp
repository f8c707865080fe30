/*
 * Renders a sound file from the command line and writes its clips as 16-bit WAV files, printing
 * the length and loudness of each. The data read by ReadSoundFile goes to RenderClips, and each
 * finished clip to WriteWav. An exception on the way ends the run with 1 and its message, while
 * files already written stay.
 */
#include "pack/sounds/SoundRecipe.h"

#include <sndfile.h>

#include <cmath>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>

namespace
{

std::string ReadText(const std::string& file)
{
    std::ifstream input(file);
    return {std::istreambuf_iterator<char>(input), {}};
}

void WriteWav(const pack::RenderedClip& clip, const std::filesystem::path& path)
{
    SF_INFO info{};
    info.channels = clip.channels;
    info.samplerate = clip.rate;
    info.format = SF_FORMAT_WAV | SF_FORMAT_PCM_16;
    SNDFILE* const file = sf_open(path.c_str(), SFM_WRITE, &info);
    // There is no file to ask for its error, and with a null pointer libsndfile tells why the last
    // opening failed.
    if (!file)
        throw std::runtime_error(path.string() + ": " + sf_strerror(nullptr));
    // Counts single samples and not frames, so the size of the interleaved vector fits as it is.
    sf_write_float(file, clip.samples.data(), static_cast<sf_count_t>(clip.samples.size()));
    sf_close(file);
}

/// Decibels of the mean power, by which the loudness of recipes can be compared.
double Loudness(const std::vector<float>& samples)
{
    double sum = 0.0;
    for (const float sample : samples)
        sum += static_cast<double>(sample) * sample;
    // The small addend keeps the logarithm finite: silence comes out as -120 dB, a constant 1 as 0
    // dB.
    return 10.0 * std::log10(sum / static_cast<double>(samples.size()) + 1e-12);
}

} // namespace

int main(int count, char** arguments)
{
    if (count != 3)
    {
        std::puts("preview_sounds SOUND.sound.json FOLDER\nWrites each clip of a sound file as a WAV file.");
        return 2;
    }
    try
    {
        const engine::DataNode sound = pack::ReadSoundFile(arguments[1], ReadText);
        std::filesystem::create_directories(arguments[2]);
        std::map<std::string, int> variations;
        for (const pack::RenderedClip& clip : pack::RenderClips(sound))
        {
            // Variations share the name of their clip and are numbered from 1 in the order they
            // come, as in "step1.wav" and "step2.wav".
            const std::string name = clip.name + std::to_string(++variations[clip.name]) + ".wav";
            WriteWav(clip, std::filesystem::path(arguments[2]) / name);
            std::printf("%-24s %5.2f s  %6.1f dB\n", name.c_str(),
                        static_cast<double>(clip.samples.size()) / clip.channels / clip.rate, Loudness(clip.samples));
        }
        return 0;
    }
    catch (const std::exception& error)
    {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
