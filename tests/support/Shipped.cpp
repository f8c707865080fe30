/*
 * Lists shipped content by reading the source tree's folders at run time, so that a new file turns
 * up without a change here. Each list starts from FilesIn, whose sorted paths fix the order of the
 * result. The languages are read once and kept; the other lists are read again on each call.
 */
#include "support/Shipped.h"

#include "engine/data/DataNode.h"
#include "engine/data/Json.h"
#include "support/Folders.h"

#include <algorithm>
#include <fstream>
#include <iterator>

namespace
{

// A directory iterator promises no order, so the sort makes the lists the same on every machine. A
// folder that does not exist throws.
std::vector<std::filesystem::path> FilesIn(const std::filesystem::path& folder)
{
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(SourceRoot() / folder))
        files.push_back(entry.path());
    std::ranges::sort(files);
    return files;
}

} // namespace

std::vector<std::string> ShippedStory()
{
    std::vector<std::string> levels;
    for (const auto& file : FilesIn("assets/definitions/Chapters"))
    {
        std::ifstream text(file);
        const engine::DataNode chapter =
            engine::ParseJson(std::string(std::istreambuf_iterator<char>(text), {}), file.string());
        for (const engine::DataNode& level : chapter["m_stageNames"].Items())
            levels.push_back(level.Text());
    }
    return levels;
}

std::vector<std::string> ShippedRoads()
{
    const std::filesystem::path headers = SourceRoot() / "assets/definitions/LevelDefinitions/Headers";
    std::vector<std::string> roads;
    for (const auto& file : FilesIn("assets/level_definitions/LevelDefinitions"))
    {
        // Two endings come off: "Abc.asset.json" gives "Abc", which counts only if
        // "AbcHeader.asset.json" is among the headers.
        const std::string name = file.stem().stem().string();
        if (std::filesystem::exists(headers / (name + "Header.asset.json")))
            roads.push_back(name);
    }
    return roads;
}

std::vector<std::string> ShippedEvents()
{
    std::vector<std::string> events;
    for (const auto& file : FilesIn("live/events"))
        events.push_back(file.stem().string());
    return events;
}

const std::vector<std::string>& ShippedLanguages()
{
    // Each key has a line in each language: KEY language "words".
    static const std::vector<std::string> languages = [] {
        std::vector<std::string> found;
        std::ifstream text(FilesIn("assets/resources/Localisation").front());
        // getline takes the rest of the line, so the words may hold spaces. Languages stay in the
        // order of their first appearance.
        for (std::string key, language, words; text >> key >> language && std::getline(text, words);)
            if (std::ranges::find(found, language) == found.end())
                found.push_back(language);
        return found;
    }();
    return languages;
}
