/*
 * Compiles shader programs, uploads pictures as textures and packs colours for them. link() builds
 * both shaders from a common preamble, the shared text and the file's own text, and sends the
 * driver's faults through report(), which turns their line numbers back into places in those
 * texts. makeTexture() picks a storage format from the picture's depth and opacity, and send()
 * must then convert each level to the same format. These calls need a current graphics context.
 */
#include "stage/gl.h"

#include <algorithm>
#include <cstdio>

#include "host/log.h"

namespace stage::gl {
namespace {

bool isAlive = false;

// Line numbers restart after the shared text, so that faults name the lines of the file itself.
constexpr int sharedFrom = 10000;

// The driver reports faults as "0:line(column): ...".
void report(const Source& source, std::string_view faults) {
    // Takes one line of the log per round. The last one may lack a line break, so both positions
    // are limited to the text's length.
    while (!faults.empty()) {
        const auto end = std::min(faults.find('\n'), faults.size());
        const std::string fault(faults.substr(0, end));
        faults.remove_prefix(std::min(end + 1, faults.size()));
        int line = 0, used = 0;
        if (std::sscanf(fault.c_str(), "%*d:%d%n", &line, &used) != 1) {
            if (!fault.empty()) host::error(source.file, ": ", fault);
            continue;
        }
        const bool shared = line > sharedFrom;
        host::error(source.file, shared ? ", what is shared:" : ":", shared ? line - sharedFrom : line,
                    fault.substr(static_cast<std::size_t>(used)));
    }
}

// Returns 0 after logging the faults. At most 1999 characters of them are kept.
GLuint compile(GLenum kind, const Source& source) {
    const GLuint shader = glCreateShader(kind);
    const std::string whole = "#version 300 es\nprecision highp float;\nprecision highp sampler2DArray;\n#line " +
                              std::to_string(sharedFrom + 1) + "\n" + source.shared + "\n#line 1\n" + source.text;
    const char* text = whole.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint ok = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &ok);
    if (ok) return shader;
    char faults[2000] = "";
    glGetShaderInfoLog(shader, sizeof faults, nullptr, faults);
    report(source, faults);
    glDeleteShader(shader);
    return 0;
}

// Sends one mipmap level of the bound texture.
void send(int level, int width, int height, const std::uint32_t* pixels, bool opaque) {
    const auto put = [&](GLenum format, GLenum type, const void* from) {
        glTexSubImage2D(GL_TEXTURE_2D, level, 0, 0, width, height, format, type, from);
    };
    // Must give the same answer as in makeTexture(), which reserved the storage by it.
    if (!halvesPictures()) return put(GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    const std::vector<std::uint16_t> half = halved(pixels, width, height, opaque);
    // Rows of 16-bit pixels needn't fill a multiple of 4 bytes: 3 pixels take 6, where the default
    // alignment would expect 8. The default is put back afterwards for other uploads.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 2);
    put(opaque ? GL_RGB : GL_RGBA, opaque ? GL_UNSIGNED_SHORT_5_6_5 : GL_UNSIGNED_SHORT_4_4_4_4, half.data());
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
}

}  // namespace

bool alive() { return isAlive; }
void setAlive(bool alive) { isAlive = alive; }

GLuint link(const Source& vertex, const Source& fragment) {
    // Both are compiled even if the first fails, so the faults of both are logged in one go.
    const GLuint first = compile(GL_VERTEX_SHADER, vertex), second = compile(GL_FRAGMENT_SHADER, fragment);
    GLuint program = 0;
    if (first && second) {
        program = glCreateProgram();
        glAttachShader(program, first);
        glAttachShader(program, second);
        glLinkProgram(program);
        GLint ok = 0;
        glGetProgramiv(program, GL_LINK_STATUS, &ok);
        if (!ok) {
            char faults[2000] = "";
            glGetProgramInfoLog(program, sizeof faults, nullptr, faults);
            // Faults in linking concern both shaders but are logged under the fragment shader's
            // file.
            report(fragment, faults);
            glDeleteProgram(program);
            program = 0;
        }
    }
    // A linked program keeps its attached shaders alive, so this only marks them to go with it.
    if (first) glDeleteShader(first);
    if (second) glDeleteShader(second);
    return program;
}

// Leaves the new texture bound, and the caller has to delete it. Without pixels the storage is
// only reserved and its content is undefined.
GLuint makeTexture(int width, int height, const std::uint32_t* pixels, int levels) {
    GLuint texture = 0;
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    const bool half = pixels && halvesPictures();
    // Only the largest level is checked, and its answer holds for the smaller ones too.
    const bool opaque = half && std::all_of(pixels, pixels + static_cast<std::ptrdiff_t>(width) * height,
                                            [](std::uint32_t pixel) { return pixel >> 24 == 0xff; });
    // Memory for all levels is reserved at once. Reserving them one after the other takes twice as long.
    glTexStorage2D(GL_TEXTURE_2D, levels, opaque ? GL_RGB565 : half ? GL_RGBA4 : GL_RGBA8, width, height);
    for (int level = 0; pixels && level < levels; ++level) {
        send(level, width, height, pixels, opaque);
        // The levels lie one after the other, each half as large but at least 1 wide and high: 8
        // by 4 takes 32 pixels, then 4 by 2 takes 8, 2 by 1 takes 2 and 1 by 1 takes 1.
        pixels += static_cast<std::ptrdiff_t>(width) * height;
        width = std::max(1, width / 2), height = std::max(1, height / 2);
    }
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, levels > 1 ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return texture;
}

// Multiplies by alpha with rounding: red 200 at alpha 128 becomes 100, and at alpha 255 each part
// stays as it is. Red lands in the lowest byte.
std::uint32_t pack(Color color) {
    const auto part = [&](int value) { return static_cast<std::uint32_t>((value * color.a + 127) / 255); };
    return part(color.r) | part(color.g) << 8 | part(color.b) << 16 | static_cast<std::uint32_t>(color.a) << 24;
}

}  // namespace stage::gl
