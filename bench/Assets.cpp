// What it takes to open a bundle and to read what is in it. The names say what one iteration is.
#include "engine/assets/Assets.h"
#include "BenchmarkTargets.h"
#include "engine/Engine.h"
#include "engine/assets/Folders.h"
#include "engine/assets/ZipBundle.h"
#include "engine/data/Binary.h"
#include "engine/data/Json.h"

using namespace engine;

namespace
{

/// A template of some size, as levels hold them: an object with children and colliders.
DataNode Thing(int number)
{
    DataNode child;
    child.Set("name", "Part");
    child.Set("position", DataNode::List{1, 2.5, 3});
    child.Set("components", DataNode::List{ParseJson(R"({"type": "BoxCollider", "m_size": [1, 2, 3]})", "")});
    DataNode thing;
    thing.Set("name", "Thing" + std::to_string(number));
    thing.Set("children", DataNode::List(10, child));
    return thing;
}

const std::filesystem::path& BundleOfThousand()
{
    static const std::filesystem::path path = [] {
        BundleWriter writer("things", {});
        for (int i = 0; i < 1000; ++i)
            writer.Add("Things/Of/Many/Kinds/Thing" + std::to_string(i) + ".template", Thing(i));
        const std::filesystem::path file = std::filesystem::temp_directory_path() / "bench-things";
        WriteWholeFile(file, writer.Finish());
        return file;
    }();
    return path;
}

void OpenBundleOf1000Assets(benchmark::State& state)
{
    const Engine engine{EngineSettings{}};
    BundleOfThousand();
    for (auto _ : state)
        AssetBundle::LoadFromFile(BundleOfThousand())->Unload(true);
}

void LoadOneTemplateOf11Objects(benchmark::State& state)
{
    const Engine engine{EngineSettings{}};
    AssetBundle* bundle = AssetBundle::LoadFromFile(BundleOfThousand());
    int i = 0;
    for (auto _ : state)
    {
        if (i == 1000)
        {
            state.PauseTiming();
            bundle->Unload(true);
            Graveyard::Sweep();
            bundle = AssetBundle::LoadFromFile(BundleOfThousand());
            i = 0;
            state.ResumeTiming();
        }
        bundle->Load<SceneObject>("Things/Of/Many/Kinds/Thing" + std::to_string(i++));
    }
}

void ReadPackedData(benchmark::State& state)
{
    DataNode all;
    for (int i = 0; i < 1000; ++i)
        all.Append(Thing(i));
    const std::vector<std::byte> packed = ToBinary(all);
    for (auto _ : state)
        benchmark::DoNotOptimize(ParseBinary(packed));
    state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(packed.size()));
}

} // namespace

BENCHMARK(OpenBundleOf1000Assets)->Unit(benchmark::kMicrosecond);
BENCHMARK(LoadOneTemplateOf11Objects)->Unit(benchmark::kMicrosecond);
BENCHMARK(ReadPackedData)->Unit(benchmark::kMicrosecond);

int main(int count, char** arguments)
{
    return RunBenchmarks(count, arguments, {{"OpenBundleOf1000Assets", "opening a bundle of 1,000 assets", 20e6}});
}
