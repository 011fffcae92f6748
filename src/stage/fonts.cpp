/*
 * Finds the faces that texts are written with and turns single letters into coverage bitmaps.
 * named() turns a font name into an id, letter() turns that id and a character into a face and a
 * width, and draw() renders the character from that face, so widths can be had without drawing.
 * All three share one Library, made on first use, which opens a face at most once and keeps it
 * until the program ends. Ids and face numbers are indices into its lists, which only grow, so
 * they stay valid.
 */
#include "stage/fonts.h"

#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <array>
#include <cmath>
#include <map>
#include <memory>
#include <string>
#include <unordered_map>

#include "host/files.h"
#include "host/log.h"

namespace stage::fonts {
namespace {

struct Font {
    int face = -1;                // index of the name's own face
    // Owned by the font but freed in ~Library. Null when the search gave no set.
    FcFontSet* others = nullptr;  // fallback faces, in fontconfig's order
    // Letters below 128, found by index without hashing. An advance of 0 marks an entry that isn't
    // looked up yet.
    std::array<Letter, 128> latin{};
    std::unordered_map<char32_t, Letter> letters;
};

struct Library {
    FT_Library type = nullptr;
    FT_Stroker stroker = nullptr;
    std::map<std::string, int, std::less<>> names;
    std::vector<std::unique_ptr<Font>> fonts;
    // From a file and the index of a face in it to a place in `faces`, or -1 for a face that
    // couldn't be opened.
    std::map<std::pair<std::string, int>, int> files;
    std::vector<FT_Face> faces;

    Library() {
        FcInit();
        FT_Init_FreeType(&type);
        FT_Stroker_New(type, &stroker);
    }
    // The font sets have to go before FcFini, and the stroker before the library it was made from.
    // FT_Done_FreeType also closes the faces that are still open.
    ~Library() {
        for (const auto& font : fonts)
            if (font->others) FcFontSetDestroy(font->others);
        FT_Stroker_Done(stroker);
        FT_Done_FreeType(type);
        FcFini();
    }

    // Index of a face in the list, or -1.
    int open(const std::string& file, int index) {
        // The entry starts as -1 and keeps that value on failure, so a broken file is reported
        // once and not tried again.
        const auto [known, fresh] = files.try_emplace({file, index}, -1);
        if (!fresh) return known->second;
        FT_Face face = nullptr;
        if (FT_New_Face(type, file.c_str(), index, &face) || !FT_IS_SCALABLE(face)) {
            host::error(file, ": can't be read as a font");
            if (face) FT_Done_Face(face);
            return -1;
        }
        faces.push_back(face);
        return known->second = static_cast<int>(faces.size()) - 1;
    }

