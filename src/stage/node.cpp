/*
 * Keeps the tree of nodes: who holds whom, drawing order, lookup by name or tag, places and the
 * stages of life. A parent shares ownership of its children, and a child has only a plain pointer
 * back. addNode brings a child up to its parent's stage with enter and finishEnter; detach leads
 * it back through startExit and exit before it leaves the tree, and remove adds cleanup, which
 * drops its handlers. Callbacks may change the tree, so walks that run them use copies and check
 * each child's parent again.
 */
#include "stage/node.h"

#include <cxxabi.h>

#include <numbers>
#include <set>
#include <stdexcept>
#include <tuple>

#include "stage/director.h"
#include "stage/running.h"

namespace stage {
namespace {
constexpr std::size_t fewChildren = 16;  // up to here a plain walk is faster

int nodes = 0;

// Initialized as a constant, so that even a node built before main can point to it.
constinit const std::string ordinary{};

// There are few programs and their names never go away, so a node stores only a pointer.
const std::string* programName(std::string_view name) {
    static std::set<std::string, std::less<>> names;
    if (name.empty()) return &ordinary;
    const auto found = names.find(name);
    // A set never moves its elements, so the pointer holds while others are added.
    return &*(found != names.end() ? found : names.emplace(name).first);
}
}  // namespace

// Ordered by key, then by arrival: of equal nodes the one added first comes first.
struct Node::Index {
    template <class Key>
    struct Row {
        Key key;
        std::uint32_t arrival;
        Node* node;
        bool operator<(const Row& o) const { return key != o.key ? key < o.key : arrival < o.arrival; }
    };
    // The keys are views of the nodes' names, so a row must be erased before its name changes.
    std::set<Row<std::string_view>> names;
    std::set<Row<int>> tags;

