#pragma once

#include "engine/events/Event.h"
#include "engine/routines/Routine.h"

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

class SceneObject;

/// A set of root objects that are loaded and unloaded together.
class Scene
{
public:
    explicit Scene(std::string path);
    Scene(const Scene&) = delete;
    Scene& operator=(const Scene&) = delete;
    ~Scene();

    /// "Boot" of "Scenes/Boot".
    const std::string& Name() const { return m_name; }
    const std::string& Path() const { return m_path; }
    std::span<SceneObject* const> Roots() const { return m_roots; }

private:
    friend class SceneObject;
    friend class Scenes;

    static std::string NameOf(std::string_view path);

    std::string m_name;
    std::string m_path;
    std::vector<SceneObject*> m_roots;
};

enum class LoadMode
{
    Replace, // every other scene is unloaded first
    Additive,
};

/// A scene that is being loaded or unloaded.
class SceneOperation : public Operation
{
public:
    Scene* LoadedScene() const { return m_scene; } // none when it failed

private:
    friend class Scenes;
    std::string m_path;
    LoadMode m_mode = LoadMode::Replace;
    Scene* m_scene = nullptr;
    Scene* m_unload = nullptr;
};

/// The loaded scenes. A scene comes to life in the frame after its load was asked for.
class Scenes
{
public:
    static std::shared_ptr<SceneOperation> Load(std::string_view nameOrPath, LoadMode mode = LoadMode::Replace);
    static std::shared_ptr<SceneOperation> Unload(Scene& scene);
    /// Whether content has a scene of that name.
    static bool CanLoad(std::string_view nameOrPath);

    /// An empty scene made by code, loaded at once.
    static Scene& Create(std::string name);
    static Scene* Find(std::string_view nameOrPath);
    static std::span<Scene* const> All();

    /// Where new objects without a parent go.
    static Scene& Active();
    static void SetActive(Scene& scene);
    /// Holds what survives scene loads.
    static Scene& Surviving();
    static void Move(SceneObject& root, Scene& scene);

private:
    friend class Engine;
    friend class ObjectLife;
    static void FinishLoads();
    static void Clear();
    static void Finish(SceneOperation& operation);
    static void Remove(Scene& scene);
};

} // namespace engine
