/*
 * Walks the arguments from left to right with one index, which the value helper advances too. When
 * an option is repeated, the last value stays. An unknown option, a missing value or a malformed
 * one throws FormatError, so the caller never gets half-read options.
 */
#include "app/Options.h"

#include "base/Errors.h"
#include "engine/web/Web.h"

#include <charconv>
#include <cmath>
#include <string_view>

namespace
{

float ReadSeconds(std::string_view text)
{
    float seconds = 0.0f;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), seconds);
    // The whole text must be a number: "2.5" passes, but "2.5s" stops at the "s", before the end,
    // and is refused. The check for finite values is needed because from_chars also accepts "inf"
    // and "nan".
    if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(seconds) || seconds < 0.0f)
        throw base::FormatError("--seconds needs a number, not '" + std::string(text) + "'");
    return seconds;
}

/// What leaves this machine has to be encrypted.
std::string ReadBackend(const std::string& text)
{
    // Plain http passes only for a loopback address, whose traffic stays on this machine. The
    // prefixes match in lower case only.
    const bool isSafe = text.starts_with("https://") || (text.starts_with("http://") && engine::Web::IsLoopback(text));
    if (text != Options::LocalBackend && !isSafe)
        throw base::FormatError("--backend needs an address with https, or \"local\", not '" + text + "'");
    return text;
}

} // namespace

Options Options::Read(std::span<const char* const> arguments)
{
    Options options;
    size_t next = 0;
    // Takes the next word whatever it looks like: after "--level" even "--offline" is the level's
    // name. With "--seconds 5" the index is 1 once the option is read; this returns "5" and leaves
    // it at 2.
    const auto value = [&](std::string_view option) -> std::string {
        if (next == arguments.size())
            throw base::FormatError(std::string(option) + " needs a value");
        return arguments[next++];
    };
    while (next < arguments.size())
    {
        const std::string_view option = arguments[next++];
        if (option == "--help")
            options.help = true;
        else if (option == "--headless")
            options.headless = true;
        else if (option == "--verbose")
            options.verbose = true;
        else if (option == "--seconds")
            options.seconds = ReadSeconds(value(option));
        else if (option == "--picture")
            options.picture = value(option);
        else if (option == "--input")
            options.input = value(option);
        else if (option == "--level")
            options.level = value(option);
        else if (option == "--companion")
            options.companion = value(option);
        else if (option == "--scene")
            options.scene = value(option);
        else if (option == "--backend")
            options.backend = ReadBackend(value(option));
        else if (option == "--offline")
            options.offline = true;
        else if (option == "--link")
            options.link = value(option);
        else if (option == "--data")
            options.data = value(option);
        else
            throw base::FormatError("there is no option '" + std::string(option) + "'");
    }
    return options;
}
