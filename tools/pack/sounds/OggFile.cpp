/*
 * Encodes rendered samples as an OGG Vorbis stream held in a string. EncodeOgg writes the headers
 * first, then feeds the samples block by block, and after each block moves what the encoder has
 * ready through packets into pages. The library's state lives in one Encoder, which the writing
 * functions share and change, so their order is the order of the bytes.
 */
#include "pack/sounds/OggFile.h"

#include "base/Errors.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <memory>

namespace pack
{
namespace
{

constexpr float Quality = 0.5f; // −0.1 to 1
constexpr int SerialNumber = 1; // of the stream; any will do, but always the same one
constexpr size_t BlockFrames = 4096;

/// The parts of libvorbis's encoder, given back in the order it asks for.
struct Encoder
{
    vorbis_info info;
    vorbis_comment comment;
    vorbis_dsp_state state;
    vorbis_block block;
    ogg_stream_state stream;

    Encoder(int channels, int rate)
    {
        vorbis_info_init(&info);
        if (vorbis_encode_init_vbr(&info, channels, rate, Quality) != 0)
        {
            // The destructor does not run when a constructor throws, so the one part set up so far
            // is cleared by hand.
            vorbis_info_clear(&info);
            throw base::NotSupportedError("Vorbis has no mode for this rate and these channels");
        }
        vorbis_comment_init(&comment);
        vorbis_analysis_init(&state, &info);
        vorbis_block_init(&state, &block);
        ogg_stream_init(&stream, SerialNumber);
    }
    ~Encoder()
    {
        ogg_stream_clear(&stream);
        vorbis_block_clear(&block);
        vorbis_dsp_clear(&state);
        vorbis_comment_clear(&comment);
        vorbis_info_clear(&info);
    }
    // The library's parts point at one another, and a copy would clear the same memory a second
    // time.
    Encoder(const Encoder&) = delete;
    Encoder& operator=(const Encoder&) = delete;
};

void WritePages(ogg_stream_state& stream, bool all, std::string& bytes)
{
    ogg_page page;
    // Flushing gives out a page even if it is only partly filled, while pageout waits until enough
    // has gathered, which spends fewer bytes on page headers.
    while (all ? ogg_stream_flush(&stream, &page) : ogg_stream_pageout(&stream, &page))
    {
        bytes.append(reinterpret_cast<const char*>(page.header), static_cast<size_t>(page.header_len));
        bytes.append(reinterpret_cast<const char*>(page.body), static_cast<size_t>(page.body_len));
    }
}

void WriteHeaders(Encoder& encoder, std::string& bytes)
{
    ogg_packet identity, comments, codebooks;
    vorbis_analysis_headerout(&encoder.state, &encoder.comment, &identity, &comments, &codebooks);
    for (ogg_packet* const packet : {&identity, &comments, &codebooks})
        ogg_stream_packetin(&encoder.stream, packet);
    // Vorbis wants the sound to begin on a new page, so the headers are flushed and not left to
    // share one.
    WritePages(encoder.stream, true, bytes);
}

void WriteBlocks(Encoder& encoder, std::string& bytes)
{
    while (vorbis_analysis_blockout(&encoder.state, &encoder.block) == 1)
    {
        vorbis_analysis(&encoder.block, nullptr);
        vorbis_bitrate_addblock(&encoder.block);
        ogg_packet packet;
        while (vorbis_bitrate_flushpacket(&encoder.state, &packet))
            ogg_stream_packetin(&encoder.stream, &packet);
        WritePages(encoder.stream, false, bytes);
    }
}

} // namespace

std::string EncodeOgg(const RenderedClip& clip)
{
    Encoder encoder(clip.channels, clip.rate);
    std::string bytes;
    WriteHeaders(encoder, bytes);

    const auto channels = static_cast<size_t>(clip.channels);
    const size_t frames = clip.samples.size() / channels;
    for (size_t first = 0; first < frames; first += BlockFrames)
    {
        // The last block is shorter: 10000 frames go in as 4096, 4096 and 1808.
        const size_t count = std::min(BlockFrames, frames - first);
        float** const buffer = vorbis_analysis_buffer(&encoder.state, static_cast<int>(count));
        // The clip has its channels interleaved, the library wants an array for each. In stereo,
        // frame 3 is read from samples 6 and 7.
        for (size_t i = 0; i < count; ++i)
            for (size_t channel = 0; channel < channels; ++channel)
                buffer[channel][i] = clip.samples[(first + i) * channels + channel];
        vorbis_analysis_wrote(&encoder.state, static_cast<int>(count));
        WriteBlocks(encoder, bytes);
    }
    // Zero frames mean the end of the sound. The encoder then gives out what it has held back and
    // marks the last packet, so blocks are written once more.
    vorbis_analysis_wrote(&encoder.state, 0);
    WriteBlocks(encoder, bytes);
    WritePages(encoder.stream, true, bytes);
    return bytes;
}

} // namespace pack
