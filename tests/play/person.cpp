/*
 * Finds nodes by walking the visible part of the scene, and acts through touches at places on the
 * screen or by setting the text of a field. A failed lookup in `tap` or `type` is reported to the
 * test and the chain of calls goes on.
 */
#include "tests/play/person.h"

#include <gtest/gtest.h>

#include "stage/director.h"
#include "stage/widgets.h"
#include "tests/play/frame_watch.h"

namespace {

// Visits everything that a person could see, topmost last.
template <class Visit>
void eachVisible(stage::Node& node, const Visit& visit) {
    if (!node.visible()) return;
    visit(node);
    for (const auto& child : node.children()) eachVisible(*child, visit);
}

}  // namespace

stage::Node* Person::find(std::string_view name) const {
    const FrameWatch::Aside aside;
    stage::Node* found = nullptr;
    if (stage::Node* scene = stage::director().scene())
        eachVisible(*scene, [&](stage::Node& node) {
            // Later matches overwrite earlier ones, so the topmost node wins.
            if (node.name() == name) found = &node;
        });
    return found;
}

// Only the first slash splits the path, and the outer name is looked up among visible nodes.
stage::Node* Person::control(std::string_view path) const {
    const std::size_t slash = path.find('/');
    stage::Node* outer = find(path.substr(0, slash));
    return outer && slash != path.npos ? outer->find(path.substr(slash + 1)) : outer;
}

Person& Person::tap(std::string_view name) {
    const stage::Node* node = find(name);
    if (!node) {
        ADD_FAILURE() << "nothing visible is called " << name;
        return *this;
    }
    // The centre is touched: (30, 20) inside a node of 60 by 40.
    return tapAt(node->toWorld({node->width() / 2, node->height() / 2}));
}

// No frame runs between press and release; the wait afterwards lets the client react.
Person& Person::tapAt(stage::Vec2 place) {
    stage::director().touchBegin(0, place);
    stage::director().touchEnd(0, place);
    return wait(0.05);
}

Person& Person::type(std::string_view editBox, std::string_view text) {
    if (auto* field = dynamic_cast<stage::TextField*>(find(editBox)))
        field->setText(text);
    else
        ADD_FAILURE() << "no edit box is called " << editBox;
    return *this;
}

bool Person::sees(std::string_view text) const {
    const FrameWatch::Aside aside;
    bool seen = false;
    if (stage::Node* scene = stage::director().scene())
        eachVisible(*scene, [&](stage::Node& node) {
            const auto* label = dynamic_cast<stage::Label*>(&node);
            // Each label is searched alone, so a text split over two labels isn't found.
            seen |= label && label->text().find(text) != std::string::npos;
        });
    return seen;
}

bool Person::shows(std::string_view name) const { return find(name) != nullptr; }
