/*
 * Draws the painter's batches to a window or into a picture, with OpenGL ES 2 or, where no context
 * is current at construction, on the processor with a brush. Before drawing, Upload drops old
 * pages and brings new pixels to the others: urgent ones are made at once by the workers, those
 * with time by threads beside the frames. OpenGL then draws the whole frame, while the brush
 * repaints in the window what has changed. Other threads just make pixels and, for the brush,
 * store them; the OpenGL calls stay on the caller's thread. Colours are premultiplied from the
 * shader on.
 */
#include "engine/draw/Renderer.h"

#define SDL_USE_BUILTIN_OPENGL_DEFINITIONS
#include <SDL.h>
#include <SDL_opengles2.h>

#include <deque>
#include <future>
#include <map>

#include "engine/base/ForEach.h"
#include "engine/base/Log.h"
#include "engine/draw/Brush.h"
#include "engine/draw/Changes.h"
#include "engine/draw/Workers.h"

namespace {

// The one list of what is used: a name added here becomes a member of Functions and is fetched
// with the others.
#define GL_FUNCTIONS                                                                                                \
  AttachShader, BindAttribLocation, BindBuffer, BindFramebuffer, BindTexture, BlendFunc, BufferData,                \
      CheckFramebufferStatus, Clear, ClearColor, CompileShader, CopyTexSubImage2D, CreateProgram, CreateShader,     \
      DeleteTextures, DrawElements, Enable, EnableVertexAttribArray, FramebufferTexture2D, GenBuffers,              \
      GenFramebuffers, GenTextures, GetProgramInfoLog, GetProgramiv, GetShaderInfoLog, GetShaderiv, GetString,      \
      GetUniformLocation, LinkProgram, ReadPixels, Scissor, ShaderSource, TexImage2D, TexParameteri, TexSubImage2D, \
      Uniform1f, Uniform2f, UseProgram, VertexAttribPointer, Viewport

/// The functions of OpenGL ES 2, fetched from the context. None, where there is no context.
struct Functions {
#define GL_MEMBER(name) decltype(&::gl##name) name = Fetch<decltype(&::gl##name)>("gl" #name);
  FOR_EACH(GL_MEMBER, GL_FUNCTIONS)
#undef GL_MEMBER

  template <class F>
  static F Fetch(const char* name) {
    // Without a context all members are null, so the paths taken with `hasBrush` must not call
    // them.
    if (!SDL_GL_GetCurrentContext()) return nullptr;
    if (void* found = SDL_GL_GetProcAddress(name)) return reinterpret_cast<F>(found);
    throw Error("the graphics driver has no {}", name);
  }
};

// `size` holds 2 / width and plus or minus 2 / height. In a window 600 high y is scaled by -2 /
// 600: row 0 comes to 1, the upper edge, and row 600 to -1. The alpha of `added` is a number from
// 0 to 255 again after rounding: 200 means additive, with (200 - 128) / 127 = 0.57 of grey.
constexpr const char* vertexShader = R"(
#ifdef GL_ES
precision highp float;
#endif
uniform vec2 size;
uniform float pageHeight;  // a texture is as high as what is on it, a page always the same
attribute vec4 place;  // on the screen, on the page
attribute vec4 color;
attribute vec4 added;
varying vec2 at;
varying vec4 tint;
varying vec3 light;
varying float grey, solid;
void main() {
  gl_Position = vec4(place.xy * size + vec2(-1.0, -sign(size.y)), 0.0, 1.0);
  at = place.zw * vec2(1.0, pageHeight);
  tint = vec4(color.rgb * color.a, color.a);
  light = added.rgb;
  float mode = floor(added.a * 255.0 + 0.5);
  solid = 1.0 - step(128.0, mode);
  grey = (mode - 128.0 * (1.0 - solid)) / 127.0;
})";

