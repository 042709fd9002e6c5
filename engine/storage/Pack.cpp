/*
 * Installs archives and updates folders from a manifest, so that a folder gets all its new files
 * or keeps the old ones. The slow work runs on the threads of Workers, and its result comes back
 * to the main thread. Both ways collect their files in a Staging, whose commit() moves them; its
 * destructor undoes a move that failed, and Pack::recover() one that was interrupted when the
 * program ended. Pack::verify() also uses a thread, while Pack::isSigned() does its check within
 * the call.
 */
#include "engine/storage/Pack.h"

#include "engine/core/Log.h"
#include "engine/core/TextCodes.h"
#include "engine/net/Download.h"
#include "engine/net/Http.h"
#include "engine/scene/Timing.h"
#include "engine/storage/Files.h"
#include "engine/storage/PropertyList.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <sys/stat.h>
#include <unistd.h>
#include <zip.h>
#include <algorithm>
#include <set>

#include <atomic>
#include <filesystem>
#include <thread>

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr zip_int64_t kMostEntries = 100'000;

using Names = std::set<std::string>;
using Result = Pack::Result;

// Makes a deleter from a C function. A unique_ptr calls it only for a pointer that isn't null, so
// the result of a failed call can be owned without a check.
template <auto Free>
struct FreeWith {
    void operator()(auto* owned) const { Free(owned); }
};
template <class T, auto Free>
using Owned = std::unique_ptr<T, FreeWith<Free>>;

/// Runs work on threads, and reports the result on the main thread. When the game ends, the work stops.
class Workers {
public:
    static Workers& shared()
    {
        static Workers workers;
        return workers;
    }

    /// Initialises the library first, so that it is destroyed after the threads that use it.
    Workers()
    {
        OPENSSL_init_crypto(OPENSSL_INIT_ADD_ALL_DIGESTS, nullptr);
        atEnd([] { shared().abandon(); });
    }
    ~Workers() { abandon(); }

    /// Stops all work, without reports.
    void abandon()
    {
        // Set before joining, so that long copies and checksums end early and finished work is no
        // longer reported. It is reset afterwards, so that new work can run.
        stopping_ = true;
        for (Job& job : jobs_) job.thread.join();
        stopping_ = false;
        jobs_.clear();
    }

    bool isStopping() const { return stopping_; }
    int pending() const { return int(jobs_.size()); }

    void run(std::function<bool()> work, Callback<void(bool)> done)
    {
        // Numbers aren't used again, even after abandon(), so a late report can't be taken for
        // that of a newer job.
        const int id = ++lastId_;
        // The thread itself doesn't touch jobs_. The list needs no lock as long as run(), finish()
        // and abandon() are called on the main thread.
        std::thread thread([this, id, work = std::move(work)] {
            const bool succeeded = work();
            if (!stopping_) post([this, id, succeeded] { finish(id, succeeded); });
        });
        jobs_.push_back({id, std::move(thread), std::move(done)});
    }

private:
    struct Job {
        int id;
        std::thread thread;
        Callback<void(bool)> done;
    };

    void finish(int id, bool succeeded)
    {
        const auto place = std::ranges::find(jobs_, id, &Job::id);
        if (place == jobs_.end()) return;  // it has been abandoned
        // The job leaves the list before its callback runs, because that may start new work, which
        // changes the list, or ask for pending(). Joining takes hardly any time, since posting the
        // report is the last thing that the thread does.
        Job job = std::move(*place);
        jobs_.erase(place);
        job.thread.join();
        job.done(succeeded);
    }

    std::vector<Job> jobs_;
    int lastId_ = 0;
    std::atomic<bool> stopping_ = false;
};

// Accepts relative names without "..", backslashes or zeros, so that a name joined to a folder
// stays below it. "a/b.png" and "a..b" are accepted, but "/a" and "a/../b" aren't. Zeros must be
// excluded also because they separate the names in the journal.
bool isSafeName(std::string_view name)
{
    if (name.empty() || name.starts_with('/') || name.find_first_of(std::string_view("\\\0", 2)) != std::string_view::npos) return false;
    const auto steps = split(name, "/");
    return std::ranges::find(steps, "..") == steps.end();
}

/// New files are collected here, on the same disk as the folder, until all of them have been checked. While they are moved, a
/// journal lists those that the folder didn't have before, and there are copies of the others, so that the move can always be undone.
class Staging {
public:
    // Pack::recover() finds the remains of interrupted work by this prefix.
    static constexpr std::string_view kPrefix = ".installing-";

