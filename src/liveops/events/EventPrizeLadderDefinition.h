#pragma once

#include "profile/prizes/Prize.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// The prizes that an event gives for the points of a journey, rung by rung.
class EventPrizeLadderDefinition
{
public:
    struct PrizeLadderTier
    {
        std::string Name() const;
        bool CheckForPrizeType(PrizeType type) const { return m_commonPrize->m_type == type; }
        void Reset() { *this = {}; }

        int m_score = 0; // journey points that reach it
        std::shared_ptr<Prize> m_commonPrize = std::make_shared<Prize>();
    };
    enum class LadderPrizeType : int32_t
    {
        Regular,
        VIP, // no rung has one
        Both,
    };
    using Prizes = std::vector<std::shared_ptr<Prize>>;

    void InitFromJSON(std::string_view json);
    void Sort();

    int GetNumPrizesAchieved(int points) const;
    /// Of the rungs above the first number, up to and including the second.
    Prizes GetPrizesAchieved(int startPoints, int endPoints, LadderPrizeType prizeType) const;
    /// Gives those to the player, and shows nothing.
    Prizes AwardPrizesSecretly(int startPoints, int endPoints, LadderPrizeType prizeType) const;

    bool DoesLadderContainPrize(PrizeType type) const;
    /// The rung that holds this very prize; −1 for none.
    int GetPrizeIndex(const Prize& prize) const;

    std::string m_fileName;
    std::vector<PrizeLadderTier> m_prizeLadderTiers; // by rising score

private:
    void ReadTiers(std::string_view json);
};
