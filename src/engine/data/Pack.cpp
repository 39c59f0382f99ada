/*
 * Packs many files into one and reads them back through a memory mapping. PackWriter collects
 * copies of the contents and writes an index followed by the aligned bytes. PackReader::Open maps
 * such a file, and ReadIndex turns its index into `files` and `places`, which belong together by
 * position. Read finds a name by binary search and returns its bytes without copying them; the
 * result shares ownership of the mapping and may outlive the reader.
 */
#include "Pack.h"

#include "File.h"

#include <algorithm>
#include <atomic>
#include <cstring>
#include <fcntl.h>
#include <optional>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine
{
namespace
{
constexpr std::uint64_t mark = 0x314b434150474e45; // "ENGPACK1"
constexpr std::size_t alignment = 16;

// Rounds up to the next multiple of 16: 45 gives 48, and 48 stays 48.
std::size_t Aligned(std::size_t place) { return (place + alignment - 1) / alignment * alignment; }

// Stores the bytes in the machine's own order, as Take expects. A pack from a machine with the
// opposite order fails at the mark.
void Append(std::vector<std::byte>& to, std::uint64_t value)
{
    const auto* bytes = reinterpret_cast<const std::byte*>(&value);
    to.insert(to.end(), bytes, bytes + sizeof value);
}

std::optional<std::uint64_t> Take(std::span<const std::byte>& from)
{
    std::uint64_t value;
    if (from.size() < sizeof value)
        return std::nullopt;
    // Names of any length stand between the numbers, so these may be unaligned and have to be
    // copied out.
    std::memcpy(&value, from.data(), sizeof value);
    from = from.subspan(sizeof value);
    return value;
}

/// Frees the memory of mapped bytes that are no longer needed. Reading them again gets them from the disk or the system's cache.
void Forget(std::span<const std::byte> bytes)
{
    // madvise needs an address at the start of a page, so this rounds down: with pages of 4096
    // bytes, 10000 becomes 8192. Bytes of neighbours on that page are simply loaded again when
    // needed.
    const std::uintptr_t page = std::uintptr_t(sysconf(_SC_PAGESIZE)), first = std::uintptr_t(bytes.data()) / page * page;
    madvise(reinterpret_cast<void*>(first), std::uintptr_t(bytes.data()) + bytes.size() - first, MADV_DONTNEED);
}

/// Reading a small file also loads its neighbours, so the whole pack is freed after every `many` small files.
void ForgetRead(std::span<const std::byte> bytes, std::span<const std::byte> pack)
{
    constexpr std::size_t small = 32 * 1024;
    constexpr int many = 32;
    // One count for all packs and threads, therefore atomic.
    static std::atomic<int> smallOnes = 0;
    if (bytes.size() > small)
        Forget(bytes);
    else if (++smallOnes % many == 0)
        Forget(pack);
}
}

void PackWriter::Add(const std::string& file, std::span<const std::byte> bytes) { files[file] = {bytes.begin(), bytes.end()}; }

bool PackWriter::Write(const std::string& path, std::string* error) const
{
    // Finds the end of the index before anything is written, since the offsets come first. A
    // single file "a.txt" gives 16 + 24 + 5 = 45, so its bytes start at 48.
    std::size_t place = 2 * sizeof(std::uint64_t);
    for (const auto& [name, bytes] : files)
        place += 3 * sizeof(std::uint64_t) + name.size();
    std::vector<std::byte> pack;
    Append(pack, mark);
    Append(pack, files.size());
    for (const auto& [name, bytes] : files)
    {
        // Foretells where the loop below will put the bytes, so both must align alike and go in
        // the same order. The map ensures that order, and also the sorted names that ReadIndex
        // demands.
        place = Aligned(place);
        Append(pack, place);
        Append(pack, bytes.size());
        Append(pack, name.size());
        pack.insert(pack.end(), reinterpret_cast<const std::byte*>(name.data()),
                    reinterpret_cast<const std::byte*>(name.data() + name.size()));
        place += bytes.size();
    }
    for (const auto& [name, bytes] : files)
    {
        pack.resize(Aligned(pack.size()));
        pack.insert(pack.end(), bytes.begin(), bytes.end());
    }
    return WriteFile(path, pack, error);
}

std::shared_ptr<const PackReader> PackReader::Open(const std::string& path)
{
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    struct stat facts;
    if (file < 0)
        return nullptr;
    // An empty file is turned away here because mmap refuses a length of zero.
    void* memory = fstat(file, &facts) == 0 && facts.st_size > 0
                       ? mmap(nullptr, std::size_t(facts.st_size), PROT_READ, MAP_PRIVATE, file, 0)
                       : MAP_FAILED;
    // The mapping stays valid after its file is closed.
    close(file);
    if (memory == MAP_FAILED)
        return nullptr;
    const std::size_t size = std::size_t(facts.st_size);
    const auto reader = std::make_shared<PackReader>();
    // Unmaps when the last owner goes, which may be a result of Read rather than the reader. If
    // the index is refused, that happens on return.
    reader->pack.owner = std::shared_ptr<const void>(memory, [=](const void*) { munmap(memory, size); });
    reader->pack.bytes = {static_cast<const std::byte*>(memory), size};
    return reader->ReadIndex() ? reader : nullptr;
}

bool PackReader::ReadIndex()
{
    std::span<const std::byte> rest = pack.bytes;
    if (Take(rest) != mark)
        return false;
    // A missing count becomes 1, so that the loop runs once and fails at the missing fields.
    for (std::uint64_t left = Take(rest).value_or(1); left > 0; --left)
    {
        const auto place = Take(rest), size = Take(rest), nameLength = Take(rest);
        // Testing the last field is enough: Take leaves a text that is too short as it is, so
        // after one failure the next ones fail too. Subtracting `*place`, once it is known to fit,
        // avoids the overflow that adding the two could cause.
        if (!nameLength || *nameLength > rest.size() || *place > pack.bytes.size() || *size > pack.bytes.size() - *place)
            return false;
        files.emplace_back(reinterpret_cast<const char*>(rest.data()), *nameLength);
        places.push_back(pack.bytes.subspan(*place, *size));
        rest = rest.subspan(*nameLength);
    }
    // The binary search in Read relies on this order.
    return std::is_sorted(files.begin(), files.end());
}

ContentBytes PackReader::Read(std::string_view file) const
{
    const auto found = std::lower_bound(files.begin(), files.end(), file);
    if (found == files.end() || *found != file)
        return {};
    const std::span<const std::byte> bytes = places[found - files.begin()];
    // This owner deletes nothing: when its last copy goes, it gives the pages back to the system.
    // The captured `pack` keeps the mapping alive until then.
    return {bytes, std::shared_ptr<const void>(bytes.data(), [bytes, pack = pack](const void*) { ForgetRead(bytes, pack.bytes); })};
}
}