    int open(FcPattern* pattern) {
        FcChar8* file = nullptr;
        int index = 0;
        if (FcPatternGetString(pattern, FC_FILE, 0, &file) != FcResultMatch) return -1;
        FcPatternGetInteger(pattern, FC_INDEX, 0, &index);
        return open(reinterpret_cast<const char*>(file), index);
    }
};

Library& library() {
    static Library all;
    return all;
}

// Tries the bare name and then each ending, first as given and then in font/. For "x" the order is
// x, x.ttf, x.otf, x.ttc, font/x, font/x.ttf and so on. Folders don't count.
std::optional<host::files::Path> packaged(std::string_view name) {
    if (name.empty()) return std::nullopt;
    for (const char* folder : {"", "font/"})
        for (const char* ending : {"", ".ttf", ".otf", ".ttc"}) {
            auto file = host::files::find(folder + std::string(name) + ending);
            if (file && std::filesystem::is_regular_file(*file)) return file;
        }
    return std::nullopt;
}

std::unique_ptr<Font> openFont(std::string_view name) {
    Library& all = library();
    auto font = std::make_unique<Font>();
    if (const auto file = packaged(name)) font->face = all.open(*file, 0);

    FcPattern* wanted = FcPatternCreate();
    const char* family = name == "title" ? "LXGW WenKai" : "WenQuanYi Micro Hei";
    FcPatternAddString(wanted, FC_FAMILY, reinterpret_cast<const FcChar8*>(family));
    FcPatternAddBool(wanted, FC_SCALABLE, FcTrue);
    // Both substitutions have to fill in the pattern before fontconfig can sort by it.
    FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
    FcDefaultSubstitute(wanted);
    FcResult result{};
    // FcTrue drops fonts that add no characters to those before them, which keeps the list of
    // fallbacks short.
    font->others = FcFontSort(nullptr, wanted, FcTrue, nullptr, &result);
    FcPatternDestroy(wanted);

    // Without a usable packaged file, the first fallback that opens becomes the font's own face.
    for (int i = 0; font->face < 0 && font->others && i < font->others->nfont; ++i)
        font->face = all.open(font->others->fonts[i]);
    if (font->face < 0) host::error("no font found: texts stay empty");
    return font;
}

// Finds the first face that has the letter. When none has it, the font's own face is used, which
// then draws its sign for missing glyphs.
Letter look(Font& font, char32_t letter) {
    Library& all = library();
    if (font.face < 0) return {-1, 0.5f};
    int face = font.face;
    // The condition tests the face chosen in the round before, so a fallback whose character set
    // promises the letter but whose file lacks it is passed over too.
    for (int i = 0; !FT_Get_Char_Index(all.faces[static_cast<std::size_t>(face)], letter); ++i) {
        if (!font.others || i == font.others->nfont) {
            face = font.face;
            break;
        }
        FcCharSet* letters = nullptr;
        FcPatternGetCharSet(font.others->fonts[i], FC_CHARSET, 0, &letters);
        // The character set is known without opening the file, so only fallbacks that claim the
        // letter are loaded.
        if (letters && FcCharSetHasChar(letters, letter))
            if (const int other = all.open(font.others->fonts[i]); other >= 0) face = other;
    }
    FT_Face type = all.faces[static_cast<std::size_t>(face)];
    // Taken from the font's table of widths, because the outline isn't read before the letter is drawn.
    FT_Fixed advance = 0;
    if (FT_Get_Advance(type, FT_Get_Char_Index(type, letter), FT_LOAD_NO_SCALE, &advance)) return {face, 0.5f};
    // Font units become a fraction of the em: 1024 units in a face with 2048 per em give 0.5.
    return {face, static_cast<float>(advance) / static_cast<float>(type->units_per_EM)};
}

}  // namespace

int named(std::string_view font) {
    Library& all = library();
    if (const auto known = all.names.find(font); known != all.names.end()) return known->second;
    int id = 0;
    if (font != "title" && font != "body" && !packaged(font)) {
        if (!font.empty())
            host::warnOnce("font " + std::string(font) + " is missing: its texts are written in the body font");
        // The missing name gets the id of the body font. It is stored below like any other, so the
        // search isn't repeated.
        id = named("body");
    } else {
        all.fonts.push_back(openFont(font));
        id = static_cast<int>(all.fonts.size()) - 1;
    }
    all.names.emplace(font, id);
    return id;
}

Letter letter(int font, char32_t letter) {
    Font& its = *library().fonts[static_cast<std::size_t>(font)];
    if (letter < its.latin.size()) {
        Letter& known = its.latin[letter];
        if (known.advance == 0) known = look(its, letter);
        return known;
    }
    // A new entry is filled at once, so even letters of zero width are looked up only once here.
    const auto [known, fresh] = its.letters.try_emplace(letter);
    if (fresh) known->second = look(its, letter);
    return known->second;
}

// An empty shape comes back for face -1, for a failed load and for letters without ink, such as a
// blank.
Shape draw(int face, char32_t letter, const Size& size) {
    Shape shape;
    if (face < 0) return shape;
    Library& all = library();
    FT_Face type = all.faces[static_cast<std::size_t>(face)];
    // FreeType counts in 64ths: 20.5 pixels become 1312. At 72 dots per inch a point is one pixel.
    // Faces are shared between sizes, so the size is set before each load.
    FT_Set_Char_Size(type, 0, std::lround(size.pixels * 64), 72, 72);
    // Small letters are fitted to rows of pixels. Their width stays as it is.
    const auto how = size.pixels <= 40 ? FT_LOAD_TARGET_LIGHT : FT_LOAD_NO_HINTING;
    if (FT_Load_Char(type, letter, FT_LOAD_NO_BITMAP | how) || type->glyph->format != FT_GLYPH_FORMAT_OUTLINE)
        return shape;

    FT_Glyph glyph = nullptr;
    if (FT_Get_Glyph(type->glyph, &glyph)) return shape;
    if (size.outline > 0) {
        FT_Stroker_Set(all.stroker, std::lround(size.outline * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND,
                       0);
        // Replaces the glyph by its outer border, filled, so the result covers the letter as well
        // as the outline.
        FT_Glyph_StrokeBorder(&glyph, all.stroker, 0, 1);
    }
    FT_Vector shift{std::lround(size.shift * 64), 0};
    if (!FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, &shift, 1)) {
        const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
        const FT_Bitmap& map = drawn->bitmap;
        if (map.width && map.rows) {
            // The empty edge is one pixel wide: a bitmap of 10 by 12 becomes 12 by 14, and its
            // corner moves one pixel left and up.
            shape = {
                drawn->left - 1, drawn->top + 1, static_cast<int>(map.width) + 2, static_cast<int>(map.rows) + 2, {}};
            shape.cover.resize(static_cast<std::size_t>(shape.width) * shape.height);
            // Rows are copied one by one because FreeType's pitch may differ from the width.
            for (unsigned y = 0; y < map.rows; ++y)
                std::copy_n(map.buffer + static_cast<std::ptrdiff_t>(y) * map.pitch, map.width,
                            shape.cover.begin() + static_cast<std::ptrdiff_t>(y + 1) * shape.width + 1);
        }
    }
    FT_Done_Glyph(glyph);
    return shape;
}

}  // namespace stage::fonts
