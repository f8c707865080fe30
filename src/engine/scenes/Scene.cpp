/*
 * Keeps the loaded scenes and carries out loads and unloads late. Load and Unload only queue an
 * operation; FinishLoads takes the whole queue and works through it in order. The list owns its
 * scenes: Create allocates them, and Remove destroys their roots before deleting them. The active
 * and the surviving scene are pointers to members of that list, made when first asked for.
 */
#include "engine/scenes/Scene.h"

#include "engine/assets/SceneContent.h"
#include "engine/log/Log.h"
#include "engine/objects/ObjectLife.h"
#include "engine/objects/Objects.h"
#include "engine/time/Clock.h"

#include <algorithm>

namespace engine
{

namespace
{

struct Loaded
{
    std::vector<Scene*> scenes; // the surviving one last
    Scene* active = nullptr;
    Scene* surviving = nullptr;
    std::vector<std::shared_ptr<SceneOperation>> operations; // in the order they were asked for
};

Loaded& TheLoaded()
{
    static Loaded loaded;
    return loaded;
}

} // namespace

// m_name is declared before m_path, so the name is cut from the path before that is moved away.
Scene::Scene(std::string path) : m_name(NameOf(path)), m_path(std::move(path)) {}

Scene::~Scene() = default;

std::string Scene::NameOf(std::string_view path)
{
    const size_t slash = path.rfind('/');
    return std::string(slash == std::string_view::npos ? path : path.substr(slash + 1));
}

std::shared_ptr<SceneOperation> Scenes::Load(std::string_view nameOrPath, LoadMode mode)
{
    auto operation = std::make_shared<SceneOperation>();
    operation->m_path = nameOrPath;
    operation->m_mode = mode;
    TheLoaded().operations.push_back(operation);
    return operation;
}

std::shared_ptr<SceneOperation> Scenes::Unload(Scene& scene)
{
    auto operation = std::make_shared<SceneOperation>();
    operation->m_unload = &scene;
    TheLoaded().operations.push_back(operation);
    return operation;
}

bool Scenes::CanLoad(std::string_view nameOrPath)
{
    return SceneExists(nameOrPath);
}

Scene& Scenes::Create(std::string name)
{
    Loaded& loaded = TheLoaded();
    auto* scene = new Scene(std::move(name));
    // Goes in before the surviving scene, if there is one: with A, B and the surviving one, a new
    // scene gets index 2.
    loaded.scenes.insert(loaded.scenes.end() - (loaded.surviving ? 1 : 0), scene);
    return *scene;
}

// A name may occur more than once; the first match in list order is returned.
Scene* Scenes::Find(std::string_view nameOrPath)
{
    for (Scene* scene : TheLoaded().scenes)
        if (scene->m_path == nameOrPath || scene->m_name == nameOrPath)
            return scene;
    return nullptr;
}

std::span<Scene* const> Scenes::All()
{
    return TheLoaded().scenes;
}

Scene& Scenes::Active()
{
    Loaded& loaded = TheLoaded();
    if (!loaded.active)
        loaded.active = &Create("");
    return *loaded.active;
}

void Scenes::SetActive(Scene& scene)
{
    TheLoaded().active = &scene;
}

Scene& Scenes::Surviving()
{
    Loaded& loaded = TheLoaded();
    if (!loaded.surviving)
    {
        Scene& surviving = Create("Surviving");
        // Set only after Create, which puts a scene at the very end as long as there is no
        // surviving one.
        loaded.surviving = &surviving;
    }
    return *loaded.surviving;
}

void Scenes::Move(SceneObject& root, Scene& scene)
{
    // An object with a parent is no root and can't be moved by itself.
    if (root.m_scene == &scene || root.m_parent)
        return;
    if (root.m_scene)
        std::erase(root.m_scene->m_roots, &root);
    root.SetScene(&scene);
    scene.m_roots.push_back(&root);
    ObjectLife::UpdateActivity(root);
}

void Scenes::FinishLoads()
{
    // One that a finished load asks for waits for the next frame.
    for (const std::shared_ptr<SceneOperation>& operation : std::exchange(TheLoaded().operations, {}))
    {
        try
        {
            Finish(*operation);
        }
        catch (...)
        {
            Log::CurrentException(operation->m_path);
        }
        // Reached after an error too, or a routine awaiting the operation would wait forever;
        // LoadedScene is then null.
        operation->Finish();
    }
}

void Scenes::Finish(SceneOperation& operation)
{
    Loaded& loaded = TheLoaded();
    if (operation.m_unload)
    {
        // The pointer is only compared until it is found in the list: an earlier operation may
        // have deleted the scene.
        if (std::find(loaded.scenes.begin(), loaded.scenes.end(), operation.m_unload) != loaded.scenes.end())
            Remove(*operation.m_unload);
        return;
    }
    if (!SceneExists(operation.m_path))
    {
        Log::Error("There is no scene \"" + operation.m_path + "\" to load.");
        return;
    }
    // Comes before the old scenes are removed, so they stay loaded if this throws.
    const std::vector<const SceneObject*> originals = LoadSceneRoots(operation.m_path);
    if (operation.m_mode == LoadMode::Replace)
    {
        // Goes through a copy, because Remove erases from the list itself.
        for (Scene* scene : std::vector<Scene*>(loaded.scenes))
            if (scene != loaded.surviving)
                Remove(*scene);
        Clock::State().levelStart = Clock::State().game;
    }
    Scene& scene = Create(operation.m_path);
    // Made active before its objects exist, so that parentless ones created while they come to
    // life land in this scene.
    if (operation.m_mode == LoadMode::Replace || !loaded.active)
        loaded.active = &scene;
    ObjectLife::InstantiateRoots(originals, scene);
    operation.m_scene = &scene;
}

void Scenes::Remove(Scene& scene)
{
    Loaded& loaded = TheLoaded();
    // Checked anew after each root, so roots added by callbacks during destruction go as well.
    while (!scene.m_roots.empty())
        ObjectLife::DestroyNow(*scene.m_roots.back());
    std::erase(loaded.scenes, &scene);
    // The first scene in the list takes over, but not the surviving one; if no other is left,
    // Active makes an empty scene when asked.
    if (loaded.active == &scene)
        loaded.active = nullptr;
    if (loaded.surviving == &scene)
        loaded.surviving = nullptr;
    // An object made by a last callback may have taken the scene's place as the active one.
    if (!loaded.active && !loaded.scenes.empty() && loaded.scenes.front() != loaded.surviving)
        loaded.active = loaded.scenes.front();
    delete &scene;
}

void Scenes::Clear()
{
    Loaded& loaded = TheLoaded();
    // Takes the front afresh each time, as Remove changes the list and callbacks may create scenes
    // meanwhile.
    while (!loaded.scenes.empty())
        Remove(*loaded.scenes.front());
    loaded.operations.clear();
}

} // namespace engine
