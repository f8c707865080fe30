/*
 * Gives companions their identities and hands the same names, in the same order, to ENUM_NAMES. A
 * new companion has to be entered in both lists.
 */
#pragma once

#include "base/Enum.h"

#include <cstdint>

/// Who a companion is.
enum class CompanionName : int32_t
{
    // Values count up from 0, which makes Gloomer 14. An entry put in the middle shifts the number
    // of those after it.
    None,
    Crossbreed,
    BorderCollie,
    GermanShepherd,
    Bullmastiff,
    GoldenRetriever,
    Mason,
    Shaw,
    Cutter,
    Beckett,
    SiberianTiger,
    BengalTiger,
    Alice,
    Dreadhounds_Warden,
    Gloomer,
    AlphaWolf,
    WBAldric,
    WBBarnum,
    WBCorwin,
    WBDesmond,
    Holden,
    Kayla,
    MountainLion,
    Doberman,
    Bear,
    Rusty,
    Garcia,
    Silas,
    PolarBear,
};
ENUM_NAMES(CompanionName, None, Crossbreed, BorderCollie, GermanShepherd, Bullmastiff, GoldenRetriever, Mason, Shaw,
           Cutter, Beckett, SiberianTiger, BengalTiger, Alice, Dreadhounds_Warden, Gloomer, AlphaWolf, WBAldric,
           WBBarnum, WBCorwin, WBDesmond, Holden, Kayla, MountainLion, Doberman, Bear, Rusty, Garcia, Silas, PolarBear)
