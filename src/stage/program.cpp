/*
 * Loads, links and caches shader programs, each in up to three variants, one for each Stuff.
 * named() turns a name into a number, loading the files at first use, and get() turns number and
 * Stuff into a Program, linking a variant when it is first needed. Entry 0 is the ordinary program
 * and the fallback for the others. Loading a new name may move the entries, so a reference from
 * get() must not be kept across named() or load().
 */
#include "stage/program.h"

#include "host/files.h"
#include "host/log.h"

namespace stage {

GLint Program::place(std::string_view uniform) {
    // A place of -1, for a uniform the program lacks, is remembered too.
    if (const auto known = places.find(uniform); known != places.end()) return known->second;
    std::string name(uniform);
    const GLint place = glGetUniformLocation(id, name.c_str());
    return places.emplace(std::move(name), place).first->second;
}

Programs::Programs() {
    entries_.emplace_back();
    read(entries_[0], "shader/plain");
}

bool Programs::read(Entry& entry, const std::string& path) {
    // The old programs must be deleted before the reset below, which loses their ids along with
    // the cached places and the `tried` marks.
    for (Program& program : entry.made)
        if (program.id) glDeleteProgram(program.id);
    entry = {};
    entry.vertexFile = path + ".vsh";
    entry.fragmentFile = path + ".fsh";
    const auto vertex = host::files::read(entry.vertexFile), fragment = host::files::read(entry.fragmentFile);
    if (!vertex || !fragment) {
        host::error(vertex ? entry.fragmentFile : entry.vertexFile, ": missing");
        entry.broken = true;
        return false;
    }
    entry.vertex = *vertex;
    entry.fragment = *fragment;
    entry.whole = entry.fragment.find("u_texture") != std::string::npos;
    return true;
}

void Programs::build(Entry& entry, Stuff stuff) {
    // Set before linking, so that a variant that fails isn't linked again at each use.
    entry.tried[static_cast<int>(stuff)] = true;
    std::string vertex, fragment;
    const auto put = [&](const std::string& part) {
        const auto first = host::files::read(part + ".vsh"), second = host::files::read(part + ".fsh");
        if (!first || !second) host::error(part, ": missing");
        vertex += first.value_or("");
        fragment += second.value_or("");
    };
    if (stuff == Stuff::own) vertex = fragment = "#define OWN\n";
    if (stuff == Stuff::mixed) {
        vertex = fragment = "#define BOXES\n";
        put("shader/box");
    }
    // The order matters: the defines steer the common parts, which must stand before the program's
    // own source.
    put("shader/picture");
    Program& program = entry.made[static_cast<int>(stuff)];
    program.id = gl::link({entry.vertexFile, vertex, entry.vertex}, {entry.fragmentFile, fragment, entry.fragment});
    if (program.id) program.view = glGetUniformLocation(program.id, "u_view");
}

int Programs::named(std::string_view name) {
    if (name.empty()) return 0;
    if (const auto known = names_.find(name); known != names_.end()) return known->second;
    // The result can be ignored: load() enters the name even on failure, and get() replaces a
    // broken program.
    load(name);
    return names_.find(name)->second;
}

bool Programs::load(std::string_view name) {
    // A known name keeps its number when it is read again, so stored numbers stay valid. The first
    // name gets 1, after the ordinary program.
    const auto [known, fresh] = names_.try_emplace(std::string(name), static_cast<int>(entries_.size()));
    if (fresh) entries_.emplace_back();
    Entry& entry = entries_[static_cast<std::size_t>(known->second)];
    if (!read(entry, "shaders/" + std::string(name))) return false;
    // One variant is linked at once to find out whether the sources work at all.
    const Stuff first = entry.whole ? Stuff::own : Stuff::pages;
    build(entry, first);
    entry.broken = !entry.made[static_cast<int>(first)].id;
    return !entry.broken;
}

Program& Programs::get(int number, Stuff stuff) {
    Entry& entry = entries_[static_cast<std::size_t>(number)];
    // A program that reads the picture itself can't be used for boxes and letters.
    const bool fits = !entry.broken && (!entry.whole || stuff == Stuff::own);
    if (fits && !entry.tried[static_cast<int>(stuff)]) build(entry, stuff);
    Program& program = entry.made[static_cast<int>(stuff)];
    // Number 0 is returned even if it failed to link, which ends the recursion.
    return number == 0 || (fits && program.id) ? program : get(0, stuff);
}

}  // namespace stage
