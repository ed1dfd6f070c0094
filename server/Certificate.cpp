/*
 * Keeps a self-signed certificate and its key as two PEM files for the TLS server. The constructor
 * reads the pair that is there and makes a new one only if IsGood turns it down, so a client that
 * was given the certificate's file can go on trusting it after a restart. OpenSSL objects are held
 * in owning pointers, and Require turns failures into exceptions.
 */
#include "server/Certificate.h"

#include <openssl/pem.h>
#include <openssl/rand.h>
#include <openssl/x509v3.h>

#include <memory>
#include <stdexcept>

#include "engine/base/Files.h"

namespace server {
namespace {

constexpr long Day = 24L * 60 * 60;

// Takes the OpenSSL function that frees a type as a template argument, so the owning pointers need
// no stored deleter.
template <class T, auto Free>
struct Freed {
    void operator()(T* value) const { Free(value); }
};
using Key = std::unique_ptr<EVP_PKEY, Freed<EVP_PKEY, EVP_PKEY_free>>;
using X509Certificate = std::unique_ptr<X509, Freed<X509, X509_free>>;
using Bytes = std::unique_ptr<BIO, Freed<BIO, BIO_free_all>>;

void Require(bool condition) {
    if (!condition) throw std::runtime_error("the certificate can't be made");
}

bool IsGood(const Certificate& files) {
    const auto certificateText = engine::ReadFile(files.CertificateFile);
    const auto keyText = engine::ReadFile(files.KeyFile);
    if (!certificateText || !keyText) return false;
    const Bytes certificateBytes(BIO_new_mem_buf(certificateText->data(), int(certificateText->size())));
    const Bytes keyBytes(BIO_new_mem_buf(keyText->data(), int(keyText->size())));
    const X509Certificate certificate(PEM_read_bio_X509(certificateBytes.get(), nullptr, nullptr, nullptr));
    const Key key(PEM_read_bio_PrivateKey(keyBytes.get(), nullptr, nullptr, nullptr));
    // A certificate that ends within a day counts as bad already, so that it doesn't run out soon
    // after the start. The null tests come first in the condition below, as a file that isn't PEM
    // gives a null pointer.
    time_t tomorrow = time(nullptr) + Day;
    return certificate && key && X509_check_private_key(certificate.get(), key.get()) == 1 &&
           X509_cmp_current_time(X509_get0_notBefore(certificate.get())) < 0 &&
           X509_cmp_time(X509_get0_notAfter(certificate.get()), &tomorrow) > 0;
}

void AddExtension(X509* certificate, int name, const char* value) {
    X509_EXTENSION* extension = X509V3_EXT_conf_nid(nullptr, nullptr, name, value);
    Require(extension && X509_add_ext(certificate, extension, -1));
    // X509_add_ext puts in a copy, so this one is still ours to free.
    X509_EXTENSION_free(extension);
}

void Write(const std::string& path, const Bytes& bytes) {
    char* text = nullptr;
    // The text belongs to the BIO and lasts only as long as it does.
    const long size = BIO_get_mem_data(bytes.get(), &text);
    engine::WriteFile(path, {text, size_t(size)});
}

void Make(const Certificate& files) {
    const Key key(EVP_EC_gen("P-256"));
    const X509Certificate certificate(X509_new());
    X509* x509 = certificate.get();
    Require(key && x509);

    // A name of its own, as whoever trusts several of these servers tells them apart by it.
    uint64_t serial = 0;
    RAND_bytes(reinterpret_cast<unsigned char*>(&serial), sizeof serial);
    // The shift clears the top bit, so the number is positive and fits in eight bytes.
    ASN1_INTEGER_set_uint64(X509_get_serialNumber(x509), serial >> 1);
    X509_set_version(x509, X509_VERSION_3);
    // Begins a day back, so a clock that is a little behind accepts it, and so does IsGood at the
    // next start.
    X509_gmtime_adj(X509_getm_notBefore(x509), -Day);
    X509_gmtime_adj(X509_getm_notAfter(x509), 3650 * Day);
    X509_set_pubkey(x509, key.get());
    const std::string name = "Tidewick development server " + std::to_string(serial);
    X509_NAME_add_entry_by_txt(X509_get_subject_name(x509), "CN", MBSTRING_ASC,
                               reinterpret_cast<const unsigned char*>(name.c_str()), -1, -1, 0);
    // Issuer and subject are the same, as the certificate signs itself. The name is copied, so it
    // must be complete by now.
    X509_set_issuer_name(x509, X509_get_subject_name(x509));
    // Clients compare the host they asked for with this list; the server's own addresses use
    // 127.0.0.1.
    AddExtension(x509, NID_subject_alt_name, "DNS:localhost,IP:127.0.0.1,IP:::1");
    AddExtension(x509, NID_basic_constraints, "critical,CA:FALSE");  // vouches for nobody else
    AddExtension(x509, NID_ext_key_usage, "serverAuth");
    // Signed last, as the signature covers everything set above.
    Require(X509_sign(x509, key.get(), EVP_sha256()) > 0);

    const Bytes keyBytes(BIO_new(BIO_s_mem()));
    const Bytes certificateBytes(BIO_new(BIO_s_mem()));
    // Both texts are made in memory before a file is touched, so a failure here leaves the old
    // files as they were.
    Require(PEM_write_bio_PrivateKey(keyBytes.get(), key.get(), nullptr, nullptr, 0, nullptr, nullptr) &&
            PEM_write_bio_X509(certificateBytes.get(), x509));
    Write(files.KeyFile, keyBytes);
    Write(files.CertificateFile, certificateBytes);
}

}  // namespace

Certificate::Certificate(const std::string& folder)
    : CertificateFile(folder + "/certificate.pem"), KeyFile(folder + "/key.pem") {
    if (!IsGood(*this)) Make(*this);
}

}  // namespace server
