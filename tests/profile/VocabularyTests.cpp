#include "support/GameFixture.h"

#include "liveops/EventTracks.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/money/IncrementContexts.h"
#include "profile/prizes/GachaManager.h"
#include "profile/prizes/ItemKinds.h"

namespace
{

using namespace ExtensionMethods;

TEST(EventTracks, NameWhatEachTrackKeeps)
{
    EXPECT_EQ(EventCurrentIDKey(EventTrackType::Common), "EventCurrentId_0");
    EXPECT_EQ(EventCurrentLevelIndexKey(EventTrackType::EasyMedium), "EventCurrentLevel_6");
    EXPECT_EQ(EventJourneyKillsKey(EventTrackType::VIP), "EventJourneyKillsKey_1");
    EXPECT_EQ(EventJourneyKillsKey(EventTrackType::SideStory), "BlankValue");
    EXPECT_EQ(EventTrackCloudKeyPostfix(EventTrackType::EasyMedium), "EasyMedium");
}

TEST(ItemKinds, AreTranslatedBetweenPrizesAndCrates)
{
    for (const base::EnumName& entry : base::EnumNames<PrizeType>)
    {
        const auto prize = static_cast<PrizeType>(entry.value);
        const GachaItem item = Utils::ConvertPrizeTypeToGachaType(prize);
        if (item != GachaItem::NOTHING && item != GachaItem::SPECIAL_AMMO)
            EXPECT_EQ(Utils::ConvertGachaTypeToPrizeType(item, 0),
                      prize == PrizeType::ModPoints ? PrizeType::Max : prize)
                << entry.name;
    }
    EXPECT_EQ(Utils::ConvertPrizeTypeToGachaType(PrizeType::AmmoCritical), GachaItem::SPECIAL_AMMO);
    EXPECT_EQ(Utils::ConvertPrizeTypeToGachaType(PrizeType::WeaponSkin), GachaItem::NOTHING);
    EXPECT_EQ(Utils::ConvertAmmoTypeToPrizeType(AmmoType::NUM_AMMO), PrizeType::Max);
}

class Vocabulary : public GameTest
{};

TEST_F(Vocabulary, FindsSpecialAmmunitionByItsPlace)
{
    SetCrates(R"({"m_AmmoDefinitions": [{"m_ammoType": "STANDARD"}, {"m_ammoType": "PIERCING"}]})");
    MakeProfile();
    m_game->GachaManager = AddPart<GachaManager>("GachaManager");
    EXPECT_EQ(Utils::ConvertGachaTypeToPrizeType(GachaItem::SPECIAL_AMMO, 0), PrizeType::Max);
    EXPECT_EQ(Utils::ConvertGachaTypeToPrizeType(GachaItem::SPECIAL_AMMO, 1), PrizeType::AmmoPiercing);
}

TEST_F(Vocabulary, TellsAnalyticsWhyMoneyCameAndWent)
{
    m_game->SurvivalEventManager = AddPart<SurvivalEventManager>("Events");
    EXPECT_EQ(GetContextFormat(IncrementContext::WeaponUpgrade), "WeaponUpgrade_{0}_{1}");
    EXPECT_EQ(GetContextFormat(IncrementContext::EventStageComplete), "EventStageComplete");
    EXPECT_EQ(GetContextFormat(IncrementContext::DailyPrize), "DailyPrize");
    EXPECT_TRUE(IsIncrementContextLockbox(IncrementContext::TreatsLockboxLarge_DoubleUp));
    EXPECT_FALSE(IsIncrementContextLockbox(IncrementContext::StoryChallengeLockbox_DoubleUp));
}

} // namespace