    // The folder's name is derived from the source, so another attempt with the same source finds
    // what an interrupted one left and undoes it first.
    Staging(const std::string& folder, std::string_view source)
        : folder_(fs::path(Files::writablePath()) / folder / ""), root_(folder_ / (std::string(kPrefix) + sha256(source).substr(0, 12)))
    {
        // This has to be asked before makeFolder(), which creates the folder along with the
        // staging folder in it.
        folderIsNew_ = !fs::exists(folder_, error_);
        isReady_ = discard(root_) && Files::makeFolder(root_.string());
    }

    // Undoes the move if the journal still exists, then deletes the staging folder. After a
    // complete commit() the journal is gone, so only leftovers are deleted. If the staging wasn't
    // ready, nothing is touched, and a journal that couldn't be processed stays for a later
    // attempt.
    ~Staging()
    {
        if (!isReady_) return;
        discard(root_);
        if (folderIsNew_) fs::remove(folder_, error_);  // only if it is still empty
    }

    bool isReady() const { return isReady_; }
    fs::path installed(const std::string& name) const { return folder_ / name; }
    fs::path fresh(const std::string& name) const { return root_ / "new" / name; }

    /// Replaces the old files. After a failure, the destructor undoes this.
    bool commit(const Names& names)
    {
        std::string added;
        for (const std::string& name : names) {
            if (!fs::is_regular_file(installed(name), error_)) {
                added += name + '\0';
            } else if (!keepOld(name)) {
                return false;
            }
        }
        // From here on discard() undoes the move, so the copies of the old files have to be
        // complete and the journal written before the first file is moved.
        if (!Files::write(journal(root_), added)) return false;
        // Removing the journal is what completes the installation: from then on discard() no
        // longer restores the old files.
        return std::ranges::all_of(names, [this](const std::string& name) { return move(name); }) && Files::remove(journal(root_));
    }

    /// Removes a staging folder, and undoes its move if that wasn't finished. If this is interrupted, it can be repeated.
    static bool discard(const fs::path& root)
    {
        // The order matters: the journal may go only when everything has been undone, and the old
        // files only after the journal. If the undoing fails, both stay, and it can be tried
        // again.
        if (Files::exists(journal(root)) && !(undo(root) && Files::remove(journal(root)))) return false;
        return Files::removeFolder(root.string());
    }

private:
    static std::string journal(const fs::path& root) { return root / "journal"; }

    // Deletes the added files, then moves the old ones back. It works from any point of the move,
    // because files that weren't moved yet, or were already put back, are passed over.
    static bool undo(const fs::path& root)
    {
        const fs::path folder = root.parent_path();
        const fs::path kept = root / "old";
        std::error_code error;
        for (const std::string& name : split(Files::readText(journal(root)), std::string_view("\0", 1))) {
            if (isSafeName(name) && fs::is_regular_file(folder / name, error) && !fs::remove(folder / name, error)) return false;
        }
        // The names are collected first, because the renames below would change the folders while
        // they are being walked. Without an "old" folder the walk ends at once.
        std::vector<fs::path> oldFiles;
        for (fs::recursive_directory_iterator each(kept, error), end; each != end; each.increment(error)) {
            if (each->is_regular_file(error)) oldFiles.push_back(each->path());
        }
        return std::ranges::all_of(oldFiles, [&](const fs::path& old) {
            // If the new file hadn't been moved yet, both names may be links to the same file. The
            // rename then changes nothing and succeeds, and the spare name disappears with the
            // staging folder.
            fs::rename(old, folder / old.lexically_relative(kept), error);
            return !error;
        });
    }

    /// Uses a hard link if possible, which takes neither time nor space.
    bool keepOld(const std::string& name)
    {
        const fs::path old = root_ / "old" / name;
        fs::create_directories(old.parent_path(), error_);
        // The link keeps the old content, because move() replaces the name in the folder and
        // doesn't write into the file.
        fs::create_hard_link(installed(name), old, error_);
        return !error_ || fs::copy_file(installed(name), old, error_);
    }

    bool move(const std::string& name)
    {
        fs::create_directories(installed(name).parent_path(), error_);
        fs::rename(fresh(name), installed(name), error_);
        if (error_) log::warn("could not install %s", installed(name).string());
        return !error_;
    }

