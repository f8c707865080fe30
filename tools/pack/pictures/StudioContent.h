#pragma once

#include "pack/Source.h"
#include "pack/SourceBundle.h"

#include <map>
#include <memory>
#include <set>

namespace engine
{
class SceneObject;
}

namespace pack
{

using SourceBundles = std::map<std::string, std::shared_ptr<SourceBundle>>;

/// A ".picture.json" with every "from" resolved.
struct PictureRecipe
{
    Source source;
    engine::DataNode data;
};

/// The content as pictures know it: of every template only what can be seen, and each picture as one more template.
class StudioContent
{
public:
    /// The bundles must stay as they are meanwhile.
    StudioContent(const SourceBundles& bundles, const std::vector<PictureRecipe>& pictures);
    ~StudioContent();

    /// A text that changes when the picture does, anything that it shows, or a shader.
    std::string Fingerprint(const Source& picture);
    /// Faults go to the log.
    const engine::SceneObject* Load(const Source& picture);

private:
    class Bundle;
    using Address = std::pair<std::string, size_t>; // bundle and entry
    struct Summary
    {
        std::string hash;
        std::set<Address> references;
    };

    const Summary& SummaryOf(const Address& asset);
    void CollectReferences(const engine::DataNode& data, const std::string& bundle, std::set<Address>& found) const;
    void Collect(std::string_view bundle, std::string_view path, std::set<Address>& found) const;

    std::map<std::string, std::shared_ptr<Bundle>, std::less<>> m_bundles;
    std::set<Address> m_shaders; // the renderer asks for them by name, and they include each other
    std::map<Address, Summary> m_summaries;
};

} // namespace pack
