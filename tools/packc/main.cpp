// Makes, signs and publishes the packs that the game downloads.
#include "tools/common/Main.h"
#include "engine/core/TextCodes.h"
#include "tools/common/Output.h"

#include <fcntl.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <zip.h>

#include <algorithm>
#include <memory>
#include <stdexcept>
#include <vector>

namespace fs = std::filesystem;

namespace {

constexpr const char* kHelp = R"(packc key KEY                        makes the private key KEY and the public key KEY.pub
packc publish KEY CDN FOLDER         publishes the files of FOLDER into CDN, as the next version of the resources
packc publish KEY CDN FOLDER ABI     the same for the native libraries of a processor (arm64-v8a, x86_64)

The private key belongs neither in the repository nor in CDN. The public key goes into the setting "cdn.public.key".)";

using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using File = std::unique_ptr<FILE, int (*)(FILE*)>;
using Entries = std::map<std::string, std::string>;

// Turns the result codes of the C libraries into exceptions. The complaint is put together before
// the check, even when the condition holds.
void require(bool holds, const std::string& complaint)
{
    if (!holds) throw std::runtime_error(complaint);
}

// Writes the private key first and the public one only after that has worked, so a refused path
// leaves an existing pair of files as it was.
void makeKey(const std::string& path)
{
    const Key key(EVP_PKEY_Q_keygen(nullptr, nullptr, "ED25519"), EVP_PKEY_free);
    // A raw Ed25519 public key has 32 bytes. The size goes in as the room available and comes back
    // as the length used.
    unsigned char open[32];
    std::size_t size = sizeof open;
    require(key && EVP_PKEY_get_raw_public_key(key.get(), open, &size) == 1, "no key could be made");

    // O_EXCL makes the opening fail if the file exists, so a key is never overwritten. Mode 0600
    // lets only the owner read it, from the moment it is created.
    const File file(fdopen(::open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL, 0600), "w"), fclose);
    // Flushing here brings a full disk to light. The file is closed by its unique_ptr, which
    // ignores the result.
    require(file && PEM_write_PrivateKey(file.get(), key.get(), nullptr, nullptr, 0, nullptr, nullptr) == 1 && fflush(file.get()) == 0,
            path + " exists already, or can't be written");
    tools::writeFile(path + ".pub", engine::hexadecimal(open, size) + "\n");
}

// A missing file, an unreadable one and a key of another type all end in the same complaint,
// because a null file leads to a null key.
Key readKey(const std::string& path)
{
    const File file(fopen(path.c_str(), "r"), fclose);
    Key key(file ? PEM_read_PrivateKey(file.get(), nullptr, nullptr, nullptr) : nullptr, EVP_PKEY_free);
    require(key && EVP_PKEY_is_a(key.get(), "ED25519"), path + " holds no private key");
    return key;
}

