#pragma once

#include "core/storage/Journal.h"

#include <array>
#include <cstdint>
#include <string>

namespace Brenzo::Core::Storage
{

/// Facts about the last load of the save, for the developer menu and for the log line that tells of a damaged one.
class DebugJournal
{
public:
    static inline int32_t AfterPotentialFailurePoint = 0; // chunk boundaries met where a record begins
    static inline std::string PreFailureString;           // weapon levels at the first of them,
    static inline std::string PostFailureString;          // and at the end of the load
    static inline int32_t PreFailReadCount = 0;           // commands before the first of them,
    static inline int32_t PostFailReadCount = 0;          // and after
    static inline int64_t BytesToReadFromFile = -1;
    static inline int64_t BytesThatWereReadFromFile = -1;
    static inline int64_t BytesToReadFromBuffer = -1;
    static inline int64_t BytesThatWereReadFromBuffer = -1;
    static inline bool SawTotalCompactedData = false;      // the compacted part was read to its end
    static inline bool ContainsFinishedCompacting = false; // there was a compacted part
    static inline bool CompactOnPause = true;              // shown in the developer menu, read by nothing

    static constexpr std::array<int32_t, 20> WeaponIds = {1,  2,  6,  7,  8,  9,  10, 12, 13, 14,
                                                          15, 17, 18, 27, 28, 29, 32, 33, 34, 35};

    static void ResetStats();
    static void AddReadKey();
    static void WentPastFailurePoint();
    static std::string GetWeaponIdsInProfile();
    /// Tells how the load went.
    static std::string FinishedReadingCommands(const Journal::ReplayReport& report);
    static std::string GenerateInfo();
};

} // namespace Brenzo::Core::Storage
