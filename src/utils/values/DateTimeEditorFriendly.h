#pragma once

#include "base/DateTime.h"
#include "engine/types/Type.h"

#include <string>

/// A date-time that designers type as text.
class DateTimeEditorFriendly
{
    ENGINE_RECORD(DateTimeEditorFriendly)

public:
    DateTimeEditorFriendly() = default;
    DateTimeEditorFriendly(base::DateTime value);
    operator base::DateTime() const { return DateTime; }
    friend base::TimeSpan operator-(const DateTimeEditorFriendly& a, base::DateTime b) { return a.DateTime - b; }

    void OnBeforeSave();
    /// A text that is no date gives the earliest one.
    void OnAfterLoad();

    base::DateTime DateTime;

private:
    std::string m_dateTimeString;
};