std::string signature(const Key& key, const std::string& text)
{
    // Ed25519 does its own hashing, so no digest is named, and the text has to be signed in a
    // single call. The 64 bytes become 128 hexadecimal digits and a line break.
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> signer(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    unsigned char bytes[64];
    std::size_t size = sizeof bytes;
    require(EVP_DigestSignInit(signer.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
                EVP_DigestSign(signer.get(), bytes, &size, reinterpret_cast<const unsigned char*>(text.data()), text.size()) == 1,
            "the pack can't be signed");
    return engine::hexadecimal(bytes, size) + "\n";
}

std::string checksum(const std::string& content)
{
    unsigned char digest[32];
    require(EVP_Digest(content.data(), content.size(), digest, nullptr, EVP_sha256(), nullptr) == 1, "no checksum could be made");
    return engine::hexadecimal(digest, sizeof digest);
}

// The map is sorted by key, so equal entries give equal text whatever order they were listed in.
// Keys and values are inserted unescaped and must not contain characters that are special in XML.
std::string propertyList(const Entries& entries)
{
    std::string text = "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\">\n<dict>\n";
    for (const auto& [key, value] : entries) text += "\t<key>" + key + "</key><string>" + value + "</string>\n";
    return text + "</dict>\n</plist>\n";
}

/// The archive appears completely or not at all.
void writeArchive(const fs::path& path, const fs::path& folder, const std::set<fs::path>& files)
{
    zip_t* archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    require(archive, path.string() + " can't be written");
    for (const fs::path& file : files) {
        // Start 0 and length 0 stand for the whole file. Only its name is noted here; the content
        // is read when the archive is closed, so the files must stay in place until then.
        zip_source_t* source = zip_source_file(archive, file.c_str(), 0, 0);
        const std::string name = file.lexically_relative(folder).generic_string();
        require(source && zip_file_add(archive, name.c_str(), source, ZIP_FL_ENC_UTF_8) >= 0, file.string() + " can't be read");
    }
    // This call does the compressing and writing, so most errors of reading or writing surface
    // here.
    require(zip_close(archive) == 0, path.string() + " can't be written");
}

/// The newest version of each pack. Only complete ones count: the signature is written last.
std::map<std::string, int> newestVersions(const fs::path& cdn)
{
    std::map<std::string, int> newest;
    for (const fs::path& file : tools::filesBelow(cdn)) {
        if (file.filename() != "version.plist.sig") continue;
        // With "3/libs/arm64-v8a/version.plist.sig" the folder is "3/libs/arm64-v8a". The part
        // after the first slash, "libs/arm64-v8a", is the pack, and atoi stops at that slash and
        // yields 3.
        const std::string folder = file.parent_path().lexically_relative(cdn).generic_string();
        int& version = newest[folder.substr(folder.find('/') + 1)];
        version = std::max(version, std::atoi(folder.c_str()));
    }
    return newest;
}

// The index is derived anew from the folders on each call, so it also picks up a version whose
// publication stopped just before this step.
void writeIndex(const fs::path& cdn)
{
    Entries entries;
    for (const auto& [pack, version] : newestVersions(cdn)) entries[pack] = std::to_string(version);
    tools::writeFile(cdn / "version.plist", propertyList(entries));
    writeArchive(cdn / "version.plist.zip", cdn, {cdn / "version.plist"});
}

// The order matters: the archive must be closed before its size and checksum are taken, the
// property list must exist before it is signed, and the index counts only signed versions.
void publish(const Key& key, const fs::path& cdn, const fs::path& source, const std::string& abi)
{
    const auto files = tools::filesBelow(source);
    require(!files.empty(), source.string() + " holds no files");
    // The name becomes part of a path and of the property list, hence the short list of
    // characters. An empty name passes and means the resources.
    require(abi.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789-_") == std::string::npos, abi + " is no processor");

    // Versions are numbered across all packs, so that the game installs them in the order of their publication.
    fs::create_directories(cdn);
    // If the resources are at 4 and the arm64 libraries at 6, the next version of either is 7. An
    // unsigned folder doesn't count, so its number can be taken again and its archive is then
    // overwritten.
    auto newest = newestVersions(cdn);
    int version = 1;
    for (const auto& [other, taken] : newest) version = std::max(version, taken + 1);

    const std::string pack = abi.empty() ? "Resources" : "libs/" + abi;
    const fs::path folder = cdn / std::to_string(version) / pack;
    const fs::path archive = folder / (abi.empty() ? "Resources.zip" : "libs.zip");
    fs::create_directories(folder);
    writeArchive(archive, source, files);

    // For a pack that was never published, newest[pack] adds a zero, so "previous" is 0. The
    // checksum is part of the signed text, which ties the archive to the signature.
    const std::string versionFile = propertyList({{"pack", pack},
                                                  {"version", std::to_string(version)},
                                                  {"previous", std::to_string(newest[pack])},
                                                  {"size", std::to_string(fs::file_size(archive))},
                                                  {"sha256", checksum(tools::readFile(archive))}});
    tools::writeFile(folder / "version.plist", versionFile);
    tools::writeFile(folder / "version.plist.sig", signature(key, versionFile));
    writeIndex(cdn);
    std::printf("%s\nAn app that comes with these files needs \"cdn.shipped.version\" %d.\n", archive.c_str(), version);
}

}  // namespace

int main(int count, char** arguments)
{
    // The program's own name is left out, so words[0] is the command.
    const std::vector<std::string> words(arguments + 1, arguments + count);
    return tools::run([&] {
        if (words.size() == 2 && words[0] == "key") return makeKey(words[1]);
        require((words.size() == 4 || words.size() == 5) && words[0] == "publish", kHelp);
        publish(readKey(words[1]), words[2], words[3], words.size() == 5 ? words[4] : "");
    });
}