    fs::path folder_;
    fs::path root_;
    bool folderIsNew_ = false;
    bool isReady_ = false;
    std::error_code error_;
};

bool isLink(zip_t* archive, zip_uint64_t index)
{
    zip_uint8_t system = 0;
    zip_uint32_t attributes = 0;
    zip_file_get_external_attributes(archive, index, 0, &system, &attributes);
    // For entries made on Unix, the upper 16 bits of the attributes are the file's mode, which
    // tells links from files.
    return system == ZIP_OPSYS_UNIX && S_ISLNK(attributes >> 16);
}

/// The archive's files; nothing if it must be refused.
std::optional<std::vector<zip_stat_t>> acceptedEntries(zip_t* archive, std::uint64_t room)
{
    const zip_int64_t count = zip_get_num_entries(archive, 0);
    if (count > kMostEntries) return {};
    std::vector<zip_stat_t> entries;
    for (zip_uint64_t i = 0; i < zip_uint64_t(count); ++i) {
        zip_stat_t entry;
        // A single bad entry refuses the whole archive. The size is compared before it is
        // subtracted, so room can't wrap around: with room for 100 bytes, entries of 60 and 50 are
        // refused at the second, because only 40 are left.
        if (zip_stat_index(archive, i, 0, &entry) != 0 || !isSafeName(entry.name) || isLink(archive, i) || entry.size > room) return {};
        room -= entry.size;
        // Names with a final slash are folders. They are checked but not returned, since extract()
        // creates the folders that its files need.
        if (!std::string_view(entry.name).ends_with('/')) entries.push_back(entry);
    }
    return entries;
}

// Refused means that the archive is at fault, NotWritten that the target couldn't be written or
// the work is being stopped.
Result extract(zip_t* archive, const zip_stat_t& entry, const fs::path& path)
{
    std::error_code error;
    fs::create_directories(path.parent_path(), error);
    const Owned<zip_file_t, zip_fclose> source(zip_fopen_index(archive, entry.index, 0));
    const Owned<FILE, fclose> target(fopen(path.c_str(), "wbe"));
    if (!source) return Result::Refused;
    if (!target) return Result::NotWritten;

    char piece[64 << 10];
    std::uint64_t size = 0;
    // The library verifies the checksum when a read reaches the end.
    while (const zip_int64_t count = zip_fread(source.get(), piece, sizeof piece)) {
        size += std::uint64_t(count);
        // A negative count is a read error or a wrong checksum. The size is tested before the
        // write, so no entry can take more space than it declared, which is what acceptedEntries()
        // counted.
        if (count < 0 || size > entry.size) return Result::Refused;
        if (Workers::shared().isStopping() || fwrite(piece, std::size_t(count), 1, target.get()) != 1) return Result::NotWritten;
    }
    // An entry that is shorter than declared is refused too.
    if (size != entry.size) return Result::Refused;
    // The content has to be on the disk before commit() may put the file in place of an old one.
    return fflush(target.get()) == 0 && fdatasync(fileno(target.get())) == 0 ? Result::Installed : Result::NotWritten;
}

Result unpack(const std::string& name, const std::string& folder, std::uint64_t mostBytes)
{
    // zip_discard closes the archive without writing anything back to it.
    const Owned<zip_t, zip_discard> archive(zip_open((fs::path(Files::writablePath()) / name).c_str(), ZIP_RDONLY, nullptr));
    const auto entries = archive ? acceptedEntries(archive.get(), mostBytes) : std::nullopt;
    if (!entries) return Result::Refused;

    // Created only after the entries have been accepted, so a refused list of entries leaves the
    // folder as it is. At each return below, the destructor cleans up.
    Staging staging(folder, name);
    if (!staging.isReady()) return Result::NotWritten;
    Names names;
    for (const zip_stat_t& entry : *entries) {
        const Result result = extract(archive.get(), entry, staging.fresh(entry.name));
        if (result != Result::Installed) return result;
        // "./a.png" and "a.png" are the same file. Without normalizing, commit() would move it
        // twice, and the second time would fail.
        names.insert(fs::path(entry.name).lexically_normal().string());
    }
    return staging.commit(names) ? Result::Installed : Result::NotWritten;
}

