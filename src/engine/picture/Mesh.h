#pragma once

#include "engine/assets/BulkAsset.h"
#include "engine/picture/MeshData.h"

#include <cstdint>
#include <string>

namespace engine
{

/// A model's geometry, shared by all that show it or collide with it. The game may read and replace it.
class Mesh final : public BulkAsset
{
    ENGINE_TYPE_PLAIN(Mesh, BulkAsset)

public:
    /// Never none; holders keep what they took when it is replaced.
    std::shared_ptr<const MeshData> Data() const;
    void SetData(MeshData data);
    /// Rises whenever the game replaced the data: for those that keep something made from it.
    uint32_t Version() const { return m_version; }

protected:
    void ReadBulk(std::span<const std::byte> file) override;
    void DropBulk() override;

private:
    std::shared_ptr<const MeshData> m_data = std::make_shared<MeshData>();
    uint32_t m_version = 0;
};

/// A mesh as bundles hold it.
std::string WriteMesh(const MeshData& mesh);
/// Damaged data is a FormatError; what comes out is sound: no index leads out of its list.
MeshData ReadMesh(std::span<const std::byte> bytes);

} // namespace engine
