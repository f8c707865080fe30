/*
 * Checks that a class reference and a date survive being stored as JSON and read back, and what
 * they become when the stored text means nothing.
 */
#include "engine/assets/Asset.h"
#include "engine/data/ObjectJson.h"
#include "utils/values/DateTimeEditorFriendly.h"
#include "utils/values/SerializableSystemType.h"

#include <gtest/gtest.h>

TEST(SerializableSystemType, FindsItsClassAfterLoading)
{
    engine::TypeRegistry::Add<engine::DataAsset>();
    const SerializableSystemType made(engine::DataAsset::StaticType());
    auto loaded = engine::FromJson<SerializableSystemType>(engine::ToJson(made));
    EXPECT_EQ(loaded.SystemType(), &engine::DataAsset::StaticType());
    EXPECT_EQ(loaded, made);
    EXPECT_EQ(std::hash<SerializableSystemType>()(loaded), std::hash<SerializableSystemType>()(made));

    // Overwriting also drops the class found before; an unknown name gives null and no error.
    engine::OverwriteFromJson(R"({"m_AssemblyQualifiedName": "Gone"})", loaded);
    EXPECT_EQ(loaded.SystemType(), nullptr);
    EXPECT_NE(loaded, made);
}

TEST(DateTimeEditorFriendly, IsStoredAsText)
{
    const base::DateTime noon(2031, 4, 9, 12);
    const DateTimeEditorFriendly made(noon);
    // The month comes first: 9 April is written 04/09.
    EXPECT_EQ(engine::ToJson(made), R"({"m_dateTimeString":"04/09/2031 12:00:00"})");
    EXPECT_EQ(engine::FromJson<DateTimeEditorFriendly>(engine::ToJson(made)).DateTime, noon);
    // Unreadable text gives the default date instead of an error.
    EXPECT_EQ(engine::FromJson<DateTimeEditorFriendly>(R"({"m_dateTimeString":"soon"})").DateTime, base::DateTime());

    const base::DateTime later = noon.AddHours(1);
    // The difference keeps its sign, whichever side the wrapper stands on.
    EXPECT_EQ((later - made).TotalHours(), 1);
    EXPECT_EQ((made - later).TotalHours(), -1);
    EXPECT_TRUE(made < later);
    EXPECT_FALSE(made > later);
}
