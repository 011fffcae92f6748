#include "stage/canvas.h"
#include "stage/inside.h"

namespace stage {

struct Painter {
    Canvas& canvas;

    // `above` and `program` are what the nodes above hand down.
    void draw(Node& node, const Transform& parent, Color above, const std::string* program) {
        if (!node.visible_ || !node.drawn_) return;
        const Color tint = node.color_ * above;
        if (tint.a == 0 && node.cascadeOpacity_) return;
        const Transform place = parent * node.transform();
        const bool hidden = node.size_ != Size{} && canvas.offScreen(place, node.size_);
        if (hidden && (node.children_.empty() || node.clips())) return;

        const std::string* own = node.shader_->empty() ? program : node.shader_;
        if (!hidden) {
            canvas.enter(place, tint, *own);
            guarded([&] { node.draw(canvas); });
        }
        if (!node.children_.empty()) {
            drawChildren(node, place, tint, node.deepShader_ ? own : program);
            if (!hidden) canvas.enter(place, tint, *own);
        }
        if (!hidden) guarded([&] { node.drawAfter(canvas); });
    }

    void drawChildren(Node& node, const Transform& place, Color tint, const std::string* program) {
        if (!node.cascadeColor_) tint = {255, 255, 255, tint.a};
        if (!node.cascadeOpacity_) tint.a = 255;
        // By number: drawing may add or remove nodes. What it removes stays alive until the step has ended.
        const auto& children = node.children();
        for (std::size_t i = 0; i < children.size(); ++i) draw(*children[i], place, tint, program);
    }

    // Said once only: the same fault comes with every frame.
    template <class Work>
    static void guarded(Work work) {
        try {
            work();
        } catch (const std::exception& error) {
            host::warnOnce(std::string("draw: ") + error.what());
        } catch (...) {
            host::warnOnce("draw: unknown error");
        }
    }
};

void drawTree(Node& node, Canvas& canvas, const Transform& parent) {
    static const std::string ordinary;
    Painter{canvas}.draw(node, parent, {}, &ordinary);
}

void Director::draw(Canvas& canvas) {
    const Inside inside(*this);
    if (scene_) drawTree(*scene_, canvas);
}

}  // namespace stage
