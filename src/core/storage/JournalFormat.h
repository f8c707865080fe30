#pragma once

#include "core/storage/ByteBuffer.h"
#include "core/storage/HmacSha1.h"
#include "core/storage/Value.h"

#include <cstdint>
#include <span>
#include <string_view>

namespace Brenzo::Core::Storage
{

class HashedBufferedStream;

// The journal is a header and, with nothing between them, one record for each change:
//
//   header   K V version(2)
//   record   & count item… @ random(8) # hash(20) \n
//   item     $ length text   or   % length kind value
//
// Numbers are little-endian; count and length are compressed. The first item is the command's name, the second the key
// it applies to. The hash covers the record up to its random bytes, and its place in the file, which is not stored: a
// record that was changed, moved or left out ends the reading.
//
// Records that are written together also count together: the first one's marker is an unfinished one until all of them
// are in the file, and a journal that was left with such a marker ends there.
enum Marker : uint8_t
{
    RecordMarker = '&',
    UnfinishedMarker = 0xD9, // no bit as in a record's, so that damage hardly makes one of the other
    TextMarker = '$',
    ValueMarker = '%',
    RandomMarker = '@',
    HashMarker = '#',
    EndMarker = '\n',
};

/// Seven bits a byte, the lowest first; all bytes but the last have their top bit set. Tells how many it wrote.
int WriteCompressedInt32(ByteBuffer& bytes, int32_t value);
/// A number that does not end within five bytes, or in the file, reads as 0.
int32_t ReadCompressedInt32(HashedBufferedStream& stream);

void WriteText(ByteBuffer& bytes, std::string_view text);
void WriteValue(ByteBuffer& bytes, const Value& value);

/// The value from what follows a value item's length. An unknown kind, or too few bytes, gives an empty value.
Value DecodeValue(std::span<const uint8_t> bytes);

HmacSha1::Hash SignRecord(const HmacSha1& hmac, std::span<const uint8_t> recordToRandomBytes, int32_t number);

} // namespace Brenzo::Core::Storage
