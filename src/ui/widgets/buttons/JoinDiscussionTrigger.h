/*
 * Gives content a method to call by name that opens the Facebook page.
 */
#pragma once

#include "engine/objects/Component.h"
#include "engine/types/TypeBuilder.h"
#include "utils/apps/OtherApps.h"

/// Lets a button open the page where players meet.
class JoinDiscussionTrigger : public engine::Component
{
    ENGINE_TYPE(JoinDiscussionTrigger, engine::Component)

public:
    void OnJoinTheDiscussionClicked() { Utils::OpenFacebookPage(); }
};

// Inline because it is defined in a header, which several sources may include.
inline void JoinDiscussionTrigger::Describe(engine::TypeBuilder<JoinDiscussionTrigger>& type)
{
    type.Method("OnJoinTheDiscussionClicked", &JoinDiscussionTrigger::OnJoinTheDiscussionClicked);
}
