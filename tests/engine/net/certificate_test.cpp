#include "tests/engine/net/NetTest.h"

#include <openssl/pem.h>
#include <openssl/x509v3.h>

using namespace engine;

namespace {

class Certificates : public NetTest {
public:
    /// Writes name.pem and name.key, signed by itself.
    server::Listener::Options makeCertificate(const std::string& name, const char* validFor) const
    {
        EVP_PKEY* key = EVP_EC_gen("P-256");
        X509* certificate = X509_new();
        X509_set_version(certificate, X509_VERSION_3);
        X509_gmtime_adj(X509_getm_notBefore(certificate), -3600);
        X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
        X509_set_pubkey(certificate, key);
        X509_NAME* subject = X509_get_subject_name(certificate);
        X509_NAME_add_entry_by_txt(subject, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>(name.c_str()), -1, -1, 0);
        X509_set_issuer_name(certificate, subject);
        X509_EXTENSION* names = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, validFor);
        X509_add_ext(certificate, names, -1);
        X509_sign(certificate, key, EVP_sha256());

        const server::Listener::Options files = {0, folder.path(name + ".pem"), folder.path(name + ".key")};
        BIO* certificateFile = BIO_new_file(files.certificate.c_str(), "w");
        BIO* keyFile = BIO_new_file(files.key.c_str(), "w");
        PEM_write_bio_X509(certificateFile, certificate);
        PEM_write_bio_PrivateKey(keyFile, key, nullptr, nullptr, 0, nullptr, nullptr);
        BIO_free(certificateFile);
        BIO_free(keyFile);
        X509_EXTENSION_free(names);
        X509_free(certificate);
        EVP_PKEY_free(key);
        return files;
    }

    void expectTrust(bool trusted)
    {
        EXPECT_EQ(ask(request("/")).succeeded, trusted);
        EXPECT_EQ(download(listener->address(), "file") == Download::Result::Done, trusted);
        WatchedSocket watched(listener->address() + "/erl/ws");
        ASSERT_TRUE(watched.hears(1));
        ASSERT_EQ(watched.reports[0], trusted ? "open" : "error");
        if (!trusted) return;
        const std::string large(5 << 20, 'x');
        watched.socket->send(large);
        ASSERT_TRUE(watched.hears(2));
        EXPECT_TRUE(watched.reports[1] == large);
    }
};

}  // namespace

TEST_F(Certificates, OnlyAServerOfTheBundleIsSpokenTo)
{
    const auto own = makeCertificate("own", "IP:127.0.0.1,DNS:localhost");
    const auto misnamed = makeCertificate("misnamed", "DNS:elsewhere.example");
    const auto stranger = makeCertificate("stranger", "IP:127.0.0.1");
    listener = server::Listener::open(service, own);
    expectTrust(false);

    HttpClient::setCertificates(folder.write("bundle.pem", fileContent("misnamed.pem") + fileContent("own.pem")));
    expectTrust(true);
    WatchedSocket byName("https://localhost" + listener->address().substr(listener->address().rfind(':')));
    ASSERT_TRUE(byName.hears(1));
    EXPECT_EQ(byName.reports[0], "open");
    listener = server::Listener::open(service, misnamed);
    expectTrust(false);
    listener = server::Listener::open(service, stranger);
    expectTrust(false);
}

TEST_F(Certificates, ADownloadIsNeverLedFromAnEncryptedAddressToAPlainOne)
{
    const auto own = makeCertificate("own", "IP:127.0.0.1");
    HttpClient::setCertificates(own.certificate);
    const auto encrypted = server::Listener::open(service, own);
    service.answerWith([&](const server::Request& request) {
        if (request.target() == "/file") return server::Reply{200, "content"};
        return server::Reply{
            302, "", {"Location: " + (request.target() == "/up" ? encrypted->address() + "/down" : listener->address() + "/file")}};
    });
    EXPECT_EQ(download(listener->address() + "/up", "file"), Download::Result::Status);
    EXPECT_EQ(service.requests().size(), 2u);
}
