#include "engine/storage/Pack.h"
#include "engine/core/TextCodes.h"
#include "engine/storage/PropertyList.h"
#include "tests/engine/net/NetTest.h"

#include <openssl/evp.h>
#include <sys/stat.h>
#include <zip.h>

using namespace engine;
namespace fs = std::filesystem;

namespace {

using Result = Pack::Result;
using Contents = std::map<std::string, std::string>;

class Packs : public NetTest {
public:
    const Contents before = {{"a.txt", "old a"}, {"data/copy.db", "the game's own"}};

    Packs()
    {
        for (const auto& [name, content] : before) folder.write("Resources/" + name, content);
    }

    /// Uncompressed, so that tests can damage it. A name that ends with "link" becomes a symbolic link.
    std::string makeArchive(const Contents& files) const
    {
        zip_t* archive = zip_open(folder.path("pack.zip").c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
        for (const auto& [name, content] : files) {
            const auto index =
                zip_uint64_t(zip_file_add(archive, name.c_str(), zip_source_buffer(archive, content.data(), content.size(), 0), 0));
            zip_set_file_compression(archive, index, ZIP_CM_STORE, 0);
            if (name.ends_with("link"))
                zip_file_set_external_attributes(archive, index, 0, ZIP_OPSYS_UNIX, zip_uint32_t(S_IFLNK | 0777) << 16);
        }
        zip_close(archive);
        return folder.path("pack.zip");
    }

    template <class T>
    static std::optional<T> resultOf(const std::function<void(Callback<void(T)>)>& start)
    {
        std::optional<T> result;
        start([&](T reported) { result = reported; });
        EXPECT_TRUE(waitUntil([&] { return result.has_value(); }));
        return result;
    }

    std::optional<Result> install(const std::string& archive) const
    {
        return resultOf<Result>([&](auto done) { Pack::install(archive, folder.path("Resources"), done); });
    }

    bool update(const Contents& wanted) const
    {
        ValueMap files;
        for (const auto& [name, content] : wanted) files[name] = ValueMap{{"size", int(content.size())}, {"sha256", sha256(content)}};
        PropertyList::write(folder.path("manifest.plist"), {{"files", files}});
        const auto start = [&](auto done) { Pack::update(folder.path("manifest.plist"), listener->address() + "/v2", "Resources", done); };
        return resultOf<bool>(start).value_or(false);
    }

    Contents installed() const
    {
        Contents files;
        for (const auto& entry : fs::recursive_directory_iterator(folder.path("Resources"))) {
            if (!entry.is_directory()) files[fs::relative(entry, folder.path("Resources"))] = Files::readText(entry.path().string());
        }
        return files;
    }
};

}  // namespace

TEST_F(Packs, NewFilesReplaceOldOnesAndTheOthersStay)
{
    EXPECT_EQ(install(makeArchive({{"a.txt", "new a"}, {"lua/deep/b..lua", "b"}, {"empty", ""}})), Result::Installed);
    EXPECT_EQ(installed(), (Contents{{"a.txt", "new a"}, {"data/copy.db", "the game's own"}, {"lua/deep/b..lua", "b"}, {"empty", ""}}));
    EXPECT_EQ(Pack::pending(), 0);
}

TEST_F(Packs, AnArchiveWithOneBadEntryChangesNothing)
{
    // The last one has the name of an existing folder, so it only fails when the others have been moved.
    for (const std::string& bad :
         {std::string("../x"), std::string("b/../../x"), folder.path("x"), std::string("b\\x"), std::string("link"), std::string("data")}) {
        const Result expected = bad == "data" ? Result::NotWritten : Result::Refused;
        EXPECT_EQ(install(makeArchive({{"a.txt", "new a"}, {"added", "new"}, {bad, "bad"}})), expected) << bad;
        EXPECT_EQ(installed(), before) << bad;
        EXPECT_FALSE(fs::exists(folder.path("x")));
    }
}

TEST_F(Packs, ADamagedArchiveChangesNothing)
{
    const std::string whole = Files::readText(makeArchive({{"a.txt", "new a"}, {"z.txt", "checksummed"}}));
    std::string flipped = whole;
    flipped[flipped.find("checksummed")] = 'C';
    std::string huge = whole;  // each of its two files claims to be nearly 4 GiB
    for (auto at = huge.find("PK\1\2"); at != std::string::npos; at = huge.find("PK\1\2", at + 1)) huge[at + 27] = '\xF0';

    for (const std::string& bytes : {flipped, huge, whole.substr(0, whole.size() / 2), std::string("<html>")}) {
        EXPECT_EQ(install(folder.write("pack.zip", bytes)), Result::Refused);
        EXPECT_EQ(installed(), before);
    }
    EXPECT_EQ(install("missing.zip"), Result::Refused);

    const std::string two = makeArchive({{"a.txt", "new a"}, {"added", "new"}});
    const auto intoRoomForOne = [&](auto done) { Pack::install(two, folder.path("Resources"), done, 7); };
    EXPECT_EQ(resultOf<Result>(intoRoomForOne), Result::Refused);
}

TEST_F(Packs, AnUpdateDownloadsChangedFilesAndInstallsAllOrNothing)
{
    const Contents served = {{"/v2/a.txt", "new a"}, {"/v2/new%20folder/b%2B.txt", "b"}, {"/v2/wrong", "tampered"}};
    service.answerWith([&](const server::Request& request) {
        return served.contains(request.target()) ? server::Reply{200, served.at(request.target())} : server::Reply{404};
    });
    for (const char* bad : {"wrong", "missing", "../a.txt"}) {
        EXPECT_FALSE(update({{"a.txt", "new a"}, {bad, "expected"}})) << bad;
        EXPECT_EQ(installed(), before) << bad;
    }

    const std::size_t asked = service.requests().size();
    const Contents wanted = {{"a.txt", "new a"}, {"data/copy.db", "the game's own"}, {"new folder/b+.txt", "b"}};
    EXPECT_TRUE(update(wanted));
    EXPECT_EQ(installed(), wanted);
    EXPECT_EQ(service.requests().size(), asked + 2);
}

TEST_F(Packs, WorkOfAnEarlierGameEndsBeforeTheNextGameBegins)
{
    const std::string archive = makeArchive({{"a.txt", std::string(64 << 20, 'a')}, {"added", "new"}});
    bool isTold = false;
    for (const auto& begin : {+[] { Pack::recover("Resources"); }, +[] { Director::reset(); }}) {
        Pack::install(archive, folder.path("Resources"), [&](Result) { isTold = true; });
        begin();
        EXPECT_EQ(Pack::pending(), 0);
        EXPECT_EQ(installed(), before);
    }
    EXPECT_EQ(install(archive), Result::Installed);
    EXPECT_FALSE(isTold);
}

TEST_F(Packs, ASignatureIsValidOnlyForItsFileAndKey)
{
    const std::string content = "native code";
    EVP_PKEY* pair = EVP_PKEY_Q_keygen(nullptr, nullptr, "ED25519");
    EVP_MD_CTX* signer = EVP_MD_CTX_new();
    std::string key(32, 0), signature(64, 0);
    std::size_t keySize = key.size(), signatureSize = signature.size();
    const auto bytes = [](const std::string& text) { return reinterpret_cast<unsigned char*>(const_cast<char*>(text.data())); };
    EVP_PKEY_get_raw_public_key(pair, bytes(key), &keySize);
    EVP_DigestSignInit(signer, nullptr, nullptr, nullptr, pair);
    EVP_DigestSign(signer, bytes(signature), &signatureSize, bytes(content), content.size());
    EVP_MD_CTX_free(signer);
    EVP_PKEY_free(pair);

    const std::string file = folder.write("native.zip", content);
    EXPECT_TRUE(Pack::isSigned(file, signature, key));
    EXPECT_TRUE(Pack::isSigned(file, signature, hexadecimal(key.data(), key.size()) + "\n"));
    EXPECT_FALSE(Pack::isSigned(folder.write("other.zip", content + "!"), signature, key));
    EXPECT_FALSE(Pack::isSigned(file, signature, sha256("another key")));
    EXPECT_FALSE(Pack::isSigned(file, "", key));
    EXPECT_FALSE(Pack::isSigned(file, signature, ""));
}