/// Reads the file in pieces, because an archive may be larger than the memory. Empty if it can't be read.
std::string checksumOf(const fs::path& path)
{
    const Owned<FILE, fclose> file(fopen(path.c_str(), "rbe"));
    const Owned<EVP_MD_CTX, EVP_MD_CTX_free> sum(EVP_MD_CTX_new());
    if (!file || !sum || EVP_DigestInit(sum.get(), EVP_sha256()) != 1) return {};

    char piece[64 << 10];
    while (const std::size_t count = fread(piece, 1, sizeof piece, file.get())) {
        // Stopped work gives an empty checksum, which hasChecksum() treats as a difference.
        if (Workers::shared().isStopping() || EVP_DigestUpdate(sum.get(), piece, count) != 1) return {};
    }
    unsigned char digest[32];
    // fread() returns 0 both at the end and after an error, and only ferror() tells them apart.
    if (ferror(file.get()) || EVP_DigestFinal(sum.get(), digest, nullptr) != 1) return {};
    return hexadecimal(digest, sizeof digest);
}

// An empty checksum never matches; otherwise it would equal the empty result for a file that can't
// be read.
bool hasChecksum(const fs::path& path, const std::string& checksum) { return !checksum.empty() && checksumOf(path) == checksum; }

/// Downloads the files of a manifest that differ, one after the other. Its callbacks keep it alive until it ends.
class Update : public std::enable_shared_from_this<Update> {
public:
    Update(const std::string& manifest, std::string address, const std::string& folder, Callback<void(bool)> done)
        : manifest_(manifest), address_(std::move(address)), staging_(std::in_place, folder, manifest), done_(std::move(done))
    {
        if (!address_.ends_with('/')) address_ += '/';
    }

    void start()
    {
        // The work may use the plain pointer, because the callback, which owns a reference, is
        // kept until the thread has been joined, in finish() as well as in abandon().
        Workers::shared().run([this] { return findDifferences(); },
                              [self = shared_from_this()](bool found) { found ? self->fetch(0) : self->end(false); });
    }

private:
    struct File {
        std::string name;
        double size;
        std::string checksum;

        bool isAt(const fs::path& path) const
        {
            std::error_code error;
            // The size comes first, because it is cheap and often saves reading the file. A
            // missing file sets the error and so counts as different.
            return double(fs::file_size(path, error)) == size && !error && hasChecksum(path, checksum);
        }
    };

    // Runs on a thread and fills differing_, which the main thread uses only after the report.
    // Files that the manifest doesn't mention are left alone.
    bool findDifferences()
    {
        const ValueMap manifest = PropertyList::read(manifest_);
        const Value* files = find(manifest, "files");
        if (!staging_->isReady() || !files || !files->isMap()) return false;
        for (const auto& [name, facts] : files->getMap()) {
            const Value* size = find(facts.getMap(), "size");
            const Value* checksum = find(facts.getMap(), "sha256");
            // The names become paths and parts of addresses, so a single bad one ends the update
            // before anything is downloaded.
            if (!isSafeName(name) || !size || !checksum || Workers::shared().isStopping()) return false;
            const File file{name, size->asDouble(), checksum->asText()};
            if (!file.isAt(staging_->installed(name))) differing_.push_back(file);
        }
        return true;
    }

    // Starts one download, whose end calls this again with the next index. When the index reaches
    // the number of files, at once if nothing differs, the check and the move follow on a thread.
    void fetch(std::size_t index)
    {
        download_.reset();
        if (index == differing_.size()) {
            return Workers::shared().run([this] { return checkAndMove(); }, [self = shared_from_this()](bool moved) { self->end(moved); });
        }
        std::string address = address_;
        // The steps are encoded one by one, so that the slashes between them stay as they are.
        // "ui/a.png" is added as "ui/a.png/", and the last slash is then removed.
        for (const std::string& step : split(differing_[index].name, "/")) address += urlEncode(step) + "/";
        address.pop_back();
        download_ = Download::start(address, staging_->fresh(differing_[index].name).string());
        download_->onEnd = [self = shared_from_this(), index](Download::Result result) {
            result == Download::Result::Done ? self->fetch(index + 1) : self->end(false);
        };
    }

    bool checkAndMove()
    {
        Names names;
        for (const File& file : differing_) {
            // All downloads are checked before the first one is moved, so a wrong file leaves the
            // folder unchanged.
            if (!file.isAt(staging_->fresh(file.name))) return false;
            names.insert(file.name);
        }
        return staging_->commit(names);
    }

