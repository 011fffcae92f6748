#include "host/log.h"
#include "stage/gl_canvas.h"

// The end of the way: from gathered quads to draw calls.
namespace stage {
namespace {

template <class Corner>
void layOutCorners(GLuint layout, GLuint corners, GLuint numbers,
                   std::initializer_list<std::tuple<int, GLenum, std::size_t>> parts) {
    glBindVertexArray(layout);
    glBindBuffer(GL_ARRAY_BUFFER, corners);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, numbers);
    GLuint i = 0;
    for (const auto& [count, type, offset] : parts) {
        glEnableVertexAttribArray(i);
        glVertexAttribPointer(i++, count, type, type == GL_UNSIGNED_BYTE, sizeof(Corner),
                              reinterpret_cast<const void*>(offset));
    }
}

}  // namespace

GlCanvas::GlCanvas() : letters_(atlas_) {
    GLuint made[3];
    glGenBuffers(3, made);
    spotCorners_ = made[0], boxCorners_ = made[1], numbers_ = made[2];
    glGenVertexArrays(1, &spotLayout_);
    glGenVertexArrays(1, &boxLayout_);

    std::vector<std::uint16_t> numbers;
    numbers.reserve(Batcher::mostQuads * 6);
    for (std::size_t quad = 0; quad < Batcher::mostQuads; ++quad)
        for (const int corner : {0, 1, 2, 2, 3, 0})
            numbers.push_back(static_cast<std::uint16_t>(quad * 4 + static_cast<std::size_t>(corner)));
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, numbers_);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(numbers.size() * 2), numbers.data(), GL_STATIC_DRAW);

    layOutCorners<SpotCorner>(spotLayout_, spotCorners_, numbers_,
                              {{3, GL_FLOAT, offsetof(SpotCorner, x)},
                               {3, GL_FLOAT, offsetof(SpotCorner, u)},
                               {4, GL_UNSIGNED_BYTE, offsetof(SpotCorner, tint)}});
    layOutCorners<BoxCorner>(boxLayout_, boxCorners_, numbers_,
                             {{3, GL_FLOAT, offsetof(BoxCorner, x)},
                              {4, GL_FLOAT, offsetof(BoxCorner, atX)},
                              {4, GL_FLOAT, offsetof(BoxCorner, radius)},
                              {2, GL_FLOAT, offsetof(BoxCorner, shiftX)},
                              {4, GL_UNSIGNED_BYTE, offsetof(BoxCorner, top)},
                              {4, GL_UNSIGNED_BYTE, offsetof(BoxCorner, bottom)},
                              {4, GL_UNSIGNED_BYTE, offsetof(BoxCorner, borderColor)},
                              {4, GL_UNSIGNED_BYTE, offsetof(BoxCorner, insetColor)},
                              {4, GL_UNSIGNED_BYTE, offsetof(BoxCorner, shadowColor)}});
    glBindVertexArray(0);
}

void GlCanvas::begin(const Target& target, Color clear) {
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
    glDisable(GL_SCISSOR_TEST);
    glClearColor(static_cast<float>(clear.r) / 255, static_cast<float>(clear.g) / 255,
                 static_cast<float>(clear.b) / 255, static_cast<float>(clear.a) / 255);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void GlCanvas::end() {
    send(*screen_);
    spare_.push_back(std::move(screens_.back()));
    screens_.pop_back();
    screen_ = screens_.empty() ? nullptr : screens_.back().get();
    if (!screen_) values_.clear();
}

void GlCanvas::makeRoom() {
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
    Program& program = programs_.get(look.program, look.stuff);
    glUseProgram(program.id);
    const auto width = static_cast<float>(target.size.width), height = static_cast<float>(target.size.height);
    const float up = target.fromTop ? -1.0f : 1.0f;
    glUniform4f(program.view, 2 / width, up * 2 / height, -1, -up);
    if (look.values >= 0) sendValues(program, values_[static_cast<std::size_t>(look.values)]);

    glActiveTexture(GL_TEXTURE0);
    if (look.stuff == Stuff::pages) glBindTexture(GL_TEXTURE_2D_ARRAY, atlas_.texture());
    if (look.stuff == Stuff::own) glBindTexture(GL_TEXTURE_2D, look.texture);

    if (look.cut.width) {
        glEnable(GL_SCISSOR_TEST);
        glScissor(target.x + look.cut.x, target.y + look.cut.y, look.cut.width, look.cut.height);
    } else {
        glDisable(GL_SCISSOR_TEST);
    }
    const bool box = look.stuff == Stuff::box;
    glBindVertexArray(box ? boxLayout_ : spotLayout_);
    glBindBuffer(GL_ARRAY_BUFFER, box ? boxCorners_ : spotCorners_);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(batch.used), batch.corners.data(), GL_STREAM_DRAW);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.quads * 6), GL_UNSIGNED_SHORT, nullptr);
}

void GlCanvas::sendValues(Program& program, const Values& values) {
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
        if (place < 0 || glGetError())
            host::warnOnce("a program has no uniform " + name + " of " + std::to_string(numbers.size()) + " numbers");
    }
    GLint unit = 1;
    for (const auto& [name, picture] : values.pictures) {
        glActiveTexture(static_cast<GLenum>(GL_TEXTURE0 + unit));
        glBindTexture(GL_TEXTURE_2D, picture->data->pixels->texture);
        glUniform1i(program.place(name), unit++);
    }
}

}  // namespace stage