// Light pulls the colour towards its own alpha, which is white when premultiplied, so clear pixels
// stay clear. An additive pixel keeps its colour but gives alpha 0; the blending then takes
// nothing away from what lies below.
constexpr const char* fragmentShader = R"(
#ifdef GL_ES
precision highp float;
#endif
uniform sampler2D page;
varying vec2 at;
varying vec4 tint;
varying vec3 light;
varying float grey, solid;
void main() {
  vec4 color = texture2D(page, at) * tint;
  color.rgb += light * (color.a - color.rgb);
  color.rgb = mix(color.rgb, vec3(dot(color.rgb, vec3(0.246, 0.484, 0.09))), grey);
  gl_FragColor = vec4(color.rgb, color.a * solid);
})";

// 16384 quads have 65536 corners, so the last index is 65535.
constexpr int quadsInACall = 16384;  // as many as indices of 16 bits reach

Pixels Blank(Pages::PageSize size) {
  return {size.width, size.height, std::vector<uint32_t>(static_cast<size_t>(size.width * size.height))};
}

}  // namespace

struct Renderer::Graphics {
  Functions gl;
  Workers workers;
  struct Texture {
    GLuint name = 0;
    Pages::PageSize size;
  };
  std::map<int, Texture> textures;  // by page

  Brush brush;  // where a processor draws; outlives the threads of `beside`, which fill it

  /// An upload that has time. Whoever comes first makes it: a thread beside the frames, or a frame that can't wait.
  struct Later {
    explicit Later(Pages::Upload&& taken) : upload(std::move(taken)) {}
    // The exchange lets one caller through, however many threads try at once. The task must run
    // just once.
    void Make() {
      if (!isTaken.exchange(true)) make();
    }
    // Being taken isn't enough: a thread may still be at work on it. This asks without waiting.
    bool IsMade() const { return pixels.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }
    /// When somebody is at it already, waits for him.
    Pixels Take() {
      // Can be called once, since get() empties the future.
      Make();
      return pixels.get();
    }
    Pages::Upload upload;
    std::atomic<bool> isTaken = false;
    // Takes the function out of `upload`, whose page and place stay usable. The members must keep
    // this order, as each is made from the one before.
    std::packaged_task<Pixels()> make{std::move(upload.make)};
    std::future<Pixels> pixels = make.get_future();
  };
  // Shared, because the threads hold copies of this list while frames take entries out of it.
  std::deque<std::shared_ptr<Later>> later;  // page by page
  std::future<void> beside[2];               // more threads would be missing in the frames

  GLint sizePlace = 0, pageHeightPlace = 0;
  GLuint copySource = 0;  // a framebuffer

  /// A picture to draw to. Its rows begin above, those of the window below.
  struct Target {
    GLuint framebuffer = 0;
    Texture texture;
  };
  Target shot;

  // The futures in `beside` wait for their threads when they are destroyed, after this body. With
  // the rest marked as taken, a thread finishes what it has begun and then ends.
  ~Graphics() {
    for (const auto& one : later) one->isTaken = true;  // nobody begins them any more
  }

  // Where a processor draws.
  bool hasBrush = !SDL_GL_GetCurrentContext();
  Pixels frame;     // what the window shows
  Changes changes;  // since it was drawn

  GLuint Compile(GLenum kind, const char* source) {
    GLuint shader = gl.CreateShader(kind);
    gl.ShaderSource(shader, 1, &source, nullptr);
    gl.CompileShader(shader);
    GLint good = 0;
    gl.GetShaderiv(shader, GL_COMPILE_STATUS, &good);
    char fault[500] = "";
    if (!good) gl.GetShaderInfoLog(shader, sizeof fault, nullptr, fault);
    if (!good) throw Error("the graphics driver refuses a shader: {}", fault);
    return shader;
  }

