/*
 * Stores meshes as bytes and reads them back, and holds the data of a Mesh asset. One field list,
 * VisitFields, drives both Writer and Reader, so the two cannot drift apart in order. ReadMesh
 * checks the signature first, then each count against the bytes left, and last how the lists fit
 * together. Mesh swaps whole MeshData objects and does not change one in place, so a pointer given
 * out earlier keeps its contents.
 */
#include "engine/picture/Mesh.h"

#include "base/Errors.h"

#include <algorithm>
#include <cstring>

namespace engine
{

namespace
{

constexpr uint32_t Signature = 0x314d4d43; // "CMM1"

/// Goes through all fields of a mesh in the order of the file; the writer and the reader both do.
template <typename Mesh, typename Fields>
void VisitFields(Mesh& mesh, Fields&& fields)
{
    // Adding, removing or moving a field here changes the format for both sides at once; files
    // written before then no longer read properly.
    fields.Text(mesh.name);
    fields.List(mesh.positions);
    fields.List(mesh.normals);
    fields.List(mesh.colours);
    fields.List(mesh.occlusion);
    fields.List(mesh.surfaces);
    // All four channels are stored; an empty one is just a count of 0.
    for (auto& channel : mesh.texture)
        fields.List(channel);
    fields.List(mesh.boneWeights);
    fields.List(mesh.indices);
    fields.List(mesh.subMeshes);
    fields.Texts(mesh.boneNames);
    fields.List(mesh.bindPoses);
    fields.Value(mesh.bounds);
}

// Appends values as they lie in memory, in the machine's byte order and without padding between
// fields. A list is a 32-bit count and then its items: three indices take 4 + 12 = 16 bytes.
class Writer
{
public:
    template <typename T>
    void Value(const T& value)
    {
        // Only such types may be stored as raw bytes; anything that owns memory would leave a
        // meaningless pointer in the file.
        static_assert(std::is_trivially_copyable_v<T>);
        m_bytes.append(reinterpret_cast<const char*>(&value), sizeof(value));
    }
    template <typename T>
    void List(const std::vector<T>& list)
    {
        static_assert(std::is_trivially_copyable_v<T>);
        Value(static_cast<uint32_t>(list.size()));
        m_bytes.append(reinterpret_cast<const char*>(list.data()), list.size() * sizeof(T));
    }
    void Text(const std::string& text)
    {
        Value(static_cast<uint32_t>(text.size()));
        m_bytes += text;
    }
    void Texts(const std::vector<std::string>& texts)
    {
        Value(static_cast<uint32_t>(texts.size()));
        for (const std::string& text : texts)
            Text(text);
    }
    std::string Take() { return std::move(m_bytes); }

private:
    std::string m_bytes;
};

// Eats the bytes from the front: m_rest is what has not been read yet. Both Count and Take compare
// with it before they go on, and throw when it is too short.
class Reader
{
public:
    explicit Reader(std::span<const std::byte> bytes) : m_rest(bytes) {}

    template <typename T>
    void Value(T& value)
    {
        Take(&value, sizeof(value));
    }
    template <typename T>
    void List(std::vector<T>& list)
    {
        // Count has checked the number against the file by now, so a damaged one cannot ask for a
        // huge allocation.
        list.resize(Count(sizeof(T)));
        Take(list.data(), list.size() * sizeof(T));
    }
    void Text(std::string& text)
    {
        text.resize(Count(1));
        Take(text.data(), text.size());
    }
    void Texts(std::vector<std::string>& texts)
    {
        // Even an empty text takes the four bytes of its count, which limits how many can follow.
        texts.resize(Count(sizeof(uint32_t)));
        for (std::string& text : texts)
            Text(text);
    }
    bool AtEnd() const { return m_rest.empty(); }

private:
    size_t Count(size_t itemSize)
    {
        uint32_t count = 0;
        Value(count);
        // Dividing avoids the overflow that count times itemSize could bring. With 10 bytes left
        // and items of 4, at most 2 fit, so a count of 3 is refused.
        if (count > m_rest.size() / itemSize)
            throw base::FormatError("damaged mesh: a list is longer than the file");
        return count;
    }
    void Take(void* to, size_t size)
    {
        if (size > m_rest.size())
            throw base::FormatError("damaged mesh: it ends too early");
        // An empty list may have a null pointer for its data, which memcpy must not be given even
        // for no bytes.
        if (size > 0)
            std::memcpy(to, m_rest.data(), size);
        m_rest = m_rest.subspan(size);
    }

    std::span<const std::byte> m_rest;
};

// Checks what the reader cannot see field by field: lengths that must match, and numbers that
// point into other lists.
bool IsSound(const MeshData& mesh)
{
    const size_t vertices = mesh.positions.size();
    const auto fits = [vertices](const auto& list) { return list.empty() || list.size() == vertices; };
    const size_t bones = mesh.boneNames.size();
    return fits(mesh.normals) && fits(mesh.colours) && fits(mesh.occlusion) && fits(mesh.surfaces) &&
           fits(mesh.boneWeights) && std::ranges::all_of(mesh.texture, fits) && mesh.bindPoses.size() == bones &&
           std::ranges::all_of(mesh.indices, [&](uint32_t index) { return index < vertices; }) &&
           std::ranges::all_of(mesh.subMeshes,
                               [&](const MeshData::SubMesh& part) {
                                   // The start is tested first, so the subtraction cannot wrap
                                   // below 0. Of 12 indices, a part from 6 may take 6; 9 would be
                                   // too many.
                                   return part.indexCount % 3 == 0 && part.firstIndex <= mesh.indices.size() &&
                                          part.indexCount <= mesh.indices.size() - part.firstIndex;
                               }) &&
           std::ranges::all_of(mesh.boneWeights, [&](const MeshData::BoneWeight& weight) {
               // Slots of weight 0 move nothing, so their bone numbers may be anything.
               for (size_t i = 0; i < weight.bones.size(); ++i)
                   if (weight.weights[i] > 0 && weight.bones[i] >= bones)
                       return false;
               return true;
           });
}

} // namespace

std::string WriteMesh(const MeshData& mesh)
{
    Writer writer;
    writer.Value(Signature);
    VisitFields(mesh, writer);
    return writer.Take();
}

MeshData ReadMesh(std::span<const std::byte> bytes)
{
    Reader reader(bytes);
    uint32_t signature = 0;
    reader.Value(signature);
    if (signature != Signature)
        throw base::FormatError("this is no mesh");
    MeshData mesh;
    VisitFields(mesh, reader);
    // Bytes left over count as damage too, since the fields should use up the file exactly.
    if (!reader.AtEnd() || !IsSound(mesh))
        throw base::FormatError("damaged mesh: its lists do not fit each other");
    return mesh;
}

std::shared_ptr<const MeshData> Mesh::Data() const
{
    // Comes before the copy, so that the caller gets m_data as Need leaves it.
    Need();
    return m_data;
}

void Mesh::SetData(MeshData data)
{
    KeepBulk();
    // A new object, not a change to the old one, which others may still hold. Only this path
    // raises the version; ReadBulk and DropBulk leave it.
    m_data = std::make_shared<MeshData>(std::move(data));
    ++m_version;
}

void Mesh::ReadBulk(std::span<const std::byte> file)
{
    // When ReadMesh throws, the assignment does not happen and the former data stays.
    m_data = std::make_shared<MeshData>(ReadMesh(file));
}

void Mesh::DropBulk()
{
    // Empty data in place of a null pointer, so that Data can be used without a test.
    m_data = std::make_shared<MeshData>();
}

} // namespace engine
