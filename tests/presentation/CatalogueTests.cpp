/*
 * Compares the event names in the catalogue header, in the code and content, and in the sound
 * files, all read as text without playing anything. The constructor collects every event that has
 * a sound. SilentAmong then takes a set of wanted names, leaves out those that are silent on
 * purpose, fills their placeholders through NamesOf and returns the ones without a sound. A new
 * kind of placeholder or a new silent event therefore needs an entry in the tables here. The last
 * test looks into the weapons' sound files for enough variety.
 */
#include "core/text/StringUtils.h"
#include "engine/data/Json.h"
#include "presentation/sound/AudioEvents.h"
#include "support/Folders.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <set>

using testing::IsEmpty;

namespace
{

/// What nobody hears, on purpose: this game sells nothing and has no sewers. The last two only name groups.
constexpr std::string_view SilentEvents[] = {
    "SFX/VIP/",
    AudioEvents::SewerAtmos,
    AudioEvents::Footsteps,
    AudioEvents::Environment,
};

// An entry that ends in a slash covers all that begins with it, so SFX/VIP/ covers any name below
// that group. Any other entry has to match the whole name, and a longer name with the same
// beginning is not excused.
bool IsSilentOnPurpose(std::string_view event)
{
    return std::ranges::any_of(SilentEvents, [event](std::string_view known) {
        return event.starts_with(known) && (known.ends_with('/') || event == known);
    });
}

// A file that cannot be opened gives an empty text and no error.
std::string ReadAll(const std::filesystem::path& file)
{
    std::ifstream stream(file);
    return {std::istreambuf_iterator<char>(stream), {}};
}

// The ending is compared with the whole path, so .json also finds the files that end in
// .sound.json. The order of the result is not defined, and a folder that does not exist throws.
std::vector<std::filesystem::path> FilesBelow(const char* folder, std::string_view ending)
{
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(SourceRoot() / folder))
        if (entry.path().string().ends_with(ending))
            files.push_back(entry.path());
    return files;
}

