/*
 * Quits the engine when OnExit runs, a method the type description registers by name.
 */
#include "ui/popups/ExitGamePopup.h"

#include "engine/Engine.h"
#include "engine/types/TypeBuilder.h"

void ExitGamePopup::Describe(engine::TypeBuilder<ExitGamePopup>& type)
{
    type.Method("OnExit", &ExitGamePopup::OnExit);
}

void ExitGamePopup::OnExit()
{
    engine::Engine::Instance().Quit();
}
