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
    const std::filesystem::path code = folder / "tools/pack/Rules.cpp";
    std::filesystem::create_directories(code.parent_path());
    std::filesystem::create_directories(folder / "assets/menu");
    std::ofstream(code) << "int Rule();";
    std::ofstream(folder / "assets/menu/Door.mesh.json") << "{}";
    const pack::SourceTree tree(folder / "assets");

    static int made = 0;
    const pack::Rule rule{"mesh.json", {}, [](const pack::Source&, const pack::ReadSource&) {
                              return std::vector<pack::Packed>{{"mesh", std::to_string(++made)}};
                          }};
    const auto packAt = [&](std::filesystem::file_time_type codeTime) {
        std::filesystem::last_write_time(code, codeTime);
        return pack::Cache(folder / "cache", folder, tree).Pack(rule, tree.Files().front()).front().bytes;
    };
    const auto now = std::filesystem::file_time_type::clock::now();
    EXPECT_EQ(packAt(now + 1h), "1");
    EXPECT_EQ(packAt(now - 24h * 365), "2") << "the old packer's work was kept";
    EXPECT_EQ(packAt(now + 1h), "2") << "what the right packer made serves all";
}