/// Names in quotation marks that begin like an event's.
std::set<std::string> EventsNamedIn(const std::string& text)
{
    // The match includes the quotation marks and the first group does not, so the group is what
    // gets stored. At least one character has to follow the first slash.
    static const std::regex Event(R"raw("((SFX|SoundFX|Music)/[^"]+)")raw");
    std::set<std::string> events;
    for (std::sregex_iterator found(text.begin(), text.end(), Event), end; found != end; ++found)
        events.insert((*found)[1]);
    return events;
}

std::set<std::string> EventsNamedInContent()
{
    // Sound files are left out because they define events: counting them would make every event
    // with a sound look as if the content asked for it.
    std::set<std::string> events;
    for (const auto& file : FilesBelow("assets", ".json"))
        if (!file.string().ends_with(".sound.json"))
            events.merge(EventsNamedIn(ReadAll(file)));
    std::erase_if(
        events, [](const std::string& event) { return event.find("{name}") != event.npos; }); // of the sounds there are
    return events;
}

/// Fills what the game fills when it plays them, with what the content has.
std::vector<std::string> NamesOf(const std::string& event)
{
    // A name without a placeholder stands for itself, whatever group it belongs to.
    if (event.find('{') == std::string::npos)
        return {event};
    const auto startsWith = [&event](std::string_view beginning) { return event.starts_with(beginning); };
    std::vector<std::string> names;
    // The first beginning that fits decides. Each combination becomes a name of its own and needs
    // its own sound: a death gives 2 * 3 = 6 names, breathing gives 3. A group that is not listed
    // ends in the last branch, where the placeholder is filled with nothing.
    if (startsWith("SFX/Player/Death/") || startsWith("SFX/Zombie/Knockback/"))
        for (const char* gender : {"Male", "Female"})
            for (const int animation : {0, 1, 2})
                names.push_back(StringUtils::Format(event, gender, animation));
    else if (startsWith("SFX/Player/Breathing/"))
        for (const char* rate : {"Moderate", "Heavy", "VeryHeavy"})
            names.push_back(StringUtils::Format(event, rate));
    else if (startsWith("SFX/Soldier/"))
        for (const int soldier : {1, 2, 3})
            names.push_back(StringUtils::Format(event, soldier));
    else if (startsWith("Music/"))
        for (const char* intensity : {"Low", "Medium", "High", "End", "Start"})
            names.push_back(StringUtils::Format(event, intensity, 0));
    else if (startsWith("SFX/Weapon"))
        names.push_back(StringUtils::Format(event, "Pistol01"));
    else if (startsWith("SFX/Gacha/"))
        names.push_back(StringUtils::Format(event, "Zoroz"));
    else // dogs have no part of their own in the names
        names.push_back(StringUtils::Format(event, ""));
    return names;
}

class CatalogueTest : public testing::Test
{
protected:
    CatalogueTest()
    {
        // Names from all the sound files end up in one set, so it does not matter which file
        // defines an event. A file without events adds nothing.
        for (const auto& file : FilesBelow("assets", ".sound.json"))
        {
            const engine::DataNode sound = engine::ParseJson(ReadAll(file), file.filename().string());
            if (const engine::DataNode* const events = sound.Find("events"))
                for (const auto& [name, event] : events->Entries())
                    m_sounding.insert(name);
        }
    }

    std::vector<std::string> SilentAmong(const std::set<std::string>& events) const
    {
        // Silence on purpose is decided by the name as written, the sound by the filled name. One
        // event can therefore add several entries, such as one for each missing animation. A
        // filled name that still ends in a slash is only the beginning of others and is passed
        // over.
        std::vector<std::string> silent;
        for (const std::string& event : events)
            if (!IsSilentOnPurpose(event))
                for (const std::string& name : NamesOf(event))
                    if (!m_sounding.contains(name) && !name.ends_with('/'))
                        silent.push_back(name);
        return silent;
    }

    std::set<std::string> m_sounding;
};

TEST_F(CatalogueTest, EveryEventHasASoundUnlessItIsSilentOnPurpose)
{
    const std::set<std::string> events = EventsNamedIn(ReadAll(SourceRoot() / "src/presentation/sound/AudioEvents.h"));
    // Guards the next check: if the header could not be read or the pattern no longer fitted it,
    // the set would be empty and nothing would be silent.
    EXPECT_GT(events.size(), 190u);
    EXPECT_THAT(SilentAmong(events), IsEmpty());
}

TEST_F(CatalogueTest, EveryEventIsPlayedUnlessItIsSilentOnPurpose)
{
    // All the source text in one string, without the catalogue itself, where every constant would
    // be found at its own declaration.
    std::string code;
    for (const char* ending : {".cpp", ".h"})
        for (const auto& file : FilesBelow("src", ending))
            if (file.filename() != "AudioEvents.h")
                code += ReadAll(file);
    const std::set<std::string> inContent = EventsNamedInContent();
    const std::string catalogue = ReadAll(SourceRoot() / "src/presentation/sound/AudioEvents.h");
    // The first group is the constant and the second its event. It fits both Name = "SFX/..." and
    // Name{"SFX/..."}, and after the equals sign the text may also start on the next line.
    const std::regex declaration(R"raw((\w+)(?: =\s*|\{)"((?:SFX|SoundFX|Music)/[^"]+)")raw");
    for (std::sregex_iterator found(catalogue.begin(), catalogue.end(), declaration), end; found != end; ++found)
    {
        const std::string constant = (*found)[1];
        const std::string event = (*found)[2];
        const auto isInCode = [&code](const std::string& name) { return code.find(name) != std::string::npos; };
        // An event counts as played if the content names it, or if the code uses its constant or
        // spells it out. The quotation marks around the spelled name keep a longer event with the
        // same beginning from counting for it.
        EXPECT_TRUE(IsSilentOnPurpose(event) || inContent.contains(event) || isInCode(constant) ||
                    isInCode('"' + event + '"'))
            << event;
    }
}

TEST_F(CatalogueTest, ContentAsksOnlyForSoundsThatThereAre)
{
    // Goes the other way round than the check of the catalogue: it starts from what the content
    // names, so a misspelt event in an asset shows up here.
    std::set<std::string> events = EventsNamedInContent();
    std::erase_if(events, [](const std::string& event) {
        return event.starts_with("SFX/InGameDialogue/") || event == "Music/Run"; // clips by whoever is there; a file
    });
    EXPECT_THAT(SilentAmong(events), IsEmpty());
}

/// Two shots in a row that are the same sound like a machine, and not like the right one.
TEST_F(CatalogueTest, NoTwoShotsInARowAreAlike)
{
    for (const auto& file : FilesBelow("assets/weapons/Sounds", ".sound.json"))
    {
        const engine::DataNode sound = engine::ParseJson(ReadAll(file), file.filename().string());
        for (const auto& [name, event] : sound["events"].Entries())
        {
            if (!name.ends_with("/Shot"))
                continue;
            std::string clip;
            // Goes down to the first clip of the event: from a map into play or else layers, and
            // from a list into its first item, until a text is reached. With {"play": [{"layers":
            // ["a", "b"]}]} it passes the play list, its first map and the layers list, and ends
            // with a.
            for (const engine::DataNode* node = &event; node;)
            {
                if (node->IsText())
                    clip = node->Text();
                const engine::DataNode* const below =
                    node->IsMap() ? node->Find("play") ? node->Find("play") : node->Find("layers") : nullptr;
                node = below && below->IsList() ? &below->Items().front() : below;
            }
            const engine::DataNode* const recipe = sound["clips"].Find(clip);
            // Stops the whole test here, because the recipe is used right below.
            ASSERT_TRUE(recipe) << file << name;
            const engine::DataNode* const variations = recipe->Find("variations");
            // A looping clip passes as it is. Any other needs at least 3 variations; 2, or no
            // entry at all, fails.
            EXPECT_TRUE(recipe->Find("loop") || (variations && variations->AsNumber() >= 3.0))
                << file.filename() << " " << name;
        }
    }
}

} // namespace
