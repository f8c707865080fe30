#pragma once

#include "core/json/JSON.h"
#include "support/SteppedGame.h"

#include "Quiet.h"

// For fuzzers that need the whole game. Each has one source file, which includes this.

namespace fuzz
{

/// At the menus.
class Player : public SteppedGame
{
public:
    Player() { StartMenus(); }

protected:
    void ForgetLog()
    {
        m_lines.clear();
        m_errors.clear();
    }
};

/// Nothing where it is no JSON.
inline Brenzo::Core::JsonValue ReadJson(const uint8_t* data, size_t size)
{
    try
    {
        return Brenzo::Core::JSON::Deserialise(std::span(data, size));
    }
    catch (const base::FormatError&)
    {
        return {};
    }
}

} // namespace fuzz

// The game keeps much for as long as it runs.
extern "C" int __lsan_is_turned_off()
{
    return 1;
}

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments)
{
    fuzz::Silence(count, arguments);
    return 0;
}
