// The build keeps base, engine and core from including what stands on them. The game's folders share one library, so
// their rules are kept here.

#include "support/Folders.h"

#include <gtest/gtest.h>

#include <fstream>
#include <set>
#include <string>

namespace
{

bool MayInclude(const std::string& folder, bool isHeader, const std::string& includedFolder)
{
    static const std::set<std::string> belowScreens = {"content", "player", "profile", "weapons", "zombies"};
    if (folder == includedFolder || folder == "app")
        return true;
    if (includedFolder == "screens") // a header would hand the screen on to whoever includes it
        return !isHeader && !belowScreens.contains(folder);
    return includedFolder != "app";
}

} // namespace

TEST(Floors, NoFolderIncludesWhatStandsOnIt)
{
    const std::filesystem::path sources = SourceRoot() / "src";
    const std::string directive = "#include \"";
    for (const auto& entry : std::filesystem::recursive_directory_iterator(sources))
    {
        if (!entry.is_regular_file())
            continue;
        const std::filesystem::path path = entry.path().lexically_relative(sources);
        std::ifstream file(entry.path());
        for (std::string line; std::getline(file, line);)
        {
            if (!line.starts_with(directive))
                continue;
            const std::string included = line.substr(directive.size(), line.find('/') - directive.size());
            EXPECT_NE(included, "..") << path << " goes round the include paths: " << line;
            EXPECT_TRUE(MayInclude(*path.begin(), path.extension() != ".cpp", included)) << path << ": " << line;
        }
    }
}
