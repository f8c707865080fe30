/*
 * Gives a test of the key-value store a folder on disk, and the means to restart the store, pause
 * the application and put the store's content into words. SaveFolder directs the persistent data
 * to its path when it is constructed, so it has to exist before the first call to the store. Its
 * destructor closes the store before the files go. Tests pair Describe with Restart: they take the
 * text, rebuild the store from its files and compare.
 */
#pragma once

#include "core/application/Application.h"
#include "core/platform/StorageFolders.h"
#include "core/storage/File.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/log/Log.h"

#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <string>
#include <unistd.h>

namespace Brenzo::Core::Storage
{

inline std::string ReadFile(const std::string& path)
{
    std::ifstream file(path, std::ios::binary);
    // A file that cannot be opened gives an empty string, so a caller cannot tell a missing file
    // from an empty one.
    return {std::istreambuf_iterator<char>(file), {}};
}

inline void WriteFile(const std::string& path, std::string_view content)
{
    std::ofstream(path, std::ios::binary) << content;
}

/// A folder of its own for the save of one test.
class SaveFolder
{
public:
    SaveFolder()
    {
        std::filesystem::remove_all(m_path); // a test that was killed may have had the same process number
        std::filesystem::create_directories(m_path);
        engine::Log::SetEcho(false);
        platform::StorageFolders::SetCurrent({.persistentData = m_path, .internal = {}, .external = {}});
    }
    ~SaveFolder()
    {
        // The hook is static and would outlive the test that set it, so it is taken out before
        // Dispose and the removal of the folder.
        File::s_onOperation = nullptr;
        KeyValueStorage::Dispose();
        std::filesystem::remove_all(m_path);
    }

    void Clear() const
    {
        KeyValueStorage::Dispose();
        std::filesystem::remove_all(m_path);
        std::filesystem::create_directories(m_path);
    }

    const std::string& Path() const { return m_path; }
    std::string Journal() const { return m_path + "/shared.storage"; }
    std::string Backup() const { return Journal() + "backup"; }
    std::string Previous() const { return Journal() + "previous"; }
    std::string Damaged() const { return Journal() + "damaged"; }

private:
    // Thousands of starts, each of which waits for the disk, are quick in memory.
    const std::string m_path = std::string(std::filesystem::exists("/dev/shm") ? "/dev/shm/" : "/tmp/") +
                               "cold-mile-save-" + std::to_string(getpid());
};

inline void Restart()
{
    KeyValueStorage::Dispose();
    KeyValueStorage::Instance();
}

inline void Pause()
{
    Application::ApplicationPaused().Raise(true);
}

/// The whole content of the store as a text, in which equal stores are equal.
inline std::string Describe()
{
    // The type code stands in front because equal digits may belong to different kinds: an int32
    // 10 becomes "9:10". Texts of 100 bytes or more are given by their length alone, so two long
    // texts of equal length look the same here.
    const auto describe = [](const Value& value) {
        const std::string scalar = value.ToString();
        return std::to_string(static_cast<int>(value.GetTypeCode())) + ":" +
               (scalar.size() < 100 ? scalar : std::to_string(scalar.size()) + " letters");
    };
    std::string text;
    for (const auto& [key, holder] : KeyValueStorage::GetKeySpace())
    {
        text += std::string(key) + " =";
        if (const auto single = std::dynamic_pointer_cast<SingleValue>(holder))
            text += " " + describe(single->Get());
        if (const auto list = std::dynamic_pointer_cast<ListValue>(holder))
            for (const Value& value : *list)
                text += " [" + describe(value) + "]";
        // Copying into a std::map sorts the entries by key, so the order in which they were added
        // does not count. An empty dictionary and an empty list both leave just "key =".
        if (const auto dictionary = std::dynamic_pointer_cast<DictionaryValue>(holder))
            for (const auto& [entryKey, value] : std::map(dictionary->begin(), dictionary->end()))
                text += " {" + entryKey + " " + describe(value) + "}";
        text += "\n";
    }
    return text;
}

} // namespace Brenzo::Core::Storage
