/*
 * Sends the game's requests as coroutines and turns bad answers into exceptions. Get and Post do
 * the sending and hand back the body, and the public functions choose method and payload around
 * them. GET failures throw a plain Error, POST and PUT failures an HttpPostException. Images are
 * decoded and written anew as PNG in memory.
 */
#include "game/app/StaticUtilsHttp.h"

#include <SDL_image.h>

#include "engine/base/Log.h"
#include "engine/net/Http.h"

namespace {

Task<std::string> Get(std::string url) {
  HttpAnswer answer = co_await Send({.url = url});
  // The message leaves out the query, since parameters don't belong in it.
  if (!answer.IsGood()) throw Error("{}: {}", url.substr(0, url.find('?')), answer.error);
  co_return std::move(answer.body);
}

Task<std::string> Post(HttpRequest request) {
  HttpAnswer answer = co_await Send(std::move(request));
  // Status 0 means that no answer came, so the exception then reports the host as unavailable.
  if (!answer.IsGood())
    throw StaticUtils::HttpPostException(answer.body.empty() ? answer.error : answer.body, answer.status != 0);
  co_return std::move(answer.body);
}

std::string ToPng(const std::string& bytes) {
  std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> picture(
      IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1), SDL_FreeSurface);
  if (!picture) throw Error("this is no picture: {}", IMG_GetError());
  // Room for four bytes a pixel, plus a fifth and 4096 for filter bytes and headers: 100 x 100
  // gives 54096. The limit below also keeps the size within the int that SDL takes.
  size_t room = static_cast<size_t>(picture->w) * static_cast<size_t>(picture->h) * 5 + 4096;
  if (room > 1 << 30) throw Error("a picture of {} x {} is too large", picture->w, picture->h);
  std::string png(room, '\0');
  SDL_RWops* writer = SDL_RWFromMem(png.data(), static_cast<int>(png.size()));
  // The 0 leaves the writer open, because its position is still needed to cut the buffer to the
  // bytes written.
  bool saved = IMG_SavePNG_RW(picture.get(), writer, 0) == 0;
  png.resize(static_cast<size_t>(SDL_RWtell(writer)));
  SDL_RWclose(writer);
  if (!saved) throw Error("the picture can't be written: {}", IMG_GetError());
  return png;
}

}  // namespace

Task<StaticUtils::HttpGetResult> StaticUtils::GetHttpRequest(std::string url, bool returnText) {
  HttpGetResult result{.url = url};
  (returnText ? result.resultAsText : result.resultAsBinary) = co_await Get(url);
  co_return result;
}

Task<StaticUtils::HttpGetResult> StaticUtils::GetImageHttpRequest(std::string url) {
  HttpGetResult result{.url = url};
  result.resultAsBinary = ToPng(co_await Get(url));
  co_return result;
}

Task<std::string> StaticUtils::PostHttpRequest(std::string url, std::vector<std::pair<std::string, std::string>> form) {
  co_return co_await Post({.method = HttpRequest::Method::post, .url = std::move(url), .form = std::move(form)});
}

Task<std::string> StaticUtils::PostHttpRequest(std::string url, std::string json) {
  co_return co_await Post({.method = HttpRequest::Method::put, .url = std::move(url), .json = std::move(json)});
}
