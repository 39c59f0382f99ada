/*
 * Reads, writes and deletes whole files with POSIX calls, and locks a folder for one running
 * program. Both kinds of writing go through Write, which fills a temporary file beside the target,
 * forces it to the disk and only then renames it over the target. That order is what makes a write
 * atomic. Errors travel in errno until Failed turns them into text.
 */
#include "File.h"

#include "Path.h"
#include "Unicode.h"

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine
{
namespace
{
/// Closed at the end of its scope.
struct Descriptor
{
    // Negative when opening failed. Don't copy a Descriptor: both copies would close the same
    // number.
    int number;

    ~Descriptor()
    {
        if (number >= 0)
            close(number);
    }
};

template <class Bytes>
std::optional<Bytes> Read(const std::string& path)
{
    const Descriptor file{open(path.c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK)}; // non-blocking: opening a pipe would wait for its writer
    struct stat facts;
    // Opening a folder for reading succeeds, too, so the type has to be checked. Pipes and devices
    // are refused here as well.
    if (file.number < 0 || fstat(file.number, &facts) != 0 || !S_ISREG(facts.st_mode))
        return std::nullopt;
    Bytes bytes(std::size_t(facts.st_size), {});
    std::size_t done = 0;
    while (done < bytes.size())
    {
        const ssize_t count = read(file.number, bytes.data() + done, bytes.size() - done);
        if (count < 0 && errno != EINTR)
            return std::nullopt;
        // The file has become shorter since its size was taken; the resize below cuts off the
        // unread rest.
        if (count == 0)
            break;
        // An interrupted call returns -1, which counts as 0 bytes here, so the loop simply tries
        // again.
        done += std::max<ssize_t>(count, 0);
    }
    bytes.resize(done);
    return bytes;
}

bool WriteAll(int file, std::span<const std::byte> bytes)
{
    while (!bytes.empty())
    {
        const ssize_t count = write(file, bytes.data(), bytes.size());
        if (count < 0 && errno != EINTR)
            return false;
        bytes = bytes.subspan(std::max<ssize_t>(count, 0));
    }
    // The content must be on the disk before the rename, or a power failure could leave the new
    // name with incomplete data.
    return fsync(file) == 0;
}

// Reads errno, so call it before anything else can change that. Always returns false, so that
// callers can return its result directly.
bool Failed(const std::string& path, std::string* error)
{
    if (error)
        *error = path + ": " + std::strerror(errno);
    return false;
}

/// Keeps the current file as `previous`, too, without ever removing it from `path`.
void KeepAs(const std::string& previous, const std::string& path)
{
    // A link can't replace an existing name, but a rename can. Linking to a second name first
    // means that `previous` is never absent in between. If there is no file at `path` yet, the
    // link fails and `previous` stays as it is.
    const std::string second = previous + ".new";
    unlink(second.c_str());
    if (link(path.c_str(), second.c_str()) == 0)
        rename(second.c_str(), previous.c_str());
}

bool Write(const std::string& path, std::span<const std::byte> bytes, const std::string* previous, std::string* error)
{
    const std::string temporary = path + ".new"; // always the same, so that a crash leaves one at most
    unlink(temporary.c_str());
    const Descriptor file{open(temporary.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0644)};
    if (file.number < 0)
        return Failed(path, error);
    const bool isWhole = WriteAll(file.number, bytes);
    // Comes after the new content is complete and before the rename, while `path` still names the
    // old content.
    if (isWhole && previous)
        KeepAs(*previous, path);
    if (!isWhole || rename(temporary.c_str(), path.c_str()) != 0)
    {
        // Before unlink, which may overwrite errno.
        Failed(path, error);
        unlink(temporary.c_str());
        return false;
    }
    const std::string parent = ParentFolder(path);
    const Descriptor folder{open(parent.empty() ? "." : parent.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)};
    fsync(folder.number); // else a power failure may undo the rename
    return true;
}
}

bool FileExists(const std::string& path)
{
    std::error_code ignored;
    return std::filesystem::is_regular_file(path, ignored);
}

bool FolderExists(const std::string& path)
{
    std::error_code ignored;
    return std::filesystem::is_directory(path, ignored);
}

std::int64_t FileSize(const std::string& path)
{
    std::error_code error;
    // The file can vanish between the two calls; file_size then sets the error, and the result is
    // 0.
    const std::uintmax_t size = FileExists(path) ? std::filesystem::file_size(path, error) : 0;
    return error ? 0 : std::int64_t(size);
}

std::optional<std::vector<std::byte>> ReadBytes(const std::string& path) { return Read<std::vector<std::byte>>(path); }

std::optional<std::string> ReadText(const std::string& path)
{
    std::optional<std::string> text = Read<std::string>(path);
    // The difference between the two sizes is the length of the byte order mark, or 0 without one.
    if (text)
        text->erase(0, text->size() - WithoutMark(*text).size());
    return text;
}

bool CreateFolder(const std::string& path, std::string* error)
{
    std::error_code code;
    std::filesystem::create_directories(path, code);
    if (error && code)
        *error = path + ": " + code.message();
    return !code;
}

bool WriteFile(const std::string& path, std::span<const std::byte> bytes, std::string* error) { return Write(path, bytes, nullptr, error); }

bool WriteFile(const std::string& path, std::string_view text, std::string* error)
{
    return WriteFile(path, std::as_bytes(std::span(text)), error);
}

bool ReplaceFile(const std::string& path, std::string_view text, const std::string& previous, std::string* error)
{
    return Write(path, std::as_bytes(std::span(text)), &previous, error);
}

bool ClaimFolder(const std::string& path)
{
    // O_CLOEXEC keeps a program started from this one from inheriting the descriptor, and the lock
    // with it.
    const int file = open((path + "/in-use").c_str(), O_RDWR | O_CREAT | O_CLOEXEC | O_NONBLOCK, 0644); // stays open, to keep the lock
    for (int tries = 0; flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; ++tries)
    {
        // Gives up at the eleventh failed attempt, after ten waits of 100 ms, so about one second.
        if (tries == 10)
        {
            close(file);
            return false;
        }
        usleep(100'000); // the other program may be about to end
    }
    return true;
}

bool DeleteFile(const std::string& path, std::string* error) { return unlink(path.c_str()) == 0 || errno == ENOENT || Failed(path, error); }
}
