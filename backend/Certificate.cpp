/*
 * Makes a self-signed certificate with a key of its own, and finds the address that this machine
 * has in its network. MakeCertificate fills in the fields, adds the names through Extend, signs,
 * and writes both as PEM through Pem. The signature covers what is set before it, so signing has
 * to follow every change. Owned and the BIO's pointer free OpenSSL's objects also when something
 * throws.
 */
#include "backend/Certificate.h"

#include <arpa/inet.h>
#include <openssl/bio.h>
#include <openssl/ec.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/rand.h>
#include <openssl/x509v3.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <memory>
#include <stdexcept>

namespace backend {

namespace {

template <class T>
using Owned = std::unique_ptr<T, void (*)(T*)>;

std::string Pem(const std::function<int(BIO*)>& write) {
  const std::unique_ptr<BIO, decltype(&BIO_free)> memory(BIO_new(BIO_s_mem()), BIO_free);
  if (write(memory.get()) != 1) throw std::runtime_error("no certificate can be made");
  char* bytes = nullptr;
  // The BIO owns these bytes, so they are copied into the string before it is freed.
  const long size = BIO_get_mem_data(memory.get(), &bytes);
  return {bytes, static_cast<size_t>(size)};
}

void Extend(X509* certificate, int which, const std::string& value) {
  const Owned<X509_EXTENSION> extension(X509V3_EXT_conf_nid(nullptr, nullptr, which, value.c_str()),
                                        X509_EXTENSION_free);
  if (!extension) throw std::runtime_error("no certificate can be made for " + value);
  // The certificate gets a copy; the one made here is freed on return.
  X509_add_ext(certificate, extension.get(), -1);
}

bool IsNumber(const std::string& address) {
  in_addr parsed{};
  return inet_pton(AF_INET, address.c_str(), &parsed) == 1;
}

}  // namespace

Certificate MakeCertificate(const std::vector<std::string>& addresses) {
  const Owned<EVP_PKEY> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
  const Owned<X509> certificate(X509_new(), X509_free);
  X509_set_version(certificate.get(), X509_VERSION_3);
  uint64_t number = 0;
  RAND_bytes(reinterpret_cast<unsigned char*>(&number), sizeof number);
  // The shift clears the top bit, so the serial number fits into 63 bits.
  ASN1_INTEGER_set_uint64(X509_get_serialNumber(certificate.get()), number >> 1);
  // For ever: this machine's clock may be wrong today, and a player's on any day.
  ASN1_TIME_set_string_X509(X509_getm_notBefore(certificate.get()), "19700101000000Z");
  ASN1_TIME_set_string_X509(X509_getm_notAfter(certificate.get()), "99991231235959Z");
  X509_set_pubkey(certificate.get(), key.get());
  X509_NAME* name = X509_get_subject_name(certificate.get());
  X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("Keepwarden"), -1, -1, 0);
  // Issuer and subject are the same, as in whatever signs itself.
  X509_set_issuer_name(certificate.get(), name);
  std::string names;
  for (const std::string& address : addresses)
    names += (names.empty() ? "" : ",") + std::string(IsNumber(address) ? "IP:" : "DNS:") + address;
  Extend(certificate.get(), NID_subject_alt_name, names);
  Extend(certificate.get(), NID_basic_constraints, "critical,CA:FALSE");  // it vouches for nobody else
  X509_sign(certificate.get(), key.get(), EVP_sha256());
  return {Pem([&](BIO* out) { return PEM_write_bio_X509(out, certificate.get()); }), Pem([&](BIO* out) {
            return PEM_write_bio_PrivateKey(out, key.get(), nullptr, nullptr, 0, nullptr, nullptr);
          })};
}

/// Where a packet to the world would leave from. None is sent.
std::string OwnAddress() {
  const int somewhere = socket(AF_INET, SOCK_DGRAM, 0);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(9);
  inet_pton(AF_INET, "192.0.2.1", &address.sin_addr);
  socklen_t size = sizeof address;
  char text[INET_ADDRSTRLEN] = "127.0.0.1";
  // On a datagram socket connect only chooses the route and the local end. getsockname then writes
  // that end over the destination; if either fails, text keeps 127.0.0.1.
  if (connect(somewhere, reinterpret_cast<sockaddr*>(&address), size) == 0 &&
      getsockname(somewhere, reinterpret_cast<sockaddr*>(&address), &size) == 0)
    inet_ntop(AF_INET, &address.sin_addr, text, sizeof text);
  close(somewhere);
  return text;
}

}  // namespace backend
