/*
 * Registers the panel's fields and button handlers by name, and clears its list of files whenever
 * the panel is disabled.
 */
#include "devtools/log/QAFileLog.h"

#include "engine/controls/TextField.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"

void QAFileLogUI::Describe(engine::TypeBuilder<QAFileLogUI>& type)
{
    using Self = QAFileLogUI;
    type.Field("m_emailInput", &Self::m_emailInput)
        .Field("m_cloudDataToggle", &Self::m_cloudDataToggle)
        .Field("m_saveLogToggle", &Self::m_saveLogToggle)
        .Field("m_saveLogInfo", &Self::m_saveLogInfo)
        .Field("m_senderAddress", &Self::m_senderAddress)
        .Field("m_subject", &Self::m_subject)
        .Method("DeleteSelectedOnClick", &Self::DeleteSelectedOnClick)
        .Method("DeleteAllOnClick", &Self::DeleteAllOnClick)
        .Method("SendOnClick", &Self::SendOnClick)
        .Method("SaveLogOnToggle", &Self::SaveLogOnToggle);
}

void QAFileLogUI::OnDisable()
{
    // Destroys the object that carries each toggle, not just the toggle, so no leftover entry
    // stays on the panel. Entries without a toggle are skipped.
    for (const FileItem& item : m_fileItems)
        if (item.toggle)
            engine::Destroy(item.toggle->GetObject());
    m_fileItems.clear();
}
