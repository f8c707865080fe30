/*
 * Passes straight through to the boot scene: OnCreate logs the string tables, then OnStart hides
 * the popup and loads the scene without waiting for any answer. Until that scene takes over,
 * OnUpdate lets Escape quit the game. SetInfoPopup stands apart from this path and fills the popup
 * for whoever calls it.
 */
#include "platform/packs/OBBDownloader.h"

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/log/Log.h"
#include "engine/scenes/Scene.h"
#include "engine/types/TypeBuilder.h"
#include "text/LocaliseTextExtensions.h"
#include "text/StringTable.h"

void OBBDownloader::Describe(engine::TypeBuilder<OBBDownloader>& type)
{
    type.Field("m_infoPopup", &OBBDownloader::m_infoPopup)
        .Field("m_infoText", &OBBDownloader::m_infoText)
        .Field("m_confirmText", &OBBDownloader::m_confirmText)
        .Field("m_exitGameButton", &OBBDownloader::m_exitGameButton)
        .Field("m_stringTables", &OBBDownloader::m_stringTables)
        .Method("OnConfirmationPressed", &OBBDownloader::OnConfirmationPressed)
        .Method("OnDownloadPressed", &OBBDownloader::OnDownloadPressed)
        .Method("ExitGame", &OBBDownloader::ExitGame);
}

void OBBDownloader::OnCreate()
{
    // Empty places in the list are skipped, as the name is read through the reference.
    for (const auto& table : m_stringTables)
        if (table)
            engine::Log::Plain("OBBDownloader String table in list: " + table->Name());
}

void OBBDownloader::OnStart()
{
    // The popup may be missing here, whereas SetInfoPopup uses it and the exit button unchecked
    // and needs both.
    if (m_infoPopup)
        m_infoPopup->SetActive(false);
    engine::Log::Plain("Finished loading OBB file, transitioning to boot scene");
    engine::Scenes::Load("Scenes/Boot");
}

void OBBDownloader::OnUpdate()
{
    if (engine::Input::Down(engine::Key::Escape))
        ExitGame();
}

void OBBDownloader::SetInfoPopup(const std::string& info, const std::string& confirmation, bool showExit)
{
    m_infoPopup->SetActive(true);
    m_exitGameButton->SetActive(showExit);
    LocaliseTextExtensions::SetText(m_infoText, info);
    LocaliseTextExtensions::SetText(m_confirmText, confirmation);
    m_waitingOnPopup = true;
}

void OBBDownloader::ExitGame()
{
    engine::Engine::Instance().Quit();
}
