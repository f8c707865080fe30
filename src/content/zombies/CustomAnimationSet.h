#pragma once

#include "content/companions/CompanionName.h"
#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"

#include <string>
#include <vector>

namespace engine
{
class AnimationClip;
}

/// Further clips for zombies: what one weapon or companion does to them.
class CustomAnimationSet : public engine::DataAsset
{
    ENGINE_TYPE(CustomAnimationSet, engine::DataAsset)

public:
    std::vector<engine::Ref<engine::AnimationClip>> m_animations;
};

/// Says for which companions a CustomAnimationSet is loaded.
struct ParametrizedAnimationSet
{
    ENGINE_RECORD(ParametrizedAnimationSet)

    std::vector<CompanionName> m_companionIds; // empty: all
    std::string m_animationSetPath;
};
