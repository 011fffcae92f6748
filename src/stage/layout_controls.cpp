/*
 * Makes a control from an element and puts it in place. makeControl picks a maker by the element's
 * kind, and the maker reads what its type needs; afterwards come the attributes that all nodes
 * share. Children are added later through addChild, so whatever depends on them waits for
 * finishControl, and putInto needs the size that results. Coordinates have y pointing up, so a top
 * edge is at 1 and a bottom edge at 0.
 */
#include "stage/layout_controls.h"

#include "stage/theme.h"
#include "stage/widgets.h"
#include "stage/widgets/pager.h"
#include "stage/widgets/round.h"
#include "stage/widgets/text_area.h"
#include "stage/widgets/veil.h"

namespace stage {
namespace {

// ---- sizes

// The size between two given edges, otherwise "120" or "50%"; 0 when the layout says nothing.
double length(const Element& element, const char* name, const char* low, const char* high, double room) {
    // In a room of 400, left 20 and right 30 give 350. Edges that overlap give 0, not a negative
    // size.
    if (element.get(low) && element.get(high)) return std::max(0.0, room - element.number(low) - element.number(high));
    const auto text = element.get(name);
    if (!text || !text->ends_with('%')) return element.number(name);
    // "50%" in a room of 400 gives 200. A percentage that can't be read counts as 100.
    return room * number(text->substr(0, text->size() - 1)).value_or(100) / 100;
}

Size given(const Element& element, Size room) {
    return {length(element, "w", "left", "right", room.width), length(element, "h", "bottom", "top", room.height)};
}

TextStyle textStyle(const Element& element) {
    TextStyle style = theme::text(element.word("style", "default"));
    // The element's own colour and size win over the named style.
    if (const auto color = element.get("color")) style.color = theme::color(*color);
    style.size = element.number("size", style.size);
    return style;
}

// ---- controls

NodePtr makePanel(const Element& element, Size room) {
    using Flow = Arrangement::Flow;
    auto panel = element.flag("veil") ? std::make_shared<Veil>() : std::make_shared<Panel>();
    Arrangement how;
    if (const auto flow = element.get("flow")) {
        how.flow = *flow == "row" ? Flow::row : Flow::column;
        if (*flow != "row" && *flow != "column") element.complain("flow is row or column");
    }
    // A grid wins over a flow. At least one column remains, even for a grid of 0.
    if (element.get("grid")) {
        how.flow = Flow::grid;
        how.columns = std::max(1, static_cast<int>(element.number("grid")));
    }
    Size size = given(element, room);
    if (how.flow != Flow::none) {
        const std::vector<double> gap = element.numbers("gap");
        // A single number serves both directions; of several, the first and the last count.
        if (!gap.empty()) how.gap = {gap.front(), gap.back()};
        how.padding = element.insets("padding");
        // By default a row begins at the left in the middle of the height, a column or grid at the
        // top left.
        how.align = element.place("align", how.flow == Flow::row ? Vec2{0, 0.5} : Vec2{0, 1});
        // In an arranged panel a missing side means that it fits the children. Other panels take a
        // missing side from the parent instead, so a bare panel fills its parent.
        how.fitWidth = size.width == 0;
        how.fitHeight = size.height == 0;
        panel->setArrangement(how);
    } else {
        if (size.width == 0) size.width = room.width;
        if (size.height == 0) size.height = room.height;
    }
    panel->setSize(size);
    panel->setSkin(element.skin());
    panel->setClipping(element.flag("clip"));
    panel->setBlocking(element.flag("block"));
    return panel;
}

NodePtr makeImage(const Element& element, Size room) {
    auto image = std::make_shared<Image>(element.word("path"));
    Size size = given(element, room);
    const Size own = image->size();
    // A single given side sets the other by the picture's proportions: a picture of 200 by 100
    // with w 50 becomes 25 high. With both sides given neither line applies, and with none the
    // image keeps its own size. The checks of own prevent a division by zero.
    if (size.width > 0 && size.height == 0 && own.width > 0) size.height = own.height * size.width / own.width;
    if (size.height > 0 && size.width == 0 && own.height > 0) size.width = own.width * size.height / own.height;
    if (size.width > 0) image->setSize(size);
    if (element.flag("stretch")) image->setFit(Image::Fit::stretch);
    if (element.get("nine")) image->setFixedEdges(element.insets("nine"));
    const std::string_view flip = element.word("flip");
    image->setFlip(flip.find('x') != flip.npos, flip.find('y') != flip.npos);
    return image;
}

NodePtr makeLabel(const Element& element, Size room) {
    const Size size = given(element, room);
    auto label = std::make_shared<Label>(lookedUp(element.word("text")), textStyle(element));
    label->setAlign(element.place("align", {0, 0.5}));
    // Text shrinks by default only when both sides are given, because otherwise there is no full
    // box to fit into.
    label->setShrink(element.flag("shrink", size.width > 0 && size.height > 0));
    if (size != Size{}) label->setSize(size);
    return label;
}

NodePtr makeRichText(const Element& element, Size room) {
    auto text = std::make_shared<RichText>();
    text->setSize(given(element, room));
    text->setAlign(element.place("align", {0, 1}));
    if (element.get("text")) text->addPart({.text = lookedUp(element.word("text")), .style = textStyle(element)});
    return text;
}

// Sets up what buttons and check boxes share. The skins for pressed and off come from the same
// attributes with a suffix.
void dress(Button& button, const Element& element, Size room) {
    const std::string_view caption = element.word("caption", "default");
    ButtonLook look{.normal = element.skin(), .pressed = element.skin("-pressed"), .off = element.skin("-off")};
    look.caption = theme::text(caption);
    // Falls back to the style of the normal caption.
    look.captionOff = theme::text(element.word("caption-off", caption));
    look.zoom = element.number("zoom", 1);
    look.greyOff = element.flag("grey-off", true);
    Size size = given(element, room);
    // Only a button with neither side given takes the size of its picture; with one side given the
    // other stays 0. The next line moves look away, so the picture must be read here.
    if (size == Size{} && look.normal.picture) size = look.normal.picture->size;
    button.setLook(std::move(look));
    button.setSize(size);
    if (const auto text = element.get("text"); text && !text->empty()) button.setCaption(lookedUp(*text));
    if (!element.flag("enabled", true)) button.setEnabled(false);
    if (!element.flag("bright", true)) button.setBright(false);
}

NodePtr makeButton(const Element& element, Size room) {
    auto button = std::make_shared<Button>();
    dress(*button, element, room);
    return button;
}

NodePtr makeCheckBox(const Element& element, Size room) {
    auto box = std::make_shared<CheckBox>();
    dress(*box, element, room);
    return box;
}

NodePtr makeLoadingBar(const Element& element, Size room) {
    using From = LoadingBar::From;
    auto bar = std::make_shared<LoadingBar>();
    const std::string_view from = element.word("from", "left");
    bar->setLook(element.skin("-track"), element.skin(),
                 from == "right"    ? From::right
                 : from == "bottom" ? From::bottom
                                    : From::left,
                 element.number("edge"));
    bar->setSize(given(element, room));
    bar->setPercent(element.number("percent"));
    return bar;
}

NodePtr makeSlider(const Element& element, Size room) {
    auto slider = std::make_shared<Slider>();
    slider->setLook(element.skin("-track"), element.skin(), element.number("thickness", 12));
    // The qualified name calls the version of Node itself, even if Slider has its own.
    slider->Node::setSize(given(element, room));
    return slider;
}

NodePtr makeEditBox(const Element& element, Size room) {
    auto box = std::make_shared<EditBox>();
    const std::string_view style = element.word("caption", "default");
    box->setStyle(theme::text(style), theme::text(element.word("caption-empty", style)));
    box->setSkin(element.skin(), element.skin("-editing"), element.number("edge", 10));
    box->setAlign(element.place("align", {0, 0.5}).x);
    box->setSize(given(element, room));
    box->setPlaceholder(lookedUp(element.word("placeholder")));
    box->setPassword(element.flag("password"));
    box->setMaxLength(static_cast<int>(element.number("max")));
    box->setText(lookedUp(element.word("text")));
    box->setDigitsOnly(element.flag("digits"));
    return box;
}

NodePtr makeTextArea(const Element& element, Size room) {
    auto area = std::make_shared<TextArea>();
    area->setSize(given(element, room));
    area->setStyle(theme::text(element.word("caption", "default")),
                   theme::text(element.word("caption-empty", "default")));
    area->setPlaceholder(lookedUp(element.word("placeholder")));
    return area;
}

NodePtr makeScrollView(const Element& element, Size room) {
    auto view = std::make_shared<ScrollView>();
    view->setSize(given(element, room));
    const std::string_view drag = element.word("drag", "up");
    // The default "up" gives false and true, "across" gives true and false, and any other word
    // gives true for both.
    view->setDirections(drag != "up", drag != "across");
    return view;
}

NodePtr makeListView(const Element& element, Size room) {
    auto list = std::make_shared<ListView>();
    list->setSize(given(element, room));
    list->setSideways(element.word("drag", "up") == "across");
    list->setGap(element.number("gap"));
    return list;
}

template <class Kind>
NodePtr makeRound(const Element& element, Size room) {
    auto image = std::make_shared<Kind>(element.word("path", ""));
    image->setSize(given(element, room));
    return image;
}

NodePtr makePager(const Element& element, Size room) {
    auto pager = std::make_shared<Pager>();
    pager->setSize(given(element, room));
    return pager;
}

struct Maker {
    std::string_view kind;
    NodePtr (*make)(const Element&, Size);
};
// A layout and an include are panels too, so a file's root can carry a size, a skin and an
// arrangement. A slot has no entry, since the Builder replaces it before a control is made.
constexpr Maker makers[] = {
    {"panel", makePanel},
    {"image", makeImage},
    {"label", makeLabel},
    {"rich", makeRichText},
    {"button", makeButton},
    {"check", makeCheckBox},
    {"bar", makeLoadingBar},
    {"slider", makeSlider},
    {"edit", makeEditBox},
    {"area", makeTextArea},
    {"scroll", makeScrollView},
    {"list", makeListView},
    {"layout", makePanel},
    {"include", makePanel},
    {"round", makeRound<RoundImage>},
    {"radial", makeRound<RadialBar>},
    {"pager", makePager},
};

}  // namespace

NodePtr makeControl(const Element& element, Size room) {
    const auto maker = std::ranges::find(makers, element.kind(), &Maker::kind);
    if (maker == std::end(makers)) element.complain("there is no element <" + std::string(element.kind()) + ">");
    // An unknown element becomes a panel, so that its children still get a parent.
    NodePtr node = (maker == std::end(makers) ? makePanel : maker->make)(element, room);
    node->setName(element.source().node.attribute("name").value());  // a style has a name of its own
    if (element.get("tag")) node->setTag(static_cast<int>(element.number("tag")));
    node->setZ(static_cast<int>(element.number("z")));
    node->setVisible(element.flag("visible", true));
    node->setTouchable(element.flag("touch", true));
    node->setRotation(element.number("rotation"));
    node->setScale(element.number("scale", 1));
    node->setOpacity(static_cast<int>(element.number("opacity", node->opacity())));
    if (element.flag("grey")) node->setShader(greyShader, true);
    return node;
}

void addChild(Node& parent, const NodePtr& child) {
    // A ListView is a ScrollView as well, so it must be tested first; otherwise its children would
    // go into the content without append.
    if (auto* list = dynamic_cast<ListView*>(&parent))
        list->append(child);
    else if (auto* view = dynamic_cast<ScrollView*>(&parent))
        view->content().add(child);
    else
        parent.add(child);
}

// Runs after all children were added. Only now can a panel be arranged or a scroll view be fitted
// to its content. A ListView is left out of fitContent.
void finishControl(const Element& element, Node& node) {
    if (auto* panel = dynamic_cast<Panel*>(&node)) return panel->arrange();
    if (auto* box = dynamic_cast<CheckBox*>(&node)) return box->setChecked(element.flag("checked"));
    if (auto* slider = dynamic_cast<Slider*>(&node)) return slider->setPercent(element.number("percent"));
    auto* view = dynamic_cast<ScrollView*>(&node);
    if (view && !dynamic_cast<ListView*>(view)) view->fitContent();
}

// Places the anchor: `at` names one of nine places in the parent and moves the anchor there; x and y are offsets from
// it. An edge ("right") counts from that edge of the parent.
void putInto(Size room, const Element& element, Node& node) {
    Vec2 start{0, 0};
    // A label is anchored where its text is aligned, so a right-aligned one ends at x.
    if (element.kind() == "label") start.x = element.place("align", {0, 0}).x;
    const Vec2 at = element.place("at", {0, 0});
    // With both edges given the size already spans them, so left or bottom alone places the node.
    const bool right = element.get("right") && !element.get("left"), top = element.get("top") && !element.get("bottom");
    // Later lines win for their axis: first the named place, then an edge. An explicit anchor
    // beats them all.
    if (element.get("at")) start = at;
    if (element.get("left")) start.x = 0;
    if (element.get("bottom")) start.y = 0;
    if (right) start.x = 1;
    if (top) start.y = 1;
    const Vec2 anchor = element.place("anchor", start);
    node.setAnchor(anchor);

    const Size size = outerSize(node);
    Vec2 place{at.x * room.width + element.number("x"), at.y * room.height + element.number("y")};
    // An edge replaces the named place and the offset on its axis. With left 20, a width of 100
    // and the anchor in the middle, x is 20 + 50 = 70. With right 30 in a room of 400 it is 400 -
    // 30 - 50 = 320, so the box ends at 370.
    if (element.get("left")) place.x = element.number("left") + anchor.x * size.width;
    if (element.get("bottom")) place.y = element.number("bottom") + anchor.y * size.height;
    if (right) place.x = room.width - element.number("right") - (1 - anchor.x) * size.width;
    if (top) place.y = room.height - element.number("top") - (1 - anchor.y) * size.height;
    node.setPosition(place);
}

}  // namespace stage
