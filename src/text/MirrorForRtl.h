#pragma once

#include "text/LanguageFollower.h"

/// Turns an arrow or a picture round in languages that run from right to left.
class MirrorForRtl final : public LanguageFollower
{
    ENGINE_TYPE_PLAIN(MirrorForRtl, LanguageFollower)

public:
    void OnLanguageChanged() override;

protected:
    void OnEnable() override;
};