  void MakeProgram() {
    GLuint program = gl.CreateProgram();
    gl.AttachShader(program, Compile(GL_VERTEX_SHADER, vertexShader));
    gl.AttachShader(program, Compile(GL_FRAGMENT_SHADER, fragmentShader));
    // Must come before linking to have an effect. The places 0, 1 and 2 are those that MakeBuffers
    // enables and Quads fills.
    for (GLuint i = 0; const char* name : {"place", "color", "added"}) gl.BindAttribLocation(program, i++, name);
    gl.LinkProgram(program);
    GLint good = 0;
    gl.GetProgramiv(program, GL_LINK_STATUS, &good);
    if (!good) throw Error("the graphics driver refuses the shaders");
    gl.UseProgram(program);
    sizePlace = gl.GetUniformLocation(program, "size");
    pageHeightPlace = gl.GetUniformLocation(program, "pageHeight");
  }

  void MakeBuffers() {
    std::vector<uint16_t> corners;
    // Two triangles for each quad: 0, 1, 2 and 0, 2, 3, then 4, 5, 6 and 4, 6, 7. They suit any
    // stream of quads, so this buffer is filled once.
    for (int quad = 0; quad < quadsInACall; ++quad)
      for (int corner : {0, 1, 2, 0, 2, 3}) corners.push_back(static_cast<uint16_t>(quad * 4 + corner));
    GLuint buffers[2];
    gl.GenBuffers(2, buffers);
    gl.BindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[0]);
    gl.BufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * 2), corners.data(), GL_STATIC_DRAW);
    // Both buffers stay bound: Draw refills this one and Quads points into it without binding
    // again.
    gl.BindBuffer(GL_ARRAY_BUFFER, buffers[1]);
    for (GLuint i = 0; i < 3; ++i) gl.EnableVertexAttribArray(i);
  }

  /// Bound, and clear all over: a new texture's memory may still show what it held before.
  Texture MakeTexture(Pages::PageSize size) {
    Texture texture{0, size};
    gl.GenTextures(1, &texture.name);
    gl.BindTexture(GL_TEXTURE_2D, texture.name);
    gl.TexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, size.width, size.height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    // The usual filter for shrinking expects smaller copies of the texture, which aren't made
    // here; without them it would be incomplete.
    for (GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
      gl.TexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    // OpenGL ES 2 requires this for sizes that aren't powers of two.
    for (GLenum edge : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) gl.TexParameteri(GL_TEXTURE_2D, edge, GL_CLAMP_TO_EDGE);
    // Clears through a framebuffer, which stays bound afterwards; whoever draws next must bind his
    // own.
    gl.BindFramebuffer(GL_FRAMEBUFFER, copySource);
    gl.FramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture.name, 0);
    // Clearing respects the scissor, which may still be that of the last batch.
    gl.Scissor(0, 0, size.width, size.height);
    gl.ClearColor(0, 0, 0, 0);
    gl.Clear(GL_COLOR_BUFFER_BIT);
    // Back to the opaque black with which a frame begins.
    gl.ClearColor(0, 0, 0, 1);
    return texture;
  }

  /// Binds a page's texture, made or made higher when it has become too small.
  void BindToFill(int page) {
    Texture& texture = textures[page];
    Pages::PageSize size = Pages::SizeOf(page);
    if (texture.size.height >= size.height) return gl.BindTexture(GL_TEXTURE_2D, texture.name);
    // The new texture is left bound, so the copy below goes from the old one, attached to the
    // framebuffer, into it. Old rows keep their place and the added ones are clear.
    Texture old = std::exchange(texture, MakeTexture(size));
    if (!old.name) return;
    gl.BindFramebuffer(GL_FRAMEBUFFER, copySource);
    gl.FramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, old.name, 0);
    gl.CopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 0, 0, old.size.width, old.size.height);
    gl.DeleteTextures(1, &old.name);
  }

  /// What was put on the pages since the last frame.
  void Upload() {
    // Before the new uploads are taken over, so that Drop goes through those of earlier frames
    // alone.
    for (int page : Pages::TakeDropped()) Drop(page);
    std::vector<Pages::Upload> uploads;
    for (Pages::Upload& upload : Pages::TakeUploads()) {
      if (hasBrush) PutWhereMade(upload);
      if (upload.hasTime)
        later.push_back(std::make_shared<Later>(std::move(upload)));
      else
        uploads.push_back(std::move(upload));
    }
    // Has to follow the sorting above, as an upload that just came with time may be wanted in this
    // very frame.
    TakeUrgent(uploads);
    std::vector<Pixels> made(uploads.size());
    constexpr size_t worthAThread = 2;  // a picture takes longer than a band of the screen
    // Each job writes to its own element, so no lock is needed. The textures are filled
    // afterwards, here on the caller's thread.
    workers.Share(uploads.size(), [&](size_t i) { made[i] = uploads[i].make(); }, worthAThread);
    for (size_t i = 0; i < uploads.size(); ++i) Fill(uploads[i], std::exchange(made[i], {}));
    UploadLater();
  }

  /// The thread that makes the pixels takes them to the brush too: that moves as much memory as drawing does.
  void PutWhereMade(Pages::Upload& upload) {
    // The sheet is looked up now, on the caller's thread; the later job just writes to it. The
    // empty pixels it returns tell nothing more than that it is done.
    upload.make = [make = std::move(upload.make), &sheet = brush.SheetOf(upload.page), x = upload.x, y = upload.y] {
      sheet.Put(x, y, make());
      return Pixels();
    };
  }

  /// What had time, but is seen now.
  void TakeUrgent(std::vector<Pages::Upload>& uploads) {
    std::erase_if(later, [&](const std::shared_ptr<Later>& one) {
      const Pages::Upload& upload = one->upload;
      // A page can count as filled before it is: Picture::Data::RasterFor says so when it has
      // nothing else to show.
      if (!Pages::IsFilled(upload.page)) return false;
      // The function holds the entry, which leaves the list here. Take then makes the pixels or
      // waits for the thread that is making them.
      uploads.push_back({upload.page, upload.x, upload.y, [one] { return one->Take(); }});
      return true;
    });
  }

  void Drop(int page) {
    std::erase_if(later, [&](const std::shared_ptr<Later>& one) {
      if (one->upload.page != page) return false;
      // Marking it also keeps the threads from beginning it, as they hold copies of the list.
      if (one->isTaken.exchange(true)) one->pixels.wait();  // the brush must not lose a page that is being filled
      return true;
    });
    brush.Drop(page);
    // With a brush there are no textures, so this returns before OpenGL is needed.
    auto found = textures.find(page);
    if (found == textures.end()) return;
    gl.DeleteTextures(1, &found->second.name);
    textures.erase(found);
  }

  void Fill(const Pages::Upload& upload, const Pixels& pixels) {
    if (hasBrush) return;  // they are there
    BindToFill(upload.page);
    gl.TexSubImage2D(GL_TEXTURE_2D, 0, upload.x, upload.y, pixels.width, pixels.height, GL_RGBA, GL_UNSIGNED_BYTE,
                     pixels.data.data());
  }

  void UploadLater() {
    // Threads are started just for work that nobody has begun; an idle list costs none.
    const bool isAnyLeft = std::ranges::any_of(later, [](const auto& one) { return !one->isTaken; });
    for (std::future<void>& thread : beside)
      if (isAnyLeft && (!thread.valid() || thread.wait_for(std::chrono::seconds(0)) == std::future_status::ready))
        thread = std::async(std::launch::async, [all = later] {
          for (const auto& one : all) one->Make();
        });
    // Stops at the first one that isn't made, so frames don't wait here and the pages are
    // completed in order.
    while (!later.empty() && later.front()->IsMade()) {
      const std::shared_ptr<Later> one = std::move(later.front());
      later.pop_front();
      Fill(one->upload, one->Take());
      // A page is ready when the next entry belongs to another one. This relies on the uploads of
      // a page standing together in the list.
      if (later.empty() || later.front()->upload.page != one->upload.page) Pages::TellFilled(one->upload.page);
    }
  }

  void BindToDraw(int page) {
    const Texture& texture = textures[page];
    gl.BindTexture(GL_TEXTURE_2D, texture.name);
    // Places on a shared page count in its full side, while its texture may be lower. At a quarter
    // of the height the factor is 4, and 0.1 becomes 0.4.
    float high = Pages::IsShared(page) ? static_cast<float>(Pages::side) / static_cast<float>(texture.size.height) : 1;
    gl.Uniform1f(pageHeightPlace, high);
  }

  void Quads(size_t first, size_t count) {
    using Vertex = Painter::Vertex;
    // OpenGL ES 2 can't add a first vertex to the indices, so the start moves into the pointers
    // and the indices begin at 0 in each call.
    auto at = [&](size_t offset) { return reinterpret_cast<const void*>(first * sizeof(Vertex) + offset); };
    gl.VertexAttribPointer(0, 4, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(0));
    gl.VertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, color)));
    gl.VertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, added)));
    // Four corners need six indices: 8 vertices give 12.
    gl.DrawElements(GL_TRIANGLES, static_cast<GLsizei>(count / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
  }

  void Draw(std::span<const Painter::Vertex> vertices, const std::vector<Painter::Batch>& batches, Pages::PageSize size,
            bool toPicture) {
    gl.Viewport(0, 0, size.width, size.height);
    // In a picture row 0 lies at the lower end of OpenGL's space, where ReadPixels begins, so that
    // it comes out first. The window is turned the other way.
    float up = toPicture ? 2.f : -2.f;
    gl.Uniform2f(sizePlace, 2 / static_cast<float>(size.width), up / static_cast<float>(size.height));
    gl.BufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size_bytes()), vertices.data(), GL_STREAM_DRAW);
    for (const Painter::Batch& batch : batches) {
      int left = static_cast<int>(std::lround(batch.clip.min.x)),
          right = static_cast<int>(std::lround(batch.clip.max.x));
      int top = static_cast<int>(std::lround(batch.clip.min.y)),
          bottom = static_cast<int>(std::lround(batch.clip.max.y));
      // Nothing would be seen, and a negative size is an error for Scissor.
      if (left >= right || top >= bottom) continue;
      // Scissor counts from below: in a window 600 high a clip from 100 to 250 starts at 350 and
      // is 150 high.
      gl.Scissor(left, toPicture ? top : size.height - bottom, right - left, bottom - top);
      BindToDraw(batch.page);
      // Longer batches go in pieces of at most 65536 vertices, as far as the indices reach.
      for (size_t done = 0; done < batch.count; done += 4 * quadsInACall)
        Quads(batch.first + done, std::min<size_t>(batch.count - done, 4 * quadsInACall));
    }
  }

  /// To the window, or to a picture.
  void DrawWhole(const Painter& painter, Pages::PageSize size, const Target& target) {
    // Comes first because it may bind other framebuffers and change the scissor, both of which are
    // set again below.
    Upload();
    gl.BindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
    gl.Scissor(0, 0, size.width, size.height);
    gl.Clear(GL_COLOR_BUFFER_BIT);
    Draw(painter.Vertices(), painter.Batches(), size, target.framebuffer != 0);
  }

  /// Only what has changed since the last frame.
  void DrawChanges(const Painter& painter, Pages::PageSize size, SDL_Window* window) {
    Upload();
    SDL_Surface* surface = SDL_GetWindowSurface(window);
    if (!surface) throw Error("the window can't be drawn to: {}", SDL_GetError());
    // `frame` keeps its pixels from one call to the next, and changes are painted over them. In
    // another size they are worth nothing, so both start anew.
    if (frame.width != size.width || frame.height != size.height) changes = {}, frame = Blank(size);
    changes.Find(painter, size, brush);
    brush.Draw(changes.Vertices(), changes.Batches(), changes.Areas(), frame, workers);
    // The window may have another size by now, which its next event tells.
    const Rect seen{
        {0, 0},
        {static_cast<float>(std::min(size.width, surface->w)), static_cast<float>(std::min(size.height, surface->h))}};
    std::vector<SDL_Rect> shown;
    // Areas beyond the surface are left out and the others cut to it, since Show writes straight
    // into its memory.
    for (const Brush::Area& area : changes.Areas())
      if (area.place.Overlaps(seen)) shown.push_back(Show(Intersection(area.place, seen), *surface));
    SDL_UpdateWindowSurfaceRects(window, shown.data(), static_cast<int>(shown.size()));
  }

  /// Takes an area of the frame to the window's own pixels.
  SDL_Rect Show(const Rect& area, const SDL_Surface& surface) {
    const int left = static_cast<int>(area.min.x), top = static_cast<int>(area.min.y);
    const int width = static_cast<int>(area.max.x) - left, height = static_cast<int>(area.max.y) - top;
    // Both sides step by whole rows: `frame` by four bytes for each pixel of its width, the
    // surface by its own pitch and pixel size.
    SDL_ConvertPixels(width, height, SDL_PIXELFORMAT_RGBA32, &frame.data[static_cast<size_t>(top * frame.width + left)],
                      4 * frame.width, surface.format->format,
                      static_cast<char*>(surface.pixels) + top * surface.pitch + left * surface.format->BytesPerPixel,
                      surface.pitch);
    return {left, top, width, height};
  }

  void Prepare(Target& target, Pages::PageSize size) {
    Texture& texture = target.texture;
    // Pictures of the same size one after another use the same texture again.
    if (texture.size.width == size.width && texture.size.height == size.height) return;
    if (texture.name) gl.DeleteTextures(1, &texture.name);
    texture = MakeTexture(size);
    if (!target.framebuffer) gl.GenFramebuffers(1, &target.framebuffer);
    // MakeTexture has left another framebuffer bound, so this one must be bound before the texture
    // is attached.
    gl.BindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
    gl.FramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture.name, 0);
    if (gl.CheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
      throw Error("the graphics driver can't draw a picture of {} x {}", size.width, size.height);
  }
};

