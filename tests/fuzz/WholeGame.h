#pragma once

#include "core/json/ReadJson.h"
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

inline Brenzo::Core::JsonValue ReadJson(const uint8_t* data, size_t size)
{
    return Brenzo::Core::ReadJson(std::string_view(reinterpret_cast<const char*>(data), size));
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
