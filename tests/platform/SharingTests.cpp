/*
 * Shares a picture through a fake phone and checks which Java calls that makes. The five class
 * names lead to one shared FakeObject, so file, stream, intent and chooser calls land in a single
 * list in the order they were made, while the activity keeps its own. Classes and answers must be
 * in place before the first share.
 */
#include "FakePhone.h"
#include "engine/Engine.h"
#include "engine/RegisterTypes.h"
#include "platform/RegisterTypes.h"
#include "platform/SharingManager.h"
#include "support/Folders.h"

namespace
{

TEST(SharingManager, HandsOverAPictureThatComesWithTheGame)
{
    engine::Engine engine{{.display = engine::EngineSettings::Display::None,
                           .title = {},
                           .contentFolder = BuildRoot() / "content",
                           .dataFolder = testing::TempDir() + "cold-mile-sharing"}};
    engine::RegisterEngineTypes();
    platform::RegisterTypes();
    FakePhone phone;
    const auto library = std::make_shared<FakeObject>();
    for (const char* name : {"java.io.File", "java.io.FileOutputStream", "java.io.BufferedOutputStream",
                             "android.content.Intent", "android.support.v4.content.FileProvider"})
        phone.classes[name] = library;
    for (const char* method :
         {"write", "flush", "close", "getUriForFile", "putExtra", "addFlags", "setType", "createChooser"})
        library->Answer(method, {});
    phone.activity->Answer("getCacheDir", {});
    phone.activity->Answer("startActivity", {});

    SharingManager& sharing = *SharingManager::Instance();
    int expired = 0;
    const auto subscription = sharing.OnTimeoutAfterShareExpired.Add([&](SharingManager::PostKey) { ++expired; });
    const auto share = [&](const char* picture) {
        sharing.m_postTypes = {{SharingManager::PostKey::Campaign, picture}};
        sharing.Share(SharingManager::PostKey::Campaign);
        // Forty steps of 0.1 come to 4 seconds of game time, enough for the timeout event that is
        // counted below.
        for (int i = 0; i < 40; ++i)
            engine.Step(0.1f);
    };
    share("");
    EXPECT_EQ(phone.activity->calls.size(), 0u);
    EXPECT_EQ(expired, 0);
    share("WindowIcon");
    EXPECT_EQ(phone.activity->calls.back().method, "startActivity");
    // The first recorded call being a write also shows that the empty name before it left nothing
    // on the library.
    EXPECT_EQ(library->calls.front().method, "write");
    EXPECT_GT(library->calls.front().arguments.at(0).As<Android::Bytes>().size(), 100u);
    EXPECT_EQ(expired, 1);
}

} // namespace