Renderer::Renderer() : graphics_(std::make_unique<Graphics>()) {
  if (graphics_->hasBrush) return;
  Functions& gl = graphics_->gl;
  graphics_->MakeProgram();
  graphics_->MakeBuffers();
  gl.GenFramebuffers(1, &graphics_->copySource);
  gl.Enable(GL_BLEND);
  // For premultiplied colours: the new one plus what lies below times (1 - alpha). With alpha 0
  // the two are simply added.
  gl.BlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  gl.Enable(GL_SCISSOR_TEST);
  gl.ClearColor(0, 0, 0, 1);
}

Renderer::~Renderer() = default;

void Renderer::Draw(const Painter& painter, Pages::PageSize size, SDL_Window* window) {
  if (graphics_->hasBrush) return graphics_->DrawChanges(painter, size, window);
  // An empty target has framebuffer 0, which is the window.
  graphics_->DrawWhole(painter, size, {});
  SDL_GL_SwapWindow(window);
}

// Forgets what the brush has drawn, as a new size does. OpenGL draws whole frames anyway.
void Renderer::DrawAnew() { graphics_->changes = {}; }

Pixels Renderer::Shoot(const Painter& painter, Pages::PageSize size) {
  Pixels pixels = Blank(size);
  if (graphics_->hasBrush) {
    graphics_->Upload();
    // Its own changes, so that a shot doesn't disturb what is known about the window.
    Changes all;
    all.Find(painter, size, graphics_->brush);
    graphics_->brush.Draw(all.Vertices(), all.Batches(), all.Areas(), pixels, graphics_->workers);
    return pixels;
  }
  graphics_->Prepare(graphics_->shot, size);
  graphics_->DrawWhole(painter, size, graphics_->shot);
  // Reads from the shot's framebuffer, which DrawWhole has left bound. Afterwards the window is
  // bound again.
  graphics_->gl.ReadPixels(0, 0, size.width, size.height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data.data());
  graphics_->gl.BindFramebuffer(GL_FRAMEBUFFER, 0);
  return pixels;
}
