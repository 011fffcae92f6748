/*
 * Breaks a mix of letters, pictures and line ends into lines and draws them. The parts are
 * flattened into atoms, the atoms are divided into lines, and each line is gathered into runs, one
 * for each part that stands on it. The runs and the text size are a cache: setters only clear
 * current_, and textSize or draw arranges the parts again when it is needed.
 */
#include "stage/widgets/rich_text.h"

namespace stage {
namespace {

// A letter or a picture before it is placed in a line.
struct Atom {
    std::size_t part;
    Glyph glyph;  // for a picture: letter 0
    double advance;
    bool joint;  // whether a line may end before it
    bool ends;   // whether it only ends the line
};

// A given size counts only when its width is above 0, so a height alone is ignored.
Size pictureSize(const RichPart& part) { return part.size.width > 0 ? part.size : stage::picture(part.text)->size; }

std::vector<Atom> atomsOf(const std::vector<RichPart>& parts) {
    constexpr char32_t pictureLetter = U'\u56fe';  // a line may break beside a picture as beside a Chinese character
    std::vector<Atom> atoms;
    char32_t before = 0;
    auto add = [&](std::size_t part, Glyph glyph, char32_t letter, double advance) {
        // At the start and after a line end before is 0, so no joint arises there and a break
        // can't leave an empty line.
        atoms.push_back({part, glyph, advance, before && mayBreak(before, letter), letter == '\n'});
        before = letter == '\n' ? 0 : letter;
    };
    for (std::size_t i = 0; i < parts.size(); ++i) {
        const RichPart& part = parts[i];
        if (part.kind == RichPart::Kind::newLine) {
            add(i, {}, '\n', 0);
        } else if (part.kind == RichPart::Kind::picture) {
            add(i, {}, pictureLetter, pictureSize(part).width);
        } else {
            std::string_view rest = part.text;
            while (true) {
                // Without another '\n' find gives npos, which min turns into the size of the rest;
                // that also marks the last piece below.
                const auto end = std::min(rest.find('\n'), rest.size());
                // The dot behind the text gives the end of its last letter.
                const auto glyphs = layOut(std::string(rest.substr(0, end)) + '.', part.style).glyphs;
                for (std::size_t g = 0; g + 1 < glyphs.size(); ++g)
                    add(i, glyphs[g], glyphs[g].letter, glyphs[g + 1].x - glyphs[g].x);
                if (end == rest.size()) break;
                add(i, {}, '\n', 0);
                rest.remove_prefix(end + 1);
            }
        }
    }
    return atoms;
}

// The end of each line: the index behind its last atom.
std::vector<std::size_t> linesOf(const std::vector<Atom>& atoms, double width) {
    // Example with width 100 and "ab cde", each letter 20 wide and a joint before c: at e the pen
    // is 100 and would reach 120, so the line ends at index 3. The pen becomes 100 - 60 = 40, the
    // width of "cd", and e follows on the new line.
    std::vector<std::size_t> ends;
    std::size_t begin = 0, joint = 0;
    double pen = 0, penAtJoint = 0;
    for (std::size_t i = 0; i < atoms.size(); ++i) {
        const Atom& atom = atoms[i];
        if (atom.joint) joint = i, penAtJoint = pen;
        // The 0.01 forgives rounding in the sum of advances. A space may hang over the edge, and i
        // > begin leaves at least one atom on a line even if it is too wide.
        if (width > 0 && pen + atom.advance > width + 0.01 && atom.glyph.letter != ' ' && i > begin) {
            // Without a joint in this line the break falls right before the atom, in the middle of
            // a word.
            const bool split = joint > begin;
            ends.push_back(begin = split ? joint : i);
            pen -= split ? penAtJoint : pen;
            joint = begin;
        }
        pen += atom.advance;
        if (!atom.ends) continue;
        // A line end belongs to the line that it closes. Text that stops with one therefore gets
        // no further line: "a\n" is one line, "a\n\n" two.
        ends.push_back(begin = joint = i + 1);
        pen = 0;
    }
    if (begin < atoms.size()) ends.push_back(atoms.size());
    return ends;
}

}  // namespace

void RichText::setParts(std::vector<RichPart> parts) {
    parts_ = std::move(parts);
    current_ = false;
}

void RichText::addPart(RichPart part) {
    parts_.push_back(std::move(part));
    current_ = false;
}

void RichText::setSize(Size size) {
    // Compared before the node takes the new size. A new height keeps the runs, because only draw
    // uses the height.
    current_ = current_ && size.width == width();
    Node::setSize(size);
}

void RichText::setAlign(Vec2 align) {
    align_ = align;
    // The horizontal alignment is worked into the places of the runs, so they must be made again.
    current_ = false;
}

Size RichText::textSize() const {
    if (!current_) layOutParts();
    return textSize_;
}

void RichText::layOutParts() const {
    current_ = true;
    runs_.clear();
    textSize_ = {};
    const std::vector<Atom> atoms = atomsOf(parts_);
    std::size_t begin = 0;
    double top = 0, emptyLine = lineHeight({});  // an empty line is as high as the text before it
    for (const std::size_t end : linesOf(atoms, width())) {
        const std::size_t firstRun = runs_.size();
        double pen = 0, height = 0, base = 0;
        for (std::size_t i = begin; i < end; ++i) {
            const Atom& atom = atoms[i];
            const RichPart& part = parts_[atom.part];
            const bool picture = part.kind == RichPart::Kind::picture;
            if (atom.ends) continue;
            if (!picture) emptyLine = lineHeight(part.style);
            height = std::max(height, picture ? pictureSize(part).height : emptyLine);
            base = std::max<double>(base, atom.glyph.y);
            // A part that wraps gets a run on each of its lines.
            if (runs_.size() == firstRun || runs_.back().part != atom.part)
                runs_.push_back(
                    {atom.part, {}, {pen, 0, 0, picture ? pictureSize(part).height : lineHeight(part.style)}});
            Run& run = runs_.back();
            if (!picture) {
                Glyph glyph = atom.glyph;
                // Glyphs count from the start of their run, which is shifted as a whole later.
                glyph.x = static_cast<float>(pen - run.place.x);
                run.block.glyphs.push_back(glyph);
            }
            pen += atom.advance;
            run.place.width = pen - run.place.x;
        }
        if (height == 0) height = emptyLine;
        top -= height;
        // Known only now that the pen has passed the whole line: with width 200, pen 120 and
        // alignment 0.5 the line moves by 40. Without a limit there is no room to align in.
        const double indent = (width() - pen) * (width() > 0 ? align_.x : 0);
        for (std::size_t r = firstRun; r < runs_.size(); ++r) {
            Run& run = runs_[r];
            run.block.size = {run.place.width, run.place.height};
            run.block.lines = 1;
            run.place.x += indent;
            // Letters share a baseline; pictures are centred in the line.
            run.place.y = run.block.glyphs.empty() ? top + (height - run.place.height) / 2
                                                   : top + base - run.block.glyphs.front().y;
        }
        textSize_ = {std::max(textSize_.width, pen), -top};
        begin = end;
    }
}

void RichText::draw(Canvas& canvas) {
    if (!current_) layOutParts();
    // Only spare height is shared out: with height 100, text 40 high and alignment 0.5 the text
    // starts at 70. Text that is too high starts at the top and runs out below.
    const double top = height() - std::max(0.0, height() - textSize_.height) * (1 - align_.y);
    for (const Run& run : runs_) {
        const RichPart& part = parts_[run.part];
        Rect place = run.place;
        place.y += top;
        if (part.kind == RichPart::Kind::picture)
            canvas.picture(stage::picture(part.text), place);
        else
            canvas.text(run.block, part.style, {place.x, place.y});
    }
}

NodePtr RichText::copy() const {
    auto text = std::make_shared<RichText>();
    // The runs are not taken over; current_ starts as false, so the copy arranges its own.
    text->parts_ = parts_;
    text->align_ = align_;
    return text;
}

}  // namespace stage
