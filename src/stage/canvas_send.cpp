/*
 * Owns the buffers and the stack of screens, and sends what the batchers have collected. begin()
 * opens a screen and clears its target at once; end() sends its batches in order and closes it.
 * Screens may nest, and the sets of uniforms are shared by them all until the outermost one
 * closes. When the shared pages run full, makeRoom() sends the batches of every open screen before
 * it empties anything.
 */
#include "host/log.h"
#include "stage/gl_canvas.h"
#include "stage/textures.h"

// Turns the collected quads into draw calls.
namespace stage {
GlCanvas::GlCanvas() : letters_(atlas_, making_) {
    GLuint made[3];
    glGenBuffers(3, made);
    corners_ = made[0], numbers_ = made[1], boxes_ = made[2];
    glGenVertexArrays(1, &layout_);

    std::vector<std::uint16_t> numbers;
    numbers.reserve(Batcher::mostQuads * 6);
    // Quad 1 gets 4, 5, 6, 6, 7, 4. The last corner of 16384 quads is number 65535, the highest
    // that fits into 16 bits. The numbers never change, so one buffer serves every batch.
    for (std::size_t quad = 0; quad < Batcher::mostQuads; ++quad)
        for (const int corner : {0, 1, 2, 2, 3, 0})
            numbers.push_back(static_cast<std::uint16_t>(quad * 4 + static_cast<std::size_t>(corner)));

    // The layout remembers the index buffer and the source of each attribute, so it has to be
    // bound before them.
    glBindVertexArray(layout_);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, numbers_);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(numbers.size() * 2), numbers.data(), GL_STATIC_DRAW);
    glBindBuffer(GL_ARRAY_BUFFER, corners_);
    // Bytes are scaled to 0 to 1, so the tint arrives as four fractions; floats pass unchanged.
    const auto part = [](GLuint place, int count, GLenum type, std::size_t offset) {
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(place, count, type, type == GL_UNSIGNED_BYTE, sizeof(Corner),
                              reinterpret_cast<const void*>(offset));
    };
    part(0, 3, GL_FLOAT, offsetof(Corner, x));
    part(1, 3, GL_FLOAT, offsetof(Corner, u));
    part(2, 4, GL_UNSIGNED_BYTE, offsetof(Corner, tint));
    glBindVertexArray(0);
}

