#include "base/Errors.h"
#include "engine/data/Json.h"
#include "engine/sound/SoundMixer.h"
#include "engine/sound/SoundSystem.h"

using namespace engine;

/// Sound events and mixers come out of downloaded bundles: whatever they hold is read, or refused with a FormatError.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    static const auto clip = SoundSamples::FromValues(std::vector<float>(100), 1000);
    const std::string_view text(reinterpret_cast<const char*>(data), size);
    try
    {
        SoundSystem system([](uint64_t) { return std::optional(Vector3()); });
        for (const auto& event :
             ReadSoundEvents(ParseJson(text, "fuzz"), [](const std::string&) { return std::vector{clip}; }))
        {
            system.Add(event);
            system.Post(event->name, SoundAction::Play, 1);
        }
        for (int i = 0; i < 8; ++i)
            system.Update(0.05f);
    }
    catch (const base::FormatError&)
    {}
    try
    {
        SoundMixer mixer(ParseJson(text, "fuzz"));
        mixer.Advance(0.1f);
    }
    catch (const base::FormatError&)
    {}
    return 0;
}
