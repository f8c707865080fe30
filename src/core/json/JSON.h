#pragma once

#include "core/json/JsonValue.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Brenzo::Core
{

/// The game's reader and writer of JSON. Requests are signed over the written text, so every byte of it is fixed.
class JSON
{
public:
    /// Gives nothing for what cannot be read: damaged text costs the object, list or value it stands in. Only a broken
    /// \u escape fails the whole call, with a FormatError.
    static JsonValue Deserialise(std::string_view text);
    static JsonValue Deserialise(std::span<const uint8_t> utf8);

    /// With `disableCharacterReEncoding`, characters outside printable ASCII are written as they are, else as \u
    /// escapes. A text with half of a surrogate pair inside is an ArgumentError.
    static std::string Serialise(const JsonValue& value, bool applyFormatting = false,
                                 bool disableCharacterReEncoding = false);
    static std::string Serialise(const JsonMap& map, bool applyFormatting = false,
                                 bool disableCharacterReEncoding = false);
    static std::string Serialise(const JsonList& list, bool applyFormatting = false,
                                 bool disableCharacterReEncoding = false);
    static std::vector<uint8_t> SerialiseToUtf8(const JsonValue& value, bool applyFormatting = false,
                                                bool disableCharacterReEncoding = false);
    static std::vector<uint8_t> SerialiseToUtf8(const JsonMap& map, bool applyFormatting = false,
                                                bool disableCharacterReEncoding = false);

private:
    class Parser;
    class Serialiser;

    template <typename Result, typename Tree>
    static Result SerialiseAs(const Tree& tree, bool applyFormatting, bool disableCharacterReEncoding);
};

/// The two everyday calls: compact text, with everything outside printable ASCII escaped.
class Json
{
public:
    static JsonValue Deserialize(std::string_view text) { return JSON::Deserialise(text); }
    static std::string Serialize(const JsonValue& value) { return JSON::Serialise(value); }
    static std::string Serialize(const JsonMap& map) { return JSON::Serialise(map); }
    static std::string Serialize(const JsonList& list) { return JSON::Serialise(list); }
};

} // namespace Brenzo::Core