    void insert(Node& node) {
        if (!node.name_.empty()) names.insert({node.name_, node.arrival_, &node});
        if (node.tag_ != -1) tags.insert({node.tag_, node.arrival_, &node});
    }
    void erase(Node& node) {
        names.erase({node.name_, node.arrival_, &node});
        tags.erase({node.tag_, node.arrival_, &node});
    }
    template <class Key>
    static Node* first(const std::set<Row<Key>>& rows, Key key) {
        // No arrival is below 0, so this finds the earliest row of the key.
        const auto row = rows.lower_bound({key, 0, nullptr});
        return row != rows.end() && row->key == key ? row->node : nullptr;
    }
};

Node::Node() : shader_(&ordinary) { ++nodes; }

int Node::alive() { return nodes; }

Node::~Node() {
    // A child held elsewhere may outlive its parent.
    for (auto& child : children_) child->parent_ = nullptr;
    --nodes;
}

// ---- the tree

void Node::addNode(NodePtr child, int z) {
    if (!child) return host::warn("nothing was added to a node named \"", name_, "\"");
    // Begins with this node itself. A cycle would keep its nodes alive forever and make walks to
    // the root endless. The check comes before any change, so the tree is intact after the throw.
    for (const Node* above = this; above; above = above->parent_)
        if (above == child.get()) throw std::logic_error("a node can't be added below itself: " + child->name_);
    if (child->parent_) child->detach();
    if (child->cleaned_) {
        host::warnOnce("a node that was removed for good is added again, without its handlers (detach() keeps them): " +
                       child->name_);
        child->cleaned_ = false;
    }

    child->z_ = z;
    // Set before the insert below, since the index sorts by it. A new number puts a returning node
    // behind others of equal z.
    child->arrival_ = ++director().arrivals_;
    child->parent_ = this;
    // Comparing with the last child is enough: after z values 0 and 5 another 5 keeps the order, a
    // 3 doesn't.
    sorted_ = sorted_ && (children_.empty() || children_.back()->z_ <= z);
    children_.push_back(child);
    if (index_) index_->insert(*child);
    if (running_) child->enter();
    if (settled_) child->finishEnter();
}

void Node::takeOut() {
    if (!parent_) return;
    if (parent_->index_) parent_->index_->erase(*this);
    // Searches from the back, because removed nodes were often added last.
    auto& siblings = parent_->children_;
    const auto place =
        std::find_if(siblings.rbegin(), siblings.rend(), [this](auto& node) { return node.get() == this; });
    // Comes before the erase, which may release the last pointer to this node.
    parent_ = nullptr;
    // base() of a reverse iterator points one element further on, hence the next.
    siblings.erase(std::next(place).base());
}

void Node::remove() {
    const NodePtr keep = detach();
    keep->cleanup();
}

NodePtr Node::detach() {
    // Keeps the node alive through its callbacks, even when nobody else holds it.
    const NodePtr keep = shared_from_this();
    if (director().scene() == this) {
        director().replaceScene(nullptr);
        return keep;
    }
    startExit();
    exit();
    // Read only now, because the callbacks above may have changed it.
    const Node* parent = parent_;
    takeOut();
    director().gone_.push_back({keep, parent, z_, arrival_});
    return keep;
}

void Node::removeChildren() {
    // A copy, because remove changes the list. A callback may have moved a later child elsewhere,
    // so the parent is checked.
    const auto walk = children();
    for (auto& child : walk)
        if (child->parent_ == this) child->remove();
}

// Sorts only when a change has spoiled the order. The result is the list itself, so a walk that
// runs callbacks needs a copy.
const std::vector<NodePtr>& Node::children() const {
    if (!sorted_) {
        std::sort(children_.begin(), children_.end(), [](const NodePtr& a, const NodePtr& b) {
            return a->z_ != b->z_ ? a->z_ < b->z_ : a->arrival_ < b->arrival_;
        });
        sorted_ = true;
    }
    return children_;
}

void Node::setZ(int z) {
    if (z_ == z) return;
    z_ = z;
    if (parent_) parent_->sorted_ = false;
}

void Node::setName(std::string_view name) {
    const bool indexed = parent_ && parent_->index_;
    if (indexed) parent_->index_->erase(*this);
    name_ = name;
    if (indexed) parent_->index_->insert(*this);
}

void Node::setTag(int tag) {
    const bool indexed = parent_ && parent_->index_;
    if (indexed) parent_->index_->erase(*this);
    tag_ = tag;
    if (indexed) parent_->index_->insert(*this);
}

Node* Node::child(std::string_view name) const {
    if (name.empty()) return nullptr;
    // Both ways return the child that was added first, whatever its z.
    if (children_.size() <= fewChildren) return firstOf([&](Node& node) { return node.name_ == name; });
    return Index::first(index().names, name);
}

Node* Node::child(int tag) const {
    if (tag == -1) return nullptr;
    if (children_.size() <= fewChildren) return firstOf([&](Node& node) { return node.tag_ == tag; });
    return Index::first(index().tags, tag);
}

template <class Fits>
Node* Node::firstOf(Fits fits) const {
    Node* first = nullptr;
    for (auto& child : children_)
        if (fits(*child) && (!first || child->arrival_ < first->arrival_)) first = child.get();
    return first;
}

// Built at the first lookup that needs it; from then on addNode, takeOut, setName and setTag keep
// it current.
Node::Index& Node::index() const {
    if (!index_) {
        index_ = std::make_unique<Index>();
        for (auto& child : children_) index_->insert(*child);
    }
    return *index_;
}

Node* Node::find(std::string_view name) const {
    return search(name, [](Node&) { return true; });
}

Node* Node::search(std::string_view name, bool (*fits)(Node&)) const {
    // Goes level by level, so the nearest match wins. The list grows during the loop, so it is
    // walked by index.
    std::vector<const Node*> level{this};
    for (std::size_t i = 0; i < level.size(); ++i)
        for (auto& child : level[i]->children()) {
            if (child->name_ == name && fits(*child)) return child.get();
            if (!child->children_.empty()) level.push_back(child.get());
        }
    return nullptr;
}

void missingControl(const Node& below, std::string_view name, const char* kind) {
    std::string path;
    // Unnamed nodes are left out: "list" in an unnamed node in "menu" gives "menu/list".
    for (const Node* node = &below; node; node = node->parent())
        if (!node->name().empty()) path = node->name() + (path.empty() ? "" : "/") + path;
    int failed = 0;
    const std::unique_ptr<char, void (*)(void*)> plain(abi::__cxa_demangle(kind, nullptr, nullptr, &failed), std::free);
    throw std::runtime_error("no " + std::string(failed ? kind : plain.get()) + " \"" + std::string(name) +
                             "\" below \"" + path + '"');
}

// ---- copies

NodePtr Node::clone() const {
    NodePtr twin = copy();
    copyBasics(*twin);
    // Adds the children in drawing order, so their new arrivals keep it among equal z.
    for (auto& child : children()) twin->addNode(child->clone(), child->z_);
    return twin;
}

void Node::copyBasics(Node& to) const {
    to.setName(name_);
    to.setTag(tag_);
    to.setZ(z_);
    to.position_ = position_;
    to.anchor_ = anchor_;
    to.scale_ = scale_;
    to.skew_ = skew_;
    to.size_ = size_;
    to.rotation_ = rotation_;
    to.timeScale_ = timeScale_;
    to.shader_ = shader_;
    to.deepShader_ = deepShader_;
    to.color_ = color_;
    to.visible_ = visible_;
    to.drawn_ = drawn_;
    to.touchable_ = touchable_;
    to.cascadeOpacity_ = cascadeOpacity_;
    to.cascadeColor_ = cascadeColor_;
}

// ---- place

void Node::setShader(std::string_view program, bool deep) {
    shader_ = programName(program);
    deepShader_ = deep;
}

Transform Node::transform() const {
    constexpr double degree = std::numbers::pi / 180;
    double a = scale_.x, b = 0, c = 0, d = scale_.y;
    if (skew_ != Vec2{}) {
        c = std::tan(skew_.x * degree) * scale_.y;
        b = std::tan(skew_.y * degree) * scale_.x;
    }
    if (rotation_ != 0) {
        const double cos = std::cos(rotation_ * degree), sin = std::sin(rotation_ * degree);
        // The pair is complete before a and b change, so b still uses the old a. With y up, 90
        // degrees turns the x axis to (0, -1), which is clockwise.
        std::tie(a, b) = std::pair(cos * a + sin * b, cos * b - sin * a);
        std::tie(c, d) = std::pair(cos * c + sin * d, cos * d - sin * c);
    }
    // The anchor lands on the position: a plain node of 100 by 40, anchored in its middle at (200,
    // 100), has its lower left corner at (150, 80).
    const Vec2 pivot{anchor_.x * size_.width, anchor_.y * size_.height};
    return {a, c, position_.x - a * pivot.x - c * pivot.y, b, d, position_.y - b * pivot.x - d * pivot.y};
}

Transform Node::worldTransform() const {
    Transform to = transform();
    for (const Node* above = parent_; above; above = above->parent_) to = above->transform() * to;
    return to;
}

Rect Node::worldBox() const {
    const Transform to = worldTransform();
    // All corners count, because a rotation can make any of them the outermost.
    const Vec2 corners[] = {to({0, 0}), to({size_.width, 0}), to({0, size_.height}), to({size_.width, size_.height})};
    Vec2 low = corners[0], high = corners[0];
    for (const Vec2 corner : corners) {
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

bool Node::holds(Vec2 world) const {
    return size_.width > 0 && size_.height > 0 && Rect{0, 0, size_.width, size_.height}.contains(toNode(world));
}

bool Node::contains(Vec2 world) const {
    if (!holds(world)) return false;
    for (const Node* above = parent_; above; above = above->parent_)
        if (above->clips() && !above->holds(world)) return false;
    return true;
}

// ---- life

host::Life Node::life() const {
    // Made at the first request; after cleanup the result is empty.
    if (!life_ && !cleaned_) life_ = std::make_shared<char>();
    return life_;
}

// The flags are set before the callbacks run, so that each event comes once whatever a callback does to the tree.

void Node::enter() {
    if (running_) return;
    running_ = true;
    // Work added before the node ran is listed with the director now.
    if (work_ && !work_->entries.empty()) director().list(*this);
    host::guarded("enter", [this] { onEnter(); });
    entered();
    forEachChild([](Node& child) { child.enter(); }, &Node::running_);
}

void Node::finishEnter() {
    if (settled_ || !running_) return;
    settled_ = true;
    host::guarded("enter", [this] { onEnterTransitionFinish(); });
    forEachChild([](Node& child) { child.finishEnter(); }, &Node::settled_);
}

void Node::startExit() {
    if (!settled_) return;
    settled_ = false;
    host::guarded("exit", [this] { onExitTransitionStart(); });
    forEachChild([](Node& child) { child.startExit(); });
}

void Node::exit() {
    if (!running_) return;
    running_ = false;
    director().unlist(*this);
    host::guarded("exit", [this] { onExit(); });
    exited();
    forEachChild([](Node& child) { child.exit(); });
}

void Node::cleanup() {
    if (cleaned_) return;
    cleaned_ = true;
    host::guarded("cleanup", [this] { onCleanup(); });
    cleaned();
    life_.reset();
    if (work_) {
        stopAll();
        work_->dropTouches();
        work_->backKey = nullptr;
    }
    entered.clear();
    exited.clear();
    cleaned.clear();
    forEachChild([](Node& child) { child.cleanup(); });
}

// Walks over a copy, as long as `flag` of this node is set.
template <class Work>
void Node::forEachChild(Work work, bool Node::*flag) {
    if (children_.empty()) return;
    // Children added by a callback aren't in this copy; addNode brings them to the right stage
    // itself.
    const auto walk = children();
    for (auto& child : walk) {
        if (flag && !(this->*flag)) return;
        if (child->parent_ == this) work(*child);
    }
}

}  // namespace stage
