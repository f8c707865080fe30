/*
 * Stores a date as text: the text is rewritten from the date before saving and parsed back after
 * loading, so only the text is registered as a field.
 */
#include "utils/values/DateTimeEditorFriendly.h"

#include "engine/types/TypeBuilder.h"

DateTimeEditorFriendly::DateTimeEditorFriendly(base::DateTime value)
    : DateTime(value), m_dateTimeString(value.ToString())
{}

void DateTimeEditorFriendly::OnBeforeSave()
{
    m_dateTimeString = DateTime.ToString();
}

void DateTimeEditorFriendly::OnAfterLoad()
{
    // Text that cannot be parsed yields MinValue.
    if (!base::DateTime::TryParse(m_dateTimeString, DateTime))
        DateTime = base::DateTime::MinValue();
}

void DateTimeEditorFriendly::Describe(engine::TypeBuilder<DateTimeEditorFriendly>& type)
{
    type.Field("m_dateTimeString", &DateTimeEditorFriendly::m_dateTimeString);
}