    void end(bool succeeded)
    {
        if (!succeeded) log::warn("the files of %s were not updated", manifest_);
        download_.reset();
        // The staging folder is cleaned up before the callback, which therefore finds the folder
        // in its final state and can start the same update again.
        staging_.reset();
        done_(succeeded);
    }

    std::string manifest_;
    std::string address_;
    std::optional<Staging> staging_;
    Callback<void(bool)> done_;
    std::vector<File> differing_;
    std::unique_ptr<Download> download_;
};

/// Reads a key or signature, which can be raw bytes or hexadecimal digits. Empty if the text is neither.
std::vector<unsigned char> bytesOf(std::string_view text, std::size_t size)
{
    // The length decides: for a key of 32 bytes, a text of 32 bytes is taken as raw and one of 64
    // as digits.
    if (text.size() == size) return {text.begin(), text.end()};
    // Drops the line break at the end of a text file. If there is nothing but blanks, npos + 1 is
    // 0 and no digits remain.
    const std::string digits(text.substr(0, text.find_last_not_of(" \r\n") + 1));
    std::vector<unsigned char> bytes(size);
    if (digits.size() != 2 * size || !OPENSSL_hexstr2buf_ex(bytes.data(), size, nullptr, digits.c_str(), '\0')) return {};
    return bytes;
}

}  // namespace

void Pack::install(std::string archive, std::string folder, Callback<void(Result)> done, std::uint64_t mostBytes)
{
    // Workers only passes on a bool, so the result travels in a shared object. The work writes it,
    // and the callback reads it after the thread has been joined.
    const auto result = std::make_shared<Result>();
    const auto work = [archive = std::move(archive), folder = std::move(folder), mostBytes, result] {
        *result = unpack(archive, folder, mostBytes);
        if (*result != Result::Installed) log::warn("the archive %s was not installed", archive);
        return true;
    };
    Workers::shared().run(work, [result, done = std::move(done)](bool) { done(*result); });
}

void Pack::recover(const std::string& folder)
{
    // Running work has to end first, or a staging folder could be discarded while a thread is
    // still filling it. Its callbacks are never called.
    Workers::shared().abandon();  // that of a game which the host has left in the background for this one
    std::error_code error;
    for (fs::directory_iterator each(fs::path(Files::writablePath()) / folder, error), end; each != end; each.increment(error)) {
        if (each->path().filename().string().starts_with(Staging::kPrefix)) Staging::discard(each->path());
    }
}

void Pack::update(std::string manifest, std::string address, std::string folder, Callback<void(bool)> done)
{
    // start() can't be part of the constructor, because shared_from_this() works only once a
    // shared_ptr owns the object.
    std::make_shared<Update>(manifest, std::move(address), folder, std::move(done))->start();
}

void Pack::verify(std::string file, std::string checksum, Callback<void(bool)> done)
{
    const auto work = [path = fs::path(Files::writablePath()) / file, checksum = std::move(checksum)] {
        return hasChecksum(path, checksum);
    };
    Workers::shared().run(work, std::move(done));
}

int Pack::pending() { return Workers::shared().pending(); }

bool Pack::isSigned(std::string_view file, std::string_view signature, std::string_view key)
{
    const auto signatureBytes = bytesOf(signature, 64);
    const auto keyBytes = bytesOf(key, 32);
    // Reading gives no bytes for a missing file as well as for an empty one, and an empty content
    // can have a valid signature, so existence is checked separately.
    if (signatureBytes.empty() || keyBytes.empty() || !Files::exists(file)) return false;

    const auto content = Files::readBytes(file);
    const Owned<EVP_PKEY, EVP_PKEY_free> publicKey(
        EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, keyBytes.data(), keyBytes.size()));
    const Owned<EVP_MD_CTX, EVP_MD_CTX_free> check(EVP_MD_CTX_new());
    // No digest is named, because Ed25519 does its own hashing. It also takes the content in one
    // call, which is why the whole file is in memory here.
    return publicKey && EVP_DigestVerifyInit(check.get(), nullptr, nullptr, nullptr, publicKey.get()) == 1 &&
           EVP_DigestVerify(check.get(), signatureBytes.data(), signatureBytes.size(), content.data(), content.size()) == 1;
}

}  // namespace engine
