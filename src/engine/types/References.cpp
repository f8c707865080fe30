/*
 * Decides where references lead while values are copied. Remap answers with the copy noted by
 * SetCopy, or with the object itself if there is none. While a Redirection lives on the thread,
 * Remap asks its callback instead, and RedirectReferences uses that to rewrite the references of
 * an object in place.
 */
#include "engine/types/References.h"

#include "engine/objects/Object.h"
#include "engine/types/Type.h"
#include "engine/types/ValueType.h"

#include <memory>

namespace engine
{

namespace
{

/// While it lives, it says where copied references lead.
struct Redirection
{
    // There can be one at a time on a thread: its end clears the pointer and brings back no
    // earlier one.
    explicit Redirection(const Redirect& redirect) : m_redirect(redirect) { s_current = this; }
    ~Redirection() { s_current = nullptr; }

    Object* Of(Object& target, const FitsReference& fits)
    {
        Object* other = m_redirect(target, fits);
        m_changedAny |= other != &target;
        return other;
    }

    const Redirect& m_redirect;
    bool m_changedAny = false;
    static inline thread_local Redirection* s_current = nullptr;
};

} // namespace

void RedirectReferences(Object& owner, const Redirect& redirect)
{
    // Only a copy comes past all references of a value. So each is copied out, and back where that changed it.
    const Type& type = owner.GetType();
    const std::shared_ptr<void> copy(type.Create(), [&type](void* instance) { type.DestroyInstance(instance); });
    const auto copyOut = [&](const Field& field) {
        // It lives only for the way out. On the way back the callback would be asked again, about
        // targets that it has already chosen.
        Redirection redirection(redirect);
        field.valueType->Copy(field.In(copy.get()), field.In(&owner));
        return redirection.m_changedAny;
    };
    for (const Field& field : type.Fields())
        if (copyOut(field))
            field.valueType->Copy(field.In(&owner), field.In(copy.get()));
}

Object* CopyContext::Remap(Object* target, const Type& type)
{
    if (Redirection::s_current)
        return Redirection::s_current->Of(
            *target, [&type](const Object& object) { return object.GetType().IsOrDerivesFrom(type); });
    return target->m_copy ? target->m_copy : target;
}

Object* CopyContext::Remap(Object* target, bool (*fits)(const Object&))
{
    if (Redirection::s_current)
        return Redirection::s_current->Of(*target, fits);
    return target->m_copy ? target->m_copy : target;
}

void CopyContext::SetCopy(Object& original, Object* copy)
{
    // Null ends the mapping, and Remap then answers with the original again.
    original.m_copy = copy;
}

} // namespace engine
