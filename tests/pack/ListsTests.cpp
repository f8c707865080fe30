/*
 * Checks three ways in which loose source files become data: lists that gather what lies in a
 * folder, files with {name} in their path that stand for one file per name, and text tables merged
 * from several files. The first two run on small trees that TreeOf writes to a scratch folder and
 * pack::SourceTree reads back, while the tables are fed from strings. Most results are compared as
 * JSON text, so the order of the items counts as much as their values.
 */
#include "pack/Lists.h"

#include "base/Errors.h"
#include "engine/data/Json.h"
#include "pack/Texts.h"
#include "support/Folders.h"

#include <gmock/gmock.h>

#include <fstream>

namespace
{

using Files = std::vector<std::pair<std::string, std::string>>;

// Each caller passes a folder name of its own, which keeps the trees of different tests apart. The
// temporary stream closes at the end of its statement, so the contents are on disk before the
// SourceTree reads them.
pack::SourceTree TreeOf(const std::string& name, const Files& files)
{
    const std::filesystem::path assets = ScratchFolder() / name;
    for (const auto& [file, content] : files)
    {
        std::filesystem::create_directories((assets / file).parent_path());
        std::ofstream(assets / file) << content;
    }
    return pack::SourceTree(assets);
}

// Gives either the gathered list or the text of the error, so one table of cases can hold results
// and faults alike. The list counts as standing in the bundle "ui" and is called "list" in
// messages.
std::string Gathered(std::string_view list)
{
    // Flowers begins like Flow but must not be gathered with it. Base is marked as a piece and has
    // no 'n', so sorting "guns:All" by 'n' works only because pieces are left out.
    const Files files = {
        {"ui/Flow/Hub.entry.json", R"({"n": 3})"},
        {"ui/Flow/Armory/All.entry.json", R"([{"n": 10}, {"n": 2}])"},
        {"ui/Flowers/Rose.entry.json", "{}"},
        {"guns/All/Bow.asset.json", R"({"n": 7, "same": 1})"},
        {"guns/All/Base.asset.json", R"({"piece": true})"},
        {"guns/All/Gun.asset.json", R"({"n": 0, "same": 1})"},
        {"guns/Sounds/Bow.sound.json", R"({"events": {"Twang": "twang", "Snap": "snap"}})"},
    };
    try
    {
        return engine::ToJson(pack::GatherLists(engine::ParseJson(list, "list"), "ui", TreeOf("lists", files)));
    }
    catch (const base::FormatError& error)
    {
        return error.what();
    }
}

TEST(GatheredLists, HoldWhatLiesInTheFolder)
{
    // Without "by" the order is that of the paths: Armory/All comes before Hub and its array is
    // spread, which gives 10, 2, 3. With "by" the numbers decide, giving 2, 3, 10 and not the
    // order of their digits as text. Entries come in with their contents, assets as "bundle:path"
    // references. "is" shapes each item, filling {name} in values but not in keys, and a sound
    // file yields one item per event in the order written.
    const std::pair<const char*, const char*> cases[] = {
        {R"([1, {"allIn": "Flow"}, 2])", R"([1,{"n":10},{"n":2},{"n":3},2])"},
        {R"([{"inner": [{"allIn": "Flow", "by": "n"}]}])", R"([{"inner":[{"n":2},{"n":3},{"n":10}]}])"},
        {R"([{"allIn": "guns:All"}])", R"(["guns:All/Bow","guns:All/Gun"])"},
        {R"([{"allIn": "guns:All", "by": "n"}])", R"(["guns:All/Gun","guns:All/Bow"])"},
        {R"([{"allIn": "guns:All", "is": {"gun": "the {name}"}}])", R"([{"gun":"the Bow"},{"gun":"the Gun"}])"},
        {R"([{"allIn": "guns:Sounds", "is": {"{name}": ["{name}/{event}"]}}])",
         R"([{"{name}":["Bow/Twang"]},{"{name}":["Bow/Snap"]}])"},
        {R"([{"allIn": "All"}])", "list:1: nothing lies in 'ui/All/'"},
        {R"([{"allIn": "Flowers", "by": "n"}])", "ui/Flowers/Rose.entry.json:1: this needs a number 'n' of its own"},
        {R"([{"allIn": "guns:All", "by": "same"}])",
         "guns/All/Gun.asset.json:1: guns/All/Bow.asset.json:1 has the same 'same'"},
    };
    for (const auto& [list, expected] : cases)
        EXPECT_EQ(Gathered(list), expected);
}

// The names come from "Spare" and from the last part of each m_model, so "Models/Yew" gives Yew.
// Fist has no m_model and adds no name. Iron would be a name too, but the file Cards/Iron exists
// and wins. The key "names" is gone from what is read, and {name} may stand in a folder as well,
// as in Wounds.
TEST(SourceTree, OneFileStandsForAllOfItsNames)
{
    const pack::SourceTree tree =
        TreeOf("names",
               {
                   {"guns/All/Bow.asset.json", R"({"m_model": "Models/Yew"})"},
                   {"guns/All/Gun.asset.json", R"({"m_model": "Iron"})"},
                   {"guns/All/Fist.asset.json", "{}"},
                   {"ui/Cards/Iron.asset.json", R"({"own": true})"},
                   {"ui/Cards/{name}.asset.json",
                    R"({"names": ["Spare", {"allIn": "guns:All", "as": "m_model"}], "of": ["guns:{name}", "{name}"]})"},
                   {"ui/Wounds/{name}/Hole.asset.json", R"({"names": [{"allIn": "guns:All"}]})"},
               });
    std::string all;
    for (const pack::Source& source : tree.Files())
        if (source.bundle == "ui")
            all += source.path + ' ' + engine::ToJson(tree.ReadJson(source.File())) + '\n';
    EXPECT_EQ(all, R"(Cards/Iron {"own":true}
Cards/Spare {"of":["guns:Spare","Spare"]}
Cards/Yew {"of":["guns:Yew","Yew"]}
Wounds/Bow/Hole {}
Wounds/Fist/Hole {}
Wounds/Gun/Hole {}
)");
}

// The same key with the same words in two files counts once, which leaves three English lines.
// When "Okay" follows for the key OK, both wordings stay and the count rises to four.
TEST(StringTables, SortTheLinesOfAllFilesByLanguageAndKey)
{
    pack::StringTables texts;
    texts.Add("Run.texts",
              "// In a run\nQUIT english \"Quit\"\n\nQUIT german  \" \\\"Ende\\\"\\n\"\nOK english \"OK\"");
    texts.Add("Menus.texts", "OK english \"OK\" // the same again\nBACK english \"Back\"\n");
    EXPECT_EQ(engine::ToJson(texts.Tables()["english"]["Strings"]),
              R"([{"Key":"BACK","Value":"Back"},{"Key":"OK","Value":"OK"},{"Key":"QUIT","Value":"Quit"}])");
    EXPECT_EQ(texts.Tables()["german"]["Strings"].Items().at(0)["Value"].Text(), " \"Ende\"\n");

    texts.Add("More.texts", "OK english \"Okay\"");
    EXPECT_EQ(texts.Tables()["english"]["Strings"].Items().size(), 4u) << "other words must not get lost unseen";

    for (const std::string line : {"OK", "OK \"OK\"", "OK english OK", "OK english \"OK\",", "OK english 1"})
        EXPECT_THAT([&] { texts.Add("Bad.texts", "\n" + line); },
                    testing::ThrowsMessage<base::FormatError>(testing::StartsWith("Bad.texts:2: ")))
            << line;
}

} // namespace
