#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "stage/gl.h"

// Programs by name. Each is a pair of files in "shaders/" that changes a colour. The common part in front of it
// ("shader/picture" or "shader/box") finds that colour, so that a grey button also has grey boxes and letters.
namespace stage {

// The kinds of drawing: pictures and letters from shared pages, a picture with its own texture, boxes among pictures
// and letters.
enum class Stuff { pages, own, mixed };

struct Program {
    GLuint id = 0;
    GLint view = -1;
    std::map<std::string, GLint, std::less<>> places;
    GLint place(std::string_view uniform);
};

class Programs {
public:
    Programs();
    // Returns the number of a program. 0 is the ordinary one, which also replaces a broken one.
    int named(std::string_view name);
    // Reads the files of a program again. Returns false when they are missing or broken.
    bool load(std::string_view name);
    // Whether the program reads the picture itself, and therefore needs it in a separate texture.
    bool wantsWhole(int number) const { return entries_[static_cast<std::size_t>(number)].whole; }
    Program& get(int number, Stuff stuff);

private:
    struct Entry {
        std::string vertexFile, fragmentFile, vertex, fragment;
        bool whole = false, broken = false;
        Program made[3];
        bool tried[3]{};
    };
    bool read(Entry& entry, const std::string& path);
    void build(Entry& entry, Stuff stuff);

    std::map<std::string, int, std::less<>> names_;
    std::vector<Entry> entries_;
};

}  // namespace stage
