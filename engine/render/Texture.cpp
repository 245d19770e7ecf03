/*
 * Keeps pixels in memory until a graphics context is there to take them. Set and SetPart only
 * queue images; Handle uploads the queue at the next use and empties it. A render texture gets its
 * picture and framebuffer from Target when first needed, and its depth from DeepTarget. Names
 * belong to the context they were made in, so `context` is compared with gl::context before they
 * are deleted or used again.
 */
#include "engine/render/Texture.h"

#include "engine/render/Gl.h"

namespace engine {

Texture::Texture(Bitmap image) { Set(std::move(image)); }

Texture::Texture(std::shared_ptr<BitmapToCome> image, int width, int height)
    : width(width), height(height), coming(std::move(image)) {}

Texture::~Texture() {
    if (name && context == gl::context) glDeleteTextures(1, &name);
}

void Texture::Set(Bitmap image) {
    width = image.width;
    height = image.height;
    coming = nullptr;
    parts.clear();
    parts.push_back({0, 0, std::move(image)});
    Changed();
}

void Texture::SetPart(int x, int y, Bitmap image) {
    parts.push_back({x, y, std::move(image)});
    Changed();
}

bool Texture::IsWaiting() const { return coming || (!parts.empty() && context != gl::context); }

unsigned Texture::Handle() const {
    if (!gl::context) return 0;
    // Goes in front, so that parts set in the meantime are written over it.
    if (coming) parts.insert(parts.begin(), Part{0, 0, std::exchange(coming, nullptr)->Take()});
    // Uploaded pixels are not kept: with an empty queue, a new context gets 0.
    if (parts.empty()) return context == gl::context ? name : 0;

    if (context != gl::context) {
        context = gl::context;
        glGenTextures(1, &name);
    }
    glBindTexture(GL_TEXTURE_2D, name);
    // Rows lie without gaps; by default a one-channel row of 5 would be read as 8 bytes.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    for (const auto& [x, y, image] : parts) {
        if (image.Empty()) continue;
        const GLenum format = image.channels == 1 ? GL_RED : GL_RGBA;
        // A full-size image creates the storage that smaller parts are written into, so it has to
        // come before them.
        if (x == 0 && y == 0 && image.width == width && image.height == height)
            glTexImage2D(GL_TEXTURE_2D, 0, image.channels == 1 ? GL_R8 : GL_RGBA8, width, height, 0, format,
                         GL_UNSIGNED_BYTE, image.pixels.data());
        else
            glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, image.width, image.height, format, GL_UNSIGNED_BYTE,
                            image.pixels.data());
    }
    parts.clear();
    const GLint wrap = repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    // What repeats lies on floors and walls, where one would see a line between two of the smaller copies.
    const GLint smaller = repeat ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR_MIPMAP_NEAREST;
    // `mipmaps` is both the switch and the highest level. Without copies the filter must not ask
    // for them, or the texture counts as incomplete.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, mipmaps ? smaller : GL_LINEAR);
    if (mipmaps) {
        // Set first, so that the copies end there: with 8, a picture 512 wide stops at 2.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, mipmaps);
        glGenerateMipmap(GL_TEXTURE_2D);
    }
    return name;
}

Ref<TextureFile> TextureFile::Load(std::string_view path) {
    const std::string file = Assets::FindFile(path);
    if (file.empty()) return nullptr;
    Ref<TextureFile> made = Make<TextureFile>();
    made->texture.Set(Bitmap::Load(file));
    made->texture.repeat = true;
    made->texture.mipmaps = 8;
    return made;
}

RenderTexture::RenderTexture(int width, int height) {
    this->width = width;
    this->height = height;
}

RenderTexture::~RenderTexture() { Release(); }

void RenderTexture::Release() const {
    if (target && context == gl::context) {
        glDeleteFramebuffers(1, &target);
        glDeleteRenderbuffers(1, &depth);
        glDeleteTextures(1, &name);
    }
    // Zeroed even if another context owned them: Target then makes new ones, and nothing is
    // deleted twice.
    target = depth = name = 0;
}

void RenderTexture::Resize(int width, int height) {
    if (width == this->width && height == this->height) return;
    // Only lets go of the old picture; Target makes the new one at its next call.
    Release();
    this->width = width;
    this->height = height;
    Changed();
}

unsigned RenderTexture::Handle() const { return Target() ? name : 0; }

unsigned RenderTexture::Target() const {
    if (!gl::context || (target && context == gl::context)) return target;
    context = gl::context;
    // An old depth buffer belonged to the old context; DeepTarget has to make another.
    depth = 0;
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    for (const GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
    for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);

    // The caller's framebuffer is put back afterwards, so a call in the middle of drawing does not
    // redirect it.
    GLint before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glGenFramebuffers(1, &target);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, name, 0);
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(before));
    return target;
}

unsigned RenderTexture::DeepTarget() const {
    // Depth and stencil are added on the first request and then stay with the same framebuffer.
    if (!Target() || depth) return target;
    glGenRenderbuffers(1, &depth);
    glBindRenderbuffer(GL_RENDERBUFFER, depth);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
    GLint before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth);
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(before));
    return target;
}

Bitmap RenderTexture::Read() const {
    if (!Target()) return {};
    GLint before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    Bitmap read(width, height), image(width, height);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, read.pixels.data());
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(before));
    // OpenGL gives the bottom row first, the image starts at the top: at height 3, row 0 comes
    // from row 2.
    for (int y = 0; y < height; ++y) std::memcpy(image.At(0, y), read.At(0, height - 1 - y), size_t(width) * 4);
    return image;
}

}  // namespace engine
