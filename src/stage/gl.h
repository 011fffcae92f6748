#pragma once
#include <GLES3/gl3.h>

#include <string>
#include <string_view>
#include <vector>

#include "stage/geometry.h"

// Small helpers around the graphics interface. All colours here are premultiplied by their alpha.
namespace stage::gl {

// Whether there is a graphics context.
bool alive();
void setAlive(bool alive);

// Compiles a program. Returns 0 when it is broken, and logs each fault with its file and line. `shared` is put in front
// of the file's text.
struct Source {
    std::string file, shared, text;
};
GLuint link(const Source& vertex, const Source& fragment);

// Makes a separate texture for one picture, with all mipmap levels that its pixels hold.
GLuint makeTexture(int width, int height, const std::uint32_t* pixels = nullptr, int levels = 1);

// Whether pictures get 16 bits for each pixel (setPictureDepth), and the pixels of a picture in that form: 4 bits each
// for red, green, blue and alpha, or 5, 6 and 5 bits when the picture is opaque.
bool halvesPictures();
std::vector<std::uint16_t> halved(const std::uint32_t* pixels, int width, int height, bool opaque);

// Red, green, blue and alpha of a picture as one number, in the order of the bytes in memory.
std::uint32_t pack(Color color);

}  // namespace stage::gl
