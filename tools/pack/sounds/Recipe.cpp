/*
 * Reads the data of a sound file into recipes for its clips, checking names and ranges of members
 * on the way. ReadRecipes joins the tunes into texts, resolves clips that are "like" another, and
 * passes each to ReadClip. There loop, tempo and length are settled before the layers, because
 * ReadLayer measures against them. For a clip without a length, ReadLength reads the parts with
 * notes once in advance, and ReadLayer reads them again. Glide::At and EndOfNotes then answer
 * questions about finished recipes.
 */
#include "pack/sounds/Recipe.h"

#include "base/Errors.h"
#include "engine/sound/DataReader.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>

namespace pack
{
namespace
{

using engine::DataReader;

constexpr float LongestClip = 120.0f; // seconds
constexpr float LowestHertz = 0.1f;
constexpr float HighestHertz = 15000.0f;
constexpr float LoudestDrive = 60.0f; // decibels
constexpr float RingsOn = 4.0f;       // seconds in which the last note fades

/// Reads a member into `value`, which keeps its default when there is none.
void Read(const DataReader& text, std::string_view key, float& value, float least, float most)
{
    if (text.Has(key))
        value = text[key].Number(least, most);
}

std::vector<std::pair<float, float>> ReadPoints(const DataReader& text, float least, float most)
{
    std::vector<std::pair<float, float>> points;
    for (const DataReader& item : text.Items())
    {
        const std::vector<DataReader> pair = item.Items();
        if (pair.size() != 2)
            item.Fail("a point is a second and a value");
        const float second = pair[0].Number(0.0f, LongestClip);
        // Two points may share a second, which makes a jump: a glide that ends in [1, 100] and [1,
        // 400] has 400 from second 1 on.
        if (!points.empty() && second < points.back().first)
            item.Fail("points stand in the order of time");
        points.emplace_back(second, pair[1].Number(least, most));
    }
    // Glide::At relies on there being a point, as it falls back on the last one.
    if (points.empty())
        text.Fail("at least one point is needed");
    return points;
}

// Takes three forms: 440 stays as it is, [200, 800] glides over the whole `length`, and [[0, 200],
// [1, 800]] gives its own times. The last also has two items, so the first item has to be looked
// at to tell them apart.
Glide ReadGlide(const DataReader& text, float length)
{
    if (text.IsNumber())
        return {{{0.0f, text.Number(LowestHertz, HighestHertz)}}};
    const std::vector<DataReader> items = text.Items();
    if (items.size() == 2 && items[0].IsNumber())
        return {
            {{0.0f, items[0].Number(LowestHertz, HighestHertz)}, {length, items[1].Number(LowestHertz, HighestHertz)}}};
    return {ReadPoints(text, LowestHertz, HighestHertz)};
}

Wobble ReadWobble(const DataReader& text)
{
    text.AllowOnly({"rate", "depth"});
    return {text["rate"].Number(0.01f, 2000.0f), text["depth"].Number(0.0f, 1.0f)};
}

template <typename Value>
Value ReadChoice(const DataReader& text, std::initializer_list<std::pair<std::string_view, Value>> choices)
{
    const std::string name = text.Text();
    std::string known;
    for (const auto& [choice, value] : choices)
    {
        if (choice == name)
            return value;
        // When nothing matches, the loop has passed all choices and the complaint can list them.
        known += (known.empty() ? "" : ", ") + std::string(choice);
    }
    text.Fail("\"" + name + "\" is none of " + known);
}

/// Tunes by name, as the file wrote them.
using Tunes = std::map<std::string, std::string, std::less<>>;

bool HasNotes(const DataReader& layer)
{
    return layer.Has("notes") || layer.Has("tune");
}

// `text` is the member to complain about and `notes` what is read. They differ for a tune, where
// the member holds only its name.
Melody ReadMelody(const DataReader& text, const std::string& notes, const DataReader& layer)
{
    Melody melody;
    try
    {
        const std::vector<DataReader> bars = layer.Has("bars") ? layer["bars"].Items() : std::vector<DataReader>();
        if (!bars.empty() && bars.size() != 2)
            layer["bars"].Fail("the first and the last bar are needed");
        // Without "bars", or with an empty list, the range is the default of ReadNotes.
        melody = bars.empty() ? ReadNotes(notes)
                              : ReadNotes(notes, static_cast<int>(bars[0].Number(1.0f, 1000.0f)),
                                          static_cast<int>(bars[1].Number(1.0f, 1000.0f)));
    }
    catch (const base::FormatError& error)
    {
        // ReadNotes knows nothing of the file around its text, so its complaint is raised again at
        // the member that led to it.
        text.Fail(error.what());
    }
    float rest = 0.0f;
    Read(layer, "rest", rest, 0.0f, 1000.0f);
    // The rest makes the melody longer without a note, so three beats and a rest of 1 fill a loop
    // like four beats.
    melody.beats += rest;
    float up = 0.0f;
    Read(layer, "up", up, -48.0f, 48.0f);
    for (Note& note : melody.notes)
        note.key += static_cast<int>(up);
    return melody;
}

std::vector<Melody> ReadPhrases(const DataReader& layer, const Tunes& tunes)
{
    const auto read = [&](const DataReader& text) {
        if (!layer.Has("tune"))
            return ReadMelody(text, text.Text(), layer);
        const auto tune = tunes.find(text.Text());
        if (tune == tunes.end())
            text.Fail("there is no such tune");
        return ReadMelody(text, tune->second, layer);
    };
    // A layer that has both members plays the tune. A list gives several phrases, of which each
    // variation takes one, and a single text gives one.
    const DataReader notes = layer[layer.Has("tune") ? "tune" : "notes"];
    if (!notes.IsList())
        return {read(notes)};
    std::vector<Melody> phrases;
    for (const DataReader& phrase : notes.Items())
        phrases.push_back(read(phrase));
    return phrases;
}

/// Of the longest phrase, without what rings on.
float SecondsOf(const LayerRecipe& layer)
{
    return std::ranges::max(layer.phrases, {}, &Melody::beats).beats * layer.secondsPerBeat;
}

/// In a loop, a short part is played over and over.
void FillLoop(const DataReader& text, LayerRecipe& layer, float seconds)
{
    for (Melody& phrase : layer.phrases)
    {
        const float own = phrase.beats * layer.secondsPerBeat;
        // For a loop of 16 seconds, a phrase of 4 is played 4 times. One of 5 rounds to 3 times,
        // which makes 15 seconds and is refused. One of 40 rounds to 0 times and is refused as
        // well.
        const float times = std::round(seconds / own);
        if (std::abs(times * own - seconds) > 0.001f * seconds)
            text.Fail("these notes last " + std::to_string(own) + " seconds, which do not fill a loop of " +
                      std::to_string(seconds));
        // A copy, because appending to the vector while walking through it would invalidate the
        // iterators.
        const std::vector<Note> once = phrase.notes;
        for (int time = 1; time < static_cast<int>(times); ++time)
            for (Note note : once)
            {
                // In a phrase of 4 beats, the note at beat 1 comes again at 5, 9 and so on.
                // phrase.beats itself stays the length of one round.
                note.at += static_cast<float>(time) * phrase.beats;
                phrase.notes.push_back(note);
            }
    }
}

// ReadLength calls this as well, with a layer it throws away, so everything read here has to go
// into `layer` alone.
void ReadPart(const DataReader& text, LayerRecipe& layer, const Tunes& tunes, float secondsPerBeat)
{
    layer.source = LayerRecipe::Source::Notes;
    layer.instrument = FindInstrument(text["plays"].Text());
    if (!layer.instrument)
        text["plays"].Fail("this is none of " + NamesOfInstruments());
    layer.phrases = ReadPhrases(text, tunes);
    float slower = 1.0f;
    Read(text, "slower", slower, 0.1f, 16.0f);
    // At a tempo of 120 a beat lasts 0.5 seconds, and "slower" 2 makes it 1, so the part takes
    // twice as long.
    layer.secondsPerBeat = secondsPerBeat * slower;
    Read(text, "strength", layer.strength, 0.0f, 1.0f);
}

void ReadSource(const DataReader& text, LayerRecipe& layer)
{
    using Source = LayerRecipe::Source;
    // Each Has counts as 0 or 1, so both a missing source and a second one are refused. Notes and
    // tunes never get here, as ReadLayer sends them to ReadPart.
    if (text.Has("noise") + text.Has("grains") + text.Has("tone") + text.Has("ring") + text.Has("voice") != 1)
        text.Fail("one of noise, grains, tone, ring, voice, notes and tune is needed");
    if (text.Has("noise"))
        layer.source = ReadChoice<Source>(
            text["noise"], {{"white", Source::WhiteNoise}, {"pink", Source::PinkNoise}, {"brown", Source::BrownNoise}});
    else if (text.Has("grains"))
    {
        layer.source = Source::Grains;
        layer.grainsPerSecond = text["grains"].Number(0.1f, 10000.0f);
    }
    else if (text.Has("ring"))
    {
        layer.source = Source::Ring;
        for (const DataReader& partial : text["ring"].Items())
            layer.partials.push_back(partial.Number(LowestHertz, HighestHertz));
    }
    else if (text.Has("voice"))
    {
        layer.source = Source::Voice;
        layer.vowels = text["voice"].Text();
        if (layer.vowels.empty() || layer.vowels.find_first_not_of("aeiour") != std::string::npos)
            text["voice"].Fail("vowels out of \"aeiour\" are needed");
    }
    else
        layer.source = ReadChoice<Source>(
            text["tone"],
            {{"sine", Source::Sine}, {"triangle", Source::Triangle}, {"saw", Source::Saw}, {"square", Source::Square}});
    // Goes by the order of the enumerators: a source placed from Sine on needs a pitch, one before
    // it may not have any. Ring is the exception, since its partials bring their own frequencies.
    if (layer.source >= Source::Sine && layer.source != Source::Ring)
        layer.pitch = ReadGlide(text["pitch"], layer.length);
    else if (text.Has("pitch"))
        text["pitch"].Fail("only tones and voices have a pitch");
}

LayerRecipe ReadLayer(const DataReader& text, const ClipRecipe& clip, const Tunes& tunes, float secondsPerBeat)
{
    text.AllowOnly({"noise",    "grains", "tone",   "ring",  "voice",    "pitch",   "size",  "rasp",     "breath",
                    "notes",    "tune",   "plays",  "bars",  "up",       "slower",  "rest",  "at",       "after",
                    "length",   "repeat", "attack", "decay", "envelope", "focus",   "drive", "highpass", "lowpass",
                    "bandpass", "wobble", "bend",   "level", "pan",      "strength"});
    LayerRecipe layer;
    Read(text, "at", layer.at, 0.0f, clip.length);
    // "at" and "after" both end up in layer.at, and "after" wins if both are given. The flag keeps
    // apart which of them was meant.
    layer.afterNotes = text.Has("after");
    Read(text, "after", layer.at, 0.0f, clip.length);
    // By default a layer lasts to the end of the clip: one that starts at 2 in a clip of 5 seconds
    // gets 3. It has to be set before the source and the filters are read, whose glides of two
    // numbers end with it.
    layer.length = clip.length - layer.at;
    Read(text, "length", layer.length, 0.001f, clip.length);
    if (HasNotes(text))
    {
        ReadPart(text, layer, tunes, secondsPerBeat);
        if (clip.loop)
        {
            // Only a part that starts with the loop has to fill it. One that starts later keeps
            // its notes as written.
            if (layer.at <= 0.0f)
                FillLoop(text, layer, clip.length);
            // Replaces any "length" given, so that the last notes can fade beyond the end of the
            // loop.
            layer.length = clip.length + RingsOn;
        }
    }
    else
        ReadSource(text, layer);
    Read(text, "size", layer.throatSize, 0.3f, 3.0f);
    Read(text, "rasp", layer.rasp, 0.0f, 1.0f);
    Read(text, "breath", layer.breath, 0.0f, 1.0f);
    if (text.Has("repeat"))
    {
        text["repeat"].AllowOnly({"every", "vary"});
        layer.repeatEvery = text["repeat"]["every"].Number(0.005f, LongestClip);
        Read(text["repeat"], "vary", layer.repeatVary, 0.0f, 0.9f);
    }
    Read(text, "attack", layer.attack, 0.0f, LongestClip);
    Read(text, "decay", layer.decay, 0.001f, LongestClip);
    if (text.Has("envelope"))
        layer.envelope = ReadPoints(text["envelope"], 0.0f, 10.0f);
    // The pointers let one loop fill three members of the layer. A filter that is not given is
    // left untouched.
    for (const auto& [key, filter] : {std::pair("highpass", &layer.highpass), std::pair("lowpass", &layer.lowpass),
                                      std::pair("bandpass", &layer.bandpass)})
        if (text.Has(key))
            *filter = ReadGlide(text[key], layer.length);
    Read(text, "focus", layer.focus, 0.1f, 200.0f);
    Read(text, "drive", layer.drive, 0.0f, LoudestDrive);
    if (text.Has("wobble"))
        layer.wobble = ReadWobble(text["wobble"]);
    if (text.Has("bend"))
        layer.bend = ReadWobble(text["bend"]);
    Read(text, "level", layer.level, -80.0f, 40.0f);
    Read(text, "pan", layer.pan, -1.0f, 1.0f);
    return layer;
}

/// A clip without a length is as long as its longest part.
void ReadLength(const DataReader& text, ClipRecipe& clip, const Tunes& tunes, float secondsPerBeat)
{
    clip.endsInSilence = !text.Has("length");
    if (!clip.endsInSilence)
    {
        clip.length = text["length"].Number(0.005f, LongestClip);
        return;
    }
    for (const DataReader& item : text["layers"].Items())
        if (HasNotes(item))
        {
            LayerRecipe part;
            ReadPart(item, part, tunes, secondsPerBeat);
            // The length of the clip is still being looked for, so the start can only be held
            // against the longest clip allowed.
            Read(item, "at", part.at, 0.0f, LongestClip);
            // Eight beats of 0.5 seconds that start at 1 need 1 + 4 + 4 = 9 seconds. In a loop
            // they need 5, as nothing is added there for the fading.
            clip.length = std::max(clip.length, part.at + SecondsOf(part) + (clip.loop ? 0.0f : RingsOn));
            // Makes enough variations for every phrase to have its turn, unless ReadClip then
            // finds a number in the file.
            clip.variations = std::max(clip.variations, static_cast<int>(part.phrases.size()));
        }
    if (clip.length <= 0.0f || clip.length > LongestClip)
        text["length"].Number(0.005f, LongestClip); // says that it is missing
}

ClipRecipe ReadClip(const std::string& name, const DataReader& text, const Tunes& tunes)
{
    text.AllowOnly({"length", "tempo", "variations", "vary", "loop", "stereo", "drive", "room", "peak", "layers"});
    ClipRecipe clip;
    clip.name = name;
    if (name.empty() || name.find_first_of("/\\") != std::string::npos)
        text.Fail("a clip's name becomes part of a file's");
    clip.loop = text.Has("loop") && text["loop"].Flag();
    // A default of 60 makes a beat last one second, so clips without a tempo can write their notes
    // in seconds.
    float tempo = 60.0f;
    Read(text, "tempo", tempo, 10.0f, 1000.0f);
    const float secondsPerBeat = 60.0f / tempo;
    // Needs clip.loop and the tempo, and has to come before "variations", which overrides the
    // number found there.
    ReadLength(text, clip, tunes, secondsPerBeat);
    if (text.Has("variations"))
        clip.variations = static_cast<int>(text["variations"].Number(1.0f, 20.0f));
    Read(text, "vary", clip.vary, 0.0f, 0.5f);
    clip.stereo = text.Has("stereo") && text["stereo"].Flag();
    Read(text, "drive", clip.drive, 0.0f, LoudestDrive);
    if (text.Has("room"))
    {
        const DataReader room = text["room"];
        room.AllowOnly({"seconds", "level", "treble"});
        clip.roomSeconds = room["seconds"].Number(0.05f, 20.0f);
        Read(room, "level", clip.roomLevel, -60.0f, 20.0f);
        Read(room, "treble", clip.roomTreble, 100.0f, HighestHertz);
    }
    Read(text, "peak", clip.peak, -60.0f, 0.0f);
    // Comes after the length, which limits where a layer may start and how long it may last.
    for (const DataReader& layer : text["layers"].Items())
        clip.layers.push_back(ReadLayer(layer, clip, tunes, secondsPerBeat));
    if (clip.layers.empty())
        text["layers"].Fail("at least one layer is needed");
    return clip;
}

/// A clip "like" another is that one, with what it gives "with" in each of its layers that plays notes.
engine::DataNode Resolve(const DataReader& clip, const engine::DataNode& text, const engine::DataNode& clips)
{
    clip.AllowOnly({"like", "with"});
    const engine::DataNode* const original = clips.Find(clip["like"].Text());
    // An original that is itself "like" another is refused, so one step is enough and no circle
    // can arise.
    if (!original || original->Find("like"))
        clip["like"].Fail("there is no such clip with layers of its own");
    // Changes go into a copy, as the original is a clip in its own right and others may be like
    // it.
    engine::DataNode resolved = *original;
    engine::DataNode layers{engine::DataNode::List()};
    for (engine::DataNode layer : (*original)["layers"].Items())
    {
        // With "with" giving "plays" as "horn", the parts with notes change their instrument,
        // while noises and tones stay as they are.
        if (layer.Find("notes") || layer.Find("tune"))
            for (const auto& [key, value] : text["with"].Entries())
                layer.Set(key, value);
        layers.Append(std::move(layer));
    }
    resolved.Set("layers", std::move(layers));
    return resolved;
}

} // namespace

float Glide::At(float seconds) const
{
    // Finds the first point after `seconds`. Before the first point its value holds, and behind
    // the last point that one's.
    const auto next = std::ranges::find_if(points, [seconds](const auto& point) { return point.first > seconds; });
    if (next == points.begin() || next == points.end())
        return next == points.end() ? points.back().second : next->second;
    const auto& [fromTime, from] = *std::prev(next);
    // Glides by equal ratios, as pitch is heard: from 100 to 400 in two seconds, it is at 200
    // after one, not at 250. Both values have to be above 0, which LowestHertz ensures in
    // ReadGlide. The times differ, since one point lies after `seconds` and the other does not.
    return from * std::pow(next->second / from, (seconds - fromTime) / (next->first - fromTime));
}

float EndOfNotes(const ClipRecipe& clip, int variation)
{
    float end = 0.0f;
    for (const LayerRecipe& layer : clip.layers)
        if (!layer.phrases.empty())
        {
            // With three phrases, variation 3 takes phrase 0 again. A layer with fewer phrases
            // than the clip has variations goes round in the same way.
            const Melody& phrase = layer.phrases[static_cast<size_t>(variation) % layer.phrases.size()];
            // Rests at the end count, the fading of the last note does not. Without any notes the
            // result stays 0.
            end = std::max(end, layer.at + phrase.beats * layer.secondsPerBeat);
        }
    return end;
}

std::vector<ClipRecipe> ReadRecipes(const engine::DataNode& sound)
{
    const DataReader root(sound);
    root.AllowOnly({"group", "clips", "events", "tunes", "uses", "piece"});
    Tunes tunes;
    if (root.Has("tunes"))
        for (const auto& [name, bars] : root["tunes"].Entries())
            for (const DataReader& bar : bars.Items())
                tunes[name] += (tunes[name].empty() ? "" : " | ") + bar.Text();
    std::vector<ClipRecipe> clips;
    if (root.Has("clips"))
        for (const auto& [name, clip] : root["clips"].Entries())
        {
            if (!clip.Has("like"))
            {
                clips.push_back(ReadClip(name, clip, tunes));
                continue;
            }
            // The result is built from the original, which has no "like", so it passes the list of
            // members that ReadClip allows.
            const engine::DataNode resolved = Resolve(clip, sound["clips"][name], sound["clips"]);
            clips.push_back(ReadClip(name, DataReader(resolved), tunes));
        }
    return clips;
}

} // namespace pack
