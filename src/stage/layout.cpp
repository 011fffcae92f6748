/*
 * Builds node trees from layout XML. loadLayout keeps one finished tree per name and hands out
 * clones, while buildLayout builds its text anew at each call. Both end in the free build
 * function, which runs a Builder and falls back to a placeholder when no tree comes out. The
 * Builder makes a control, then its children, then settles what depends on them, and places it
 * last. Looked-up texts are baked into the kept trees, so a new lookup must drop them.
 */
#include "stage/layout.h"

#include "host/log.h"
#include "stage/element.h"
#include "stage/layout_controls.h"
#include "stage/theme.h"
#include "stage/widgets.h"
#include "stage/window.h"

namespace stage {
namespace {

struct Loaded {
    std::map<std::string, NodePtr, std::less<>> prototypes;
    std::function<std::string(std::string_view)> lookup;
};

// Never destroyed, because its pictures would outlive the graphics context.
Loaded& loaded() {
    static Loaded& loaded = *new Loaded;
    return loaded;
}

class Builder {
public:
    NodePtr root(std::shared_ptr<const XmlFile> file) {
        const Element element({file.get(), file->root()}, nullptr);
        if (element.kind() != "layout") element.complain("a layout begins with <layout>");
        files_.push_back(std::move(file));
        NodePtr node = build(element, designSize);
        putInto(designSize, element, *node);
        element.reportUnread();
        return node;
    }

private:
    NodePtr build(const Element& element, Size room) {
        NodePtr node = makeControl(element, room);
        // The root counts as 1, so the 41st level throws. The exception leaves depth_ too high,
        // which doesn't matter because the Builder ends with it.
        if (++depth_ > 40) throw std::runtime_error("includes itself");
        addBody(element, *node);
        --depth_;
        finishControl(element, *node);
        return node;
    }

    // The children that the style brings along. The element's own children go into the style's slot, or behind them.
    void addBody(const Element& element, Node& parent) {
        const Element::Source& body = element.body();
        for (const pugi::xml_node child : body.node.children()) add({body.file, child}, &element, parent);
        // Searches all descendants of the body, so a slot may sit deep inside the style.
        const bool slot =
            body.node.find_node([](pugi::xml_node node) { return std::string_view(node.name()) == "slot"; });
        if (!slot) addOwn(element, parent);
    }

    void addOwn(const Element& element, Node& parent) {
        // A slot among these children belongs to the style around the element, so they get its
        // user and not the element itself.
        for (const pugi::xml_node child : element.source().node.children())
            add({element.source().file, child}, element.user(), parent);
    }

    void add(Element::Source source, const Element* user, Node& parent) {
        if (source.node.type() != pugi::node_element) return;
        Element element(source, user);
        if (element.kind() == "slot") return user ? addOwn(*user, parent) : element.complain("a slot outside a style");
        // Needs an "if" on the element itself; one in its style alone does nothing. Comes before
        // include, so that a skipped element loads no file.
        if (source.node.attribute("if") && element.word("if", "no") == "no") return;
        if (element.kind() == "include" && !include(element)) return;

        const NodePtr node = build(element, parent.size());
        // Placed after build, because finishControl can still change the size from which edges are
        // counted.
        putInto(parent.size(), element, *node);
        if (!node->name().empty() && parent.child(node->name())) element.complain("a second \"" + node->name() + '"');
        addChild(parent, node);
        element.reportUnread();
    }

    bool include(Element& element) {
        const std::string name(element.word("layout"));
        auto file = XmlFile::load("layout/" + name + ".xml");
        if (!file) return element.complain("nothing to include"), false;
        element.restOn({file.get(), file->root()});
        files_.push_back(std::move(file));
        return true;
    }

    // Elements point into these files with plain pointers, so each file stays here as long as the
    // Builder.
    std::vector<std::shared_ptr<const XmlFile>> files_;
    int depth_ = 0;
};

NodePtr placeholder(std::string_view name) {
    auto panel = std::make_shared<Panel>(Size{420, 80});
    const Color red{201, 72, 58, 255}, paper{241, 230, 203, 255};
    panel->setSkin({.box = Box{.top = paper, .bottom = paper, .radius = 6, .border = 3, .borderColor = red}});
    Label* label = panel->make<Label>(name, TextStyle{.size = 20, .color = red});
    label->setAnchor(0.5, 0.5);
    label->setPosition(210, 40);
    return panel;
}

NodePtr build(std::shared_ptr<const XmlFile> file, std::string_view name) {
    NodePtr root;
    if (file) host::guarded("layout", [&] { root = Builder().root(std::move(file)); });
    if (!root) root = placeholder(name);
    if (root->name().empty()) root->setName(name);
    return root;
}

}  // namespace

NodePtr loadLayout(std::string_view name) {
    auto& prototypes = loaded().prototypes;
    auto found = prototypes.find(name);
    if (found == prototypes.end()) {
        const std::string path = "layout/" + std::string(name) + ".xml";
        // A placeholder is kept too, so a broken file isn't read again until the prototypes are
        // dropped.
        found = prototypes.emplace(name, build(XmlFile::load(path), name)).first;
    }
    return found->second->clone();
}

NodePtr buildLayout(const std::string& xml, const std::string& name) { return build(XmlFile::parse(xml, name), name); }

std::string lookedUp(std::string_view text) {
    // "@barracks" looks up "barracks", and gives that key itself while no lookup is set.
    if (!text.starts_with('@')) return std::string(text);
    const auto& lookup = loaded().lookup;
    return lookup ? lookup(text.substr(1)) : std::string(text.substr(1));
}

void setTextLookup(std::function<std::string(std::string_view)> lookup) {
    loaded().lookup = std::move(lookup);
    loaded().prototypes.clear();
}

void forgetLayouts() {
    loaded().prototypes.clear();
    theme::forget();
}

}  // namespace stage
