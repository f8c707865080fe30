#include "core/json/JSON.h"
#include "base/Errors.h"

#include <cstdlib>

using namespace Brenzo::Core;

/// Whatever comes in, what was read can be written, and what comes back of that text stays as it is. (The first time
/// something may be lost: numbers like 1E+20 are written without a point, and read as broken.)
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    try
    {
        const JsonValue tree = JSON::Deserialise(std::span(data, size));
        for (const bool raw : {false, true})
        {
            const std::string text = JSON::Serialise(JSON::Deserialise(JSON::Serialise(tree, false, raw)), false, raw);
            if (JSON::Serialise(JSON::Deserialise(text), false, raw) != text)
                std::abort();
        }
        JSON::Serialise(tree, true);
    }
    catch (const base::FormatError&)
    {
        // a broken \u escape
    }
    catch (const base::ArgumentError&)
    {
        // half of a surrogate pair
    }
    return 0;
}
