#pragma once

#include "core/json/JsonValue.h"

#include <string>
#include <string_view>

/// Nothing for text that is no JSON.
Brenzo::Core::JsonValue ReadJson(std::string_view text);

// Values of a JSON object from the web: whatever is missing or of another kind gives the default.

std::string ReadText(const Brenzo::Core::JsonMap& map, std::string_view key, std::string_view defaultValue);
double ReadNumber(const Brenzo::Core::JsonMap& map, std::string_view key, double defaultValue);
/// The nearest whole number, halves to the even one; what an int cannot hold gives the default.
int ReadInteger(const Brenzo::Core::JsonMap& map, std::string_view key, int defaultValue);
