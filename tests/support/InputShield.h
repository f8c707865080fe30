/*
 * Makes a working InputShieldScreen from a tiny template bundle written in memory, so that a test
 * needs no interface files.
 */
#pragma once

#include "engine/assets/AssetBundle.h"
#include "engine/assets/ZipBundle.h"
#include "engine/data/Json.h"
#include "engine/objects/Objects.h"
#include "ui/shield/InputShieldScreen.h"

/// An input shield as the interface has it.
inline InputShieldScreen* MakeInputShield()
{
    // The template refers to the component by its type name, so the type is registered before
    // loading.
    engine::TypeRegistry::Add<InputShieldScreen>();
    engine::BundleWriter writer("shield", {});
    writer.Add("Shield.template", engine::ParseJson(R"({
        "components": [{"type": "InputShieldScreen", "m_inputShield": "@Blocker"}],
        "children": [{"name": "Blocker"}]
    })",
                                                    "Shield"));
    engine::AssetBundle* bundle = engine::AssetBundle::LoadFromMemory(writer.Finish());
    auto* shield = engine::Instantiate(*bundle->Load<engine::SceneObject>("Shield"))->GetComponent<InputShieldScreen>();
    // The shield is an instance of its own, so its template is unloaded here.
    bundle->Unload(true);
    return shield;
}