void GlCanvas::begin(const Target& target, Color clear) {
    // A closed screen is used again, because its batches keep their memory.
    if (spare_.empty()) {
        screens_.push_back(std::make_unique<Screen>(target));
    } else {
        screens_.push_back(std::move(spare_.back()));
        spare_.pop_back();
        screens_.back()->batcher.aim(target);
    }
    screen_ = screens_.back().get();
    screen_->clips.clear();
    enter({}, {}, "");

    glBindFramebuffer(GL_FRAMEBUFFER, target.frame);
    // Clipping left on would limit the clearing, too.
    glDisable(GL_SCISSOR_TEST);
    glClearColor(static_cast<float>(clear.r) / 255, static_cast<float>(clear.g) / 255,
                 static_cast<float>(clear.b) / 255, static_cast<float>(clear.a) / 255);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void GlCanvas::end() {
    send(*screen_);
    leave();
}

void GlCanvas::leave() {
    screen_->batcher.clear();
    spare_.push_back(std::move(screens_.back()));
    screens_.pop_back();
    screen_ = screens_.empty() ? nullptr : screens_.back().get();
    // Batches of outer screens still hold indexes into values_, so the sets have to last until no
    // screen is open.
    if (!screen_) values_.clear();
}

void GlCanvas::makeRoom() {
    // Waiting quads point to places on the pages, so they have to be drawn before those pages are
    // emptied. The screens stay open and go on collecting.
    for (const auto& screen : screens_) send(*screen);
    atlas_.makeRoom();
}

void GlCanvas::send(Screen& screen) {
    const Target& target = screen.batcher.target();
    glBindFramebuffer(GL_FRAMEBUFFER, target.frame);
    glViewport(target.x, target.y, target.width, target.height);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    for (std::size_t i = 0; i < screen.batcher.count(); ++i) sendBatch(screen.batcher.batches()[i], target);
    drawCalls_ += static_cast<int>(screen.batcher.count());
    screen.batcher.clear();
    glBindVertexArray(0);
    glDisable(GL_SCISSOR_TEST);
}

void GlCanvas::sendBatch(const Batcher::Batch& batch, const Target& target) {
    const Look& look = batch.look;
    // A batch on the shared pages without boxes gets a program of its own kind and skips the
    // upload of shapes.
    const Stuff stuff = look.texture ? Stuff::own : batch.boxes.empty() ? Stuff::pages : Stuff::mixed;
    Program& program = programs_.get(look.program, stuff);
    glUseProgram(program.id);
    const auto width = static_cast<float>(target.size.width), height = static_cast<float>(target.size.height);
    const float up = target.fromTop ? -1.0f : 1.0f;
    // Scale and shift from points to the range -1 to 1: with a width of 800, x 400 becomes 0. With
    // fromTop the sign of y turns, so that y 0 lands at 1 instead of -1.
    glUniform4f(program.view, 2 / width, up * 2 / height, -1, -up);
    if (look.values >= 0) sendValues(program, values_[static_cast<std::size_t>(look.values)]);

    // sendValues() may have left another unit active, so this comes after it.
    glActiveTexture(GL_TEXTURE0);
    if (look.texture)
        glBindTexture(GL_TEXTURE_2D, look.texture);
    else
        glBindTexture(GL_TEXTURE_2D_ARRAY, atlas_.texture());

    if (look.cut.width) {
        glEnable(GL_SCISSOR_TEST);
        glScissor(target.x + look.cut.x, target.y + look.cut.y, look.cut.width, look.cut.height);
    } else {
        glDisable(GL_SCISSOR_TEST);
    }
    if (stuff == Stuff::mixed) {
        // This also makes boxes_ the buffer that the next two calls fill. Asking for new storage
        // each time spares waiting for earlier draw calls that still read the old one.
        glBindBufferBase(GL_UNIFORM_BUFFER, 0, boxes_);
        glBufferData(GL_UNIFORM_BUFFER, Batcher::mostBoxes * sizeof(BoxShape), nullptr, GL_STREAM_DRAW);
        glBufferSubData(GL_UNIFORM_BUFFER, 0, static_cast<GLsizeiptr>(batch.boxes.size() * sizeof(BoxShape)),
                        batch.boxes.data());
    }
    glBindVertexArray(layout_);
    glBindBuffer(GL_ARRAY_BUFFER, corners_);
    // Counts by quads, because corners may be longer and hold leftovers behind them.
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(batch.quads * 4 * sizeof(Corner)), batch.corners.data(),
                 GL_STREAM_DRAW);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.quads * 6), GL_UNSIGNED_SHORT, nullptr);
}

void GlCanvas::sendValues(Program& program, const Values& values) {
    // Clears older errors, so that the check below speaks of this uniform alone.
    while (glGetError()) {
    }
    for (const auto& [name, numbers] : values.numbers) {
        const GLint place = program.place(name);
        const float* from = numbers.data();
        switch (numbers.size()) {
            case 1:
                glUniform1fv(place, 1, from);
                break;
            case 2:
                glUniform2fv(place, 1, from);
                break;
            case 3:
                glUniform3fv(place, 1, from);
                break;
            case 4:
                glUniform4fv(place, 1, from);
                break;
            default:
                break;
        }
        // Setting place -1 is silently ignored by OpenGL, so it is tested apart; an error means
        // that the uniform has another type or size.
        if (place < 0 || glGetError())
            host::warnOnce("a program has no uniform " + name + " of " + std::to_string(numbers.size()) + " numbers");
    }
    // Unit 0 belongs to the picture or the pages of the batch itself.
    GLint unit = 1;
    for (const auto& [name, picture] : values.pictures) {
        glActiveTexture(static_cast<GLenum>(GL_TEXTURE0 + unit));
        glBindTexture(GL_TEXTURE_2D, picture->data->pixels->texture);
        glUniform1i(program.place(name), unit++);
    }
}

void reserveTextures() {
    if (GlCanvas* canvas = windowCanvas()) canvas->reserve();
}

// Gives the picture its own texture ahead of its first drawing. Does nothing while there is no
// canvas for the window.
void makeReady(const PicturePtr& picture) {
    if (GlCanvas* canvas = windowCanvas()) canvas->giveTexture(*picture->data->pixels);
}

}  // namespace stage
