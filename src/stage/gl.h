#pragma once
#include <GLES3/gl3.h>

#include <string>
#include <string_view>
#include <vector>

#include "stage/geometry.h"

// Small helpers around the graphics interface. Colours are premultiplied by their alpha from here on.
namespace stage::gl {

// Whether there is a context to make things in.
bool alive();
void setAlive(bool alive);

// A program, or 0 and a log line with file and line for each fault. `shared` is put in front of the file's own text.
struct Source {
    std::string file, shared, text;
};
GLuint link(const Source& vertex, const Source& fragment);

// A texture of its own for one picture, with all levels that stand in its pixels.
GLuint makeTexture(int width, int height, const std::uint32_t* pixels = nullptr, int levels = 1);

// Whether pictures get 16 bits a pixel (setPictureDepth), and a picture's pixels like that: 4 bits for each of red,
// green, blue and alpha, or 5, 6 and 5 where it hides all that is behind it.
bool halvesPictures();
std::vector<std::uint16_t> halved(const std::uint32_t* pixels, int width, int height, bool opaque);

// A picture's red, green, blue and alpha as one number, in the order of the bytes in memory.
std::uint32_t pack(Color color);

}  // namespace stage::gl
