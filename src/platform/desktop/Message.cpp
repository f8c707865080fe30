/*
 * Posts a call that holds copies of all three texts and looks the receiver up only when it runs,
 * so neither the caller nor the receiver has to last until then.
 */
#include "platform/desktop/Message.h"

#include "engine/Engine.h"
#include "engine/objects/Objects.h"

namespace platform
{

void SendMessage(const std::string& receiver, const std::string& method, const std::string& text)
{
    engine::Engine::Post([receiver, method, text] {
        if (engine::SceneObject* object = engine::FindByName(receiver))
            engine::Send(*object, method, text);
    });
}

} // namespace platform
