/*
 * Checks how a single file is replaced and in which folder the store looks for its save. A save
 * object keeps the text aside and puts it under the real name when disposed, so a reader meets
 * either the old content or the new. The folder check writes saves into two candidate folders in
 * turn, then opens the store with both on offer and sees which one is used.
 */
#include "SaveFolder.h"
#include "core/storage/AtomicSave.h"

#include <gtest/gtest.h>

namespace Brenzo::Core::Storage
{

TEST(AtomicSave, ShowsTheOldContentOrTheNew)
{
    const SaveFolder folder;
    const std::string path = folder.Path() + "/notes";
    const auto write = [&](const char* content) {
        AtomicSaveText save(path);
        save.StreamWriter() << content;
        // What is streamed must not show under the real name before Dispose moves it there.
        EXPECT_NE(ReadFile(path), content);
        save.Dispose();
    };
    write("first");
    write("second ž");
    EXPECT_EQ(ReadFile(path), "second ž");
    EXPECT_EQ(ReadFile(path + ".bak"), "first");

    {
        // Destroyed without Dispose, so "half" must be dropped; the comparison with "second ž"
        // below would catch it.
        AtomicSaveBinary interrupted(path);
        interrupted.BinaryStream() << "half";
    }
    File::s_onOperation = [](File::Operation operation, const std::string&) {
        if (operation == File::Operation::Move)
            throw FileError("refused");
    };
    EXPECT_THROW(write("third"), FileError);
    File::s_onOperation = nullptr;
    EXPECT_EQ(ReadFile(path), "second ž");
    EXPECT_FALSE(File::Exists(path + ".tmp"));
    EXPECT_THROW(AtomicSaveText(folder.Path() + "/missing/notes"), FileError);
}

TEST(Location, FollowsTheSaveOnAPhone)
{
    const SaveFolder folder;
    const platform::StorageFolders phone{.persistentData = folder.Path(),
                                         .internal = folder.Path() + "/internal",
                                         .external = folder.Path() + "/external"};
    // In which folders a save lies, and which is then used.
    const std::tuple<bool, bool, std::string> cases[] = {{false, false, phone.internal},
                                                         {true, false, phone.internal},
                                                         {false, true, phone.external},
                                                         {true, true, phone.internal}};
    for (const auto& [isInternal, isExternal, expected] : cases)
    {
        folder.Clear();
        for (const auto& [isThere, path] : {std::pair(isInternal, phone.internal), {isExternal, phone.external}})
        {
            if (!isThere)
                continue;
            // With both folders filled, the external save is written last and the internal one is
            // still expected: preference decides, not age.
            platform::StorageFolders::SetCurrent({.persistentData = path, .internal = {}, .external = {}});
            KeyValueStorage::SetValue("folder", path);
            Restart();
            KeyValueStorage::Dispose();
            File::Delete(path + "/shared.storage"); // the previous one is enough to find it
        }
        platform::StorageFolders::SetCurrent(phone);
        EXPECT_EQ(KeyValueStorage::GetValue("folder", ""), isInternal || isExternal ? expected : "");
        // Reading alone creates the journal in the chosen folder: the loop deleted it, and in the
        // first case there was none.
        EXPECT_TRUE(File::Exists(expected + "/shared.storage"));
    }
}

} // namespace Brenzo::Core::Storage
