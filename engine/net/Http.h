#pragma once
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Task.h"

struct HttpRequest {
  enum class Method { get, post, put };
  Method method = Method::get;
  std::string url;
  std::vector<std::pair<std::string, std::string>> form;  // of a POST, in this order
  std::string json;                                       // of a PUT
  double seconds = 15;                                    // in all; 5 of them to connect
};

/// `status` 0: the host was not reached, and `error` says why.
struct HttpAnswer {
  int status = 0;
  std::string body, error;
  bool IsGood() const { return status >= 200 && status < 300; }
};

/// Runs beside the main loop, 24 at once; the answer arrives in a frame's task phase. Certificates are always checked,
/// plain http goes only to this machine, a POST follows no redirect.
Task<HttpAnswer> Send(HttpRequest request);

/// The machine has slept: on connections that were kept from before nobody answers any more, nor says so.
void ForgetConnections();

/// For addresses that begin so, this certificate (PEM) counts and no other. Empty: those that everybody knows.
void TrustCertificate(std::string address, std::string certificate);

/// Answers in the program itself: tests, play without a host. An empty one gives the network back.
using HttpTransport = std::function<Task<HttpAnswer>(HttpRequest)>;
void SetHttpTransport(HttpTransport transport);
