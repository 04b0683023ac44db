/*
 * Stores pictures as a small header and zstd-packed row differences, and sprites as lines of text
 * in index files. WritePicture and ReadPicture mirror each other: differences then packing,
 * unpacking then sums. AtlasIndex gathers all index files of a folder into one list, with a map
 * from lower-case names to places in it. The same checks guard both writing and reading of
 * sprites, so the two sides agree on what is valid.
 */
#include "engine/data/atlas_file.h"

#include <zstd.h>

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/data/paths.h"
#include "engine/data/words.h"

namespace engine {
namespace {

constexpr char kMagic[4] = {'Q', 'P', 'I', 'C'};
// Bounds what a header can make ReadPicture allocate: 4 * 8192 * 8192 bytes, which is 256 MiB.
constexpr int kLargestSide = 8192;
constexpr int kEffort = 5;  // of zstd: more makes pages hardly smaller, and the build slower

// Written to the file byte for byte as it lies in memory, 12 bytes in all; a change to it makes
// existing files unreadable.
struct Header {
  char magic[4];
  int32_t width, height;
};

bool IsSound(const Header& header) {
  return std::memcmp(header.magic, kMagic, sizeof kMagic) == 0 && header.width > 0 && header.height > 0 &&
         header.width <= kLargestSide && header.height <= kLargestSide;
}

// Light comes from above: the difference to the row above is nearly always the same small number, which packs well.
void ToDifferences(const Picture& picture, std::vector<uint8_t>& rows) {
  // One row in bytes, so that i - stride is the same channel of the pixel above. The first row has
  // none above and stays as it is.
  size_t stride = 4 * static_cast<size_t>(picture.width);
  rows = picture.rgba;
  // Subtracts from the untouched picture, not from rows, whose upper row already holds
  // differences. Bytes wrap: 3 under 5 is stored as 254, and 254 + 5 gives 3 again on reading.
  for (size_t i = stride; i < rows.size(); i++) rows[i] = static_cast<uint8_t>(rows[i] - picture.rgba[i - stride]);
}

void FromDifferences(Picture& picture) {
  size_t stride = 4 * static_cast<size_t>(picture.width);
  // Must go from top to bottom, since each row needs the finished one above it.
  for (int y = 1; y < picture.height; y++) {
    uint8_t* row = picture.rgba.data() + stride * static_cast<size_t>(y);
    const uint8_t* above = row - stride;
    for (size_t i = 0; i < stride; i++) row[i] = static_cast<uint8_t>(row[i] + above[i]);
  }
}

// Opposite borders may meet but not overlap: at a width of 32, left 12 and right 12 leave 8 for
// the middle, while 20 and 20 are refused.
bool IsSound(const AtlasSprite& s) {
  return !s.name.empty() && !s.page.empty() && s.x >= 0 && s.y >= 0 && s.width > 0 && s.height > 0 && s.size.x > 0 &&
         s.size.y > 0 && s.border.x >= 0 && s.border.y >= 0 && s.border.z >= 0 && s.border.w >= 0 &&
         s.border.x + s.border.z <= s.size.x && s.border.y + s.border.w <= s.size.y;
}

}  // namespace

bool WritePicture(const std::string& path, const Picture& picture, std::string* error) {
  std::vector<uint8_t> rows;
  ToDifferences(picture, rows);
  Header header{{}, picture.width, picture.height};
  std::memcpy(header.magic, kMagic, sizeof kMagic);
  // Room for the worst case that zstd can produce; it is cut to the true size below.
  std::string bytes(sizeof header + ZSTD_compressBound(rows.size()), '\0');
  std::memcpy(bytes.data(), &header, sizeof header);
  size_t packed =
      ZSTD_compress(bytes.data() + sizeof header, bytes.size() - sizeof header, rows.data(), rows.size(), kEffort);
  // When packing fails the bytes become empty, and the condition below then skips the writing and
  // reports the error.
  bytes.resize(ZSTD_isError(packed) ? 0 : sizeof header + packed);
  if (!bytes.empty() && paths::WriteFile(path, bytes)) return true;
  *error = path + ": cannot be written";
  return false;
}

std::optional<glm::ivec2> PictureSize(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  Header header{};
  file.read(reinterpret_cast<char*>(&header), sizeof header);
  // A file shorter than the header fails the read. Pixels are not checked, so a size does not
  // prove that ReadPicture will succeed.
  if (!file || !IsSound(header)) return std::nullopt;
  return glm::ivec2(header.width, header.height);
}

std::optional<Picture> ReadPicture(const std::string& path, std::string* error) {
  std::string bytes;
  if (!paths::ReadFile(path, &bytes)) {
    *error = path + ": cannot be read";
    return std::nullopt;
  }
  Header header{};
  // With too few bytes the header stays zero, fails the check and gets the same error as a foreign
  // file.
  if (bytes.size() > sizeof header) std::memcpy(&header, bytes.data(), sizeof header);
  if (!IsSound(header)) {
    *error = path + ": is no picture of this version";
    return std::nullopt;
  }
  Picture picture{header.width, header.height, {}};
  picture.rgba.resize(4 * static_cast<size_t>(header.width) * static_cast<size_t>(header.height));
  size_t size = ZSTD_decompress(picture.rgba.data(), picture.rgba.size(), bytes.data() + sizeof header,
                                bytes.size() - sizeof header);
  // Catches failures too: zstd returns its errors as huge sizes, which no picture reaches. Data
  // that unpacks to fewer bytes than the header promises also ends here.
  if (size != picture.rgba.size()) {
    *error = path + ": the picture is damaged";
    return std::nullopt;
  }
  FromDifferences(picture);
  return picture;
}

bool AtlasIndex::Read(const std::string& folder, std::string* error) {
  std::vector<std::string> files;
  std::error_code missing;
  for (auto& entry : std::filesystem::directory_iterator(folder, missing)) {
    if (entry.path().extension() == ".index") files.push_back(entry.path().string());
  }
  if (missing || files.empty()) {
    *error = folder + ": holds no sprites";
    return false;
  }
  // A folder is listed in no fixed order; sorting makes the order of sprites, and which of two
  // equal names is reported, the same everywhere.
  std::sort(files.begin(), files.end());
  for (const std::string& file : files) {
    std::string text;
    paths::ReadFile(file, &text);
    std::istringstream lines(text);
    std::string line;
    for (int number = 1; std::getline(lines, line); number++) {
      AtlasSprite s;
      std::istringstream in(line);
      in >> s.name >> s.page >> s.x >> s.y >> s.width >> s.height >> s.size.x >> s.size.y >> s.border.x >> s.border.y >>
          s.border.z >> s.border.w;
      // A blank line fails as well, since not even a name can be read from it.
      bool sound = !in.fail() && IsSound(s);
      // The place stored is the index that push_back fills below, so nothing may come between
      // them. An index, unlike a pointer, stays right when the vector grows. After an error the
      // sprites read so far remain.
      if (!sound || !places_.emplace(LowerCase(s.name), sprites_.size()).second) {
        *error = file + ":" + std::to_string(number) + ": " + (sound ? s.name + " is there twice" : "is no sprite");
        return false;
      }
      sprites_.push_back(std::move(s));
    }
  }
  return true;
}

const AtlasSprite* AtlasIndex::Find(std::string_view name) const {
  auto found = places_.find(LowerCase(name));
  // The pointer goes into sprites_, so it holds only until another Read adds to it.
  return found == places_.end() ? nullptr : &sprites_[found->second];
}

bool WriteAtlasIndex(const std::string& path, const std::vector<AtlasSprite>& sprites, std::string* error) {
  // The text is complete before anything is written, so one bad sprite leaves an existing file
  // untouched.
  std::ostringstream out;
  for (const AtlasSprite& s : sprites) {
    if (!IsSound(s)) {
      *error = path + ": " + s.name + " has no size, or borders without a middle";
      return false;
    }
    // The order of the columns must match the one in AtlasIndex::Read, which knows fields only by
    // their position.
    out << s.name << '\t' << s.page << '\t' << s.x << '\t' << s.y << '\t' << s.width << '\t' << s.height << '\t'
        << s.size.x << '\t' << s.size.y << '\t' << s.border.x << '\t' << s.border.y << '\t' << s.border.z << '\t'
        << s.border.w << '\n';
  }
  if (paths::WriteFile(path, out.str())) return true;
  *error = path + ": cannot be written";
  return false;
}

}  // namespace engine
