/*
 * Checks when the packer's cache may keep a result, using a scratch tree with one code file and
 * one asset. The rule returns a running number as its bytes, so a repeated number means the cache
 * answered and a new one means the rule ran.
 */
#include "pack/Cache.h"

#include "support/Folders.h"

#include <gmock/gmock.h>

#include <chrono>
#include <fstream>

using namespace std::chrono_literals;

/// A rebase between the build and the packing leaves an old packer beside new code.
TEST(PackerCache, KeepsNothingOfAPackerOlderThanItsCode)
{
    const std::filesystem::path folder = ScratchFolder() / "packer-cache";
    std::filesystem::create_directories(folder / "tools/pack");
    std::filesystem::create_directories(folder / "assets/menu");
    std::ofstream(folder / "tools/pack/Rules.cpp") << "int Rule();";
    std::ofstream(folder / "assets/menu/Door.mesh.json") << "{}";
    const pack::SourceTree tree(folder / "assets");

    // Static because the rule's lambda captures nothing.
    static int made = 0;
    const pack::Rule rule{"mesh.json", {}, [](const pack::Source&, const pack::ReadSource&) {
                              return std::vector<pack::Packed>{{"mesh", std::to_string(++made)}};
                          }};
    // Poses as a packer built the given time ago from that many code files; a negative age puts it
    // after the code just written.
    const auto packWith = [&](std::chrono::system_clock::duration age, int files) {
        const std::chrono::nanoseconds time = (std::chrono::system_clock::now() - age).time_since_epoch();
        return pack::Cache(folder / "cache", folder, tree, {time.count(), files})
            .Pack(rule, tree.Files().front())
            .front()
            .bytes;
    };
    // The first packer is older than the code and the second counts two code files where there is
    // one, so neither result is kept. The third fits and its 3 is stored, which even the outdated
    // packer is then given.
    EXPECT_EQ(packWith(1h, 1), "1");
    EXPECT_EQ(packWith(-1h, 2), "2") << "the work of a packer with older code was kept";
    EXPECT_EQ(packWith(-1h, 1), "3") << "the work of a packer with code that is gone was kept";
    EXPECT_EQ(packWith(1h, 1), "3") << "what the right packer made serves all";
}
