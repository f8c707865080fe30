#pragma once

#include "liveops/EventTrackType.h"
#include "tutorial/tips/NUFContextualStepBase.h"

/// Opens a popup that explains a mode, the first time that the player comes to its screen.
class NUFContextualInfoTip : public NUFContextualStepBase
{
    ENGINE_TYPE_PLAIN(NUFContextualInfoTip, NUFContextualStepBase)

protected:
    void OnScreenOrPopupEnter(std::string_view screenName) override;
    /// Whether it is the mode's screen, with something to explain.
    virtual bool IsFor(std::string_view screenName) const = 0;
    /// Ends with the popup: StartRoutine once for each visit.
    virtual engine::Routine Explain() = 0;

    /// Players who have no name yet are asked for it first.
    engine::Routine WaitForNameEntry();
    /// Keeps touches away until the popup is there. Whoever has left the screen by then is told another time.
    engine::Routine Launch(std::string trigger, float seconds);

private:
    std::string m_screen;
    engine::RoutineHandle m_visit;
};

class NUFContextualDailyInfo : public NUFContextualInfoTip
{
    ENGINE_TYPE_PLAIN(NUFContextualDailyInfo, NUFContextualInfoTip)

protected:
    bool IsFor(std::string_view screenName) const override;
    engine::Routine Explain() override;
};

/// The competitive variant of the daily mode.
class NUFContextualZQ1EDaily : public NUFContextualInfoTip
{
    ENGINE_TYPE_PLAIN(NUFContextualZQ1EDaily, NUFContextualInfoTip)

protected:
    bool IsFor(std::string_view screenName) const override;
    engine::Routine Explain() override;
};

class NUFContextualEventInfo : public NUFContextualInfoTip
{
    ENGINE_TYPE(NUFContextualEventInfo, NUFContextualInfoTip)

protected:
    bool IsFor(std::string_view screenName) const override;
    engine::Routine Explain() override;

private:
    EventTrackType m_trackType = EventTrackType::Common; // whose events it explains
};

class NUFContextualSideStoriesInfo : public NUFContextualInfoTip
{
    ENGINE_TYPE_PLAIN(NUFContextualSideStoriesInfo, NUFContextualInfoTip)

protected:
    bool IsFor(std::string_view screenName) const override;
    engine::Routine Explain() override;
};
