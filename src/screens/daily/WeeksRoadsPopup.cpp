/*
 * Shows the week's text when the popup enters, with today's line made bold and coloured.
 */
#include "screens/daily/WeeksRoadsPopup.h"

#include "engine/types/TypeBuilder.h"
#include "online/GameClock.h"
#include "text/Localisation.h"
#include "text/SmartText.h"

#include <algorithm>

void WeeksRoadsPopup::Describe(engine::TypeBuilder<WeeksRoadsPopup>& type)
{
    type.Field("m_roadsText", &WeeksRoadsPopup::m_roadsText);
}

/// Below its first line the text has one for each day, from Monday on.
void WeeksRoadsPopup::OnPopupEnter()
{
    UIPopup::OnPopupEnter();
    std::string text = Localisation::Translate("DAILY_WEEK_TEXT");
    // The week counts from Sunday as 0, so this shifts it: Monday goes from 1 to 0, and Sunday
    // from 0 to 6.
    const int daysSinceMonday = (static_cast<int>(Utils::GetCurrentDate().DayOfWeek()) + 6) % 7;
    size_t today = 0;
    // Monday already takes one step, past the heading.
    for (int line = 0; line <= daysSinceMonday; ++line)
        today = text.find('\n', today) + 1;
    // The closing tags go in first, since the opening ones would shift their place. The last line
    // may have no line break, and then the end of the text serves.
    text.insert(std::min(text.find('\n', today), text.size()), "</c></b>");
    text.insert(today, "<b><c=Amber>");
    m_roadsText->SetText(text);
}
