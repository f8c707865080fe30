#include "SaveFolder.h"
#include "support/Folders.h"

#include <gtest/gtest.h>

namespace Brenzo::Core::Storage
{

/// Players update the game years apart: a save of every format there ever was stays here, and loads.
TEST(OldSaves, Load)
{
    const SaveFolder folder;
    WriteFile(folder.Journal(), ReadFile(SourceRoot() / "tests/core/saves/format-1.storage"));
    EXPECT_EQ(Describe(), "StatTotalRuns = 9:42\n"
                          "WeaponLevel_01 = 9:3\n"
                          "kinds = [0:] [3:True] [4:é] [5:-5] [7:-300] [8:60000] [9:-70000] [10:4000000000] "
                          "[11:-9223372036854775808] [12:18446744073709551615] [13:1.5] [14:-0.125] [15:-12.3450] "
                          "[16:02/29/2024 13:07:09] [18:] [18:Žluťoučký kůň]\n"
                          "orbl:us:curr = {id 18:a1b2} {stamp 11:1714593600}\n"
                          "queue = [9:2] [9:99] [9:3]\n");
    EXPECT_FALSE(File::Exists(folder.Damaged()));
}

} // namespace Brenzo::Core::Storage
