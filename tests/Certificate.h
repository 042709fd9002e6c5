/*
 * Creates a P-256 key and a certificate signed with that same key, writes both as PEM files, and
 * returns their paths as options for a listener.
 */
#pragma once

#include "server/Listener.h"
#include "tests/TemporaryFolder.h"

#include <openssl/pem.h>
#include <openssl/x509v3.h>

/// Writes a self-signed certificate to name.pem and name.key.
inline server::Listener::Options makeCertificate(const TemporaryFolder& folder, const std::string& name, const char* validFor)
{
    EVP_PKEY* key = EVP_EC_gen("P-256");
    X509* certificate = X509_new();
    X509_set_version(certificate, X509_VERSION_3);
    // Valid from an hour ago until an hour from now, so it already holds at its first use.
    X509_gmtime_adj(X509_getm_notBefore(certificate), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
    X509_set_pubkey(certificate, key);
    X509_NAME* subject = X509_get_subject_name(certificate);
    X509_NAME_add_entry_by_txt(subject, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>(name.c_str()), -1, -1, 0);
    // Issuer and subject are the same, which makes it self-signed. Every field must be set before
    // X509_sign, because the signature covers them.
    X509_set_issuer_name(certificate, subject);
    // validFor uses OpenSSL's notation for alternative names, such as "DNS:localhost".
    X509_EXTENSION* names = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, validFor);
    X509_add_ext(certificate, names, -1);
    X509_sign(certificate, key, EVP_sha256());

    const server::Listener::Options files = {0, folder.path(name + ".pem"), folder.path(name + ".key")};
    BIO* certificateFile = BIO_new_file(files.certificate.c_str(), "w");
    BIO* keyFile = BIO_new_file(files.key.c_str(), "w");
    PEM_write_bio_X509(certificateFile, certificate);
    // Without a cipher or password, the key is written unencrypted.
    PEM_write_bio_PrivateKey(keyFile, key, nullptr, nullptr, 0, nullptr, nullptr);
    BIO_free(certificateFile);
    BIO_free(keyFile);
    // X509_add_ext added a copy, so the original is still ours to free.
    X509_EXTENSION_free(names);
    X509_free(certificate);
    EVP_PKEY_free(key);
    return files;
}
