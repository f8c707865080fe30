#pragma once

#include "engine/objects/Component.h"

#include <map>
#include <vector>

namespace engine
{
class Material;
class Renderer;
class Texture;
} // namespace engine

/// Shows the pictures of a sheet in turn, row by row from the top, on its renderer's own copy of the material.
class FlipbookTextureNonShared : public engine::Component
{
    ENGINE_TYPE(FlipbookTextureNonShared, engine::Component)

protected:
    void OnStart() override;
    void OnUpdate() override;
    virtual engine::Material* TakeMaterial(engine::Renderer& renderer) const;
    virtual bool ClaimFrame() { return true; }

    engine::Ref<engine::Material> flipMaterial;

private:
    int CurrentIndex() const;

    std::vector<engine::Ref<engine::Texture>> flipBooks; // one is drawn; none: the material's
    int picsPerX = 1;
    int picsPerY = 1;
    bool flipLoop = false; // else the last picture stays
    bool flipOn = false;   // else the first does
    float framesPerSecond = 25.0f;
    int lastIndex = 0;
};

/// The same on the material that it shares with others. The first of them in a frame turns the page.
class FlipbookTexture : public FlipbookTextureNonShared
{
    ENGINE_TYPE_PLAIN(FlipbookTexture, FlipbookTextureNonShared)

protected:
    engine::Material* TakeMaterial(engine::Renderer& renderer) const override;
    bool ClaimFrame() override;

private:
    static inline std::map<int32_t, int> s_lastFrames; // by material
};
