/*
 * Writes two figures from the session tracking, the boot's duration and its offset from the
 * system's boot time, each time the component is enabled.
 */
#include "devtools/metrics/DebugBootTimeText.h"

#include "base/Format.h"
#include "engine/controls/TextLabel.h"
#include "telemetry/SessionTracking.h"

void DebugBootTimeText::Describe(engine::TypeBuilder<DebugBootTimeText>& type)
{
    type.Field("m_bootTimeElapsed", &DebugBootTimeText::m_bootTimeElapsed)
        .Field("m_systemBootTime", &DebugBootTimeText::m_systemBootTime);
}

void DebugBootTimeText::OnEnable()
{
    // Without a session both labels keep their earlier text.
    const SessionTracking* session = SessionTracking::Instance();
    if (!session)
        return;
    m_bootTimeElapsed->SetText(base::Format("Boot time: {0}s", session->SecondsToCompleteBoot()));
    m_systemBootTime->SetText(base::Format("System Boot Time Offset: {0}s", session->SecondsSinceBootTime()));
}
