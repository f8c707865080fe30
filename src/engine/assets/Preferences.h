#pragma once

#include <string>
#include <string_view>

namespace engine
{

/// Small values under names that outlive the run, in the user's data folder. Each change is on disk when the call
/// returns: they are few and rare.
class Preferences
{
public:
    static int GetInt(std::string_view name, int otherwise = 0);
    static float GetFloat(std::string_view name, float otherwise = 0.0f);
    static std::string GetText(std::string_view name, std::string_view otherwise = {});
    static void SetInt(std::string_view name, int value);
    static void SetFloat(std::string_view name, float value);
    static void SetText(std::string_view name, std::string value);
    static bool Has(std::string_view name);
    static void Delete(std::string_view name);
    static void DeleteAll();
};

} // namespace engine
