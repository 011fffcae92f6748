#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <utility>
#include <vector>

#include "host/signal.h"
#include "stage/action.h"
#include "stage/geometry.h"
#include "stage/touch.h"

// The tree of everything that is shown. A node belongs to its parent; pointers to it are good until it is removed, and
// for the rest of that frame: what is removed is let go only when the frame has ended, so any callback may remove its
// own node, window or scene.
namespace stage {

class Canvas;
class Node;
using NodePtr = std::shared_ptr<Node>;

class Node : public std::enable_shared_from_this<Node> {
public:
    Node();
    virtual ~Node();
    Node(const Node&) = delete;
    Node& operator=(const Node&) = delete;
    static int alive();  // how many exist: once the stage is empty there should be none

    // ---- the tree
    template <class T>
    T* add(std::shared_ptr<T> child, int z) {
        T* raw = child.get();
        addNode(std::move(child), z);
        return raw;
    }
    template <class T>
    T* add(std::shared_ptr<T> child) {
        const int z = child ? child->z() : 0;
        return add(std::move(child), z);
    }
    template <class T, class... Args>
    T* make(Args&&... args) {
        return add(std::make_shared<T>(std::forward<Args>(args)...));
    }

    void remove();     // for good: exit, cleanup; its actions, timers, handlers and subscribers end
    NodePtr detach();  // for now: it leaves the tree with all it has, and may be added again
    void removeChildren();
    Node* parent() const { return parent_; }
    // In the order of drawing: by z, equal ones by order of adding. Walk a copy where children may come or go.
    const std::vector<NodePtr>& children() const;
    bool running() const { return running_; }  // part of the running scene

    Node* child(std::string_view name) const;  // among the children the one added first, or nothing
    Node* child(int tag) const;
    Node* find(std::string_view name) const;  // in the whole subtree, nearest to the root first, or nothing
    // The control of that name and kind somewhere below. A missing one is an error that names the layout.
    template <class T = Node>
    T& get(std::string_view name) const;

    // A copy of this node and all below it, with names, texts and touch flags; without callbacks, actions and timers.
    NodePtr clone() const;

    const std::string& name() const { return name_; }
    void setName(std::string_view name);
    int tag() const { return tag_; }
    void setTag(int tag);
    int z() const { return z_; }
    void setZ(int z);

    // ---- place and look
    Vec2 position() const { return position_; }
    void setPosition(Vec2 place) { position_ = place; }
    void setPosition(double x, double y) { position_ = {x, y}; }
    Size size() const { return size_; }
    virtual void setSize(Size size) { size_ = size; }
    double width() const { return size_.width; }
    double height() const { return size_.height; }
    Vec2 anchor() const { return anchor_; }  // the point of the node, 0 to 1, about which it turns and scales
    void setAnchor(Vec2 anchor) { anchor_ = anchor; }
    void setAnchor(double x, double y) { anchor_ = {x, y}; }
    double scaleX() const { return scale_.x; }
    double scaleY() const { return scale_.y; }
    void setScale(double both) { scale_ = {both, both}; }
    void setScale(double x, double y) { scale_ = {x, y}; }
    double rotation() const { return rotation_; }
    void setRotation(double degrees) { rotation_ = degrees; }
    void setSkew(double x, double y) { skew_ = {x, y}; }

    bool visible() const { return visible_; }
    void setVisible(bool visible) { visible_ = visible; }
    // Leaves the subtree out of drawing while its actions and touches go on.
    void setDrawn(bool drawn) { drawn_ = drawn; }
    bool drawn() const { return drawn_; }
    int opacity() const { return color_.a; }
    void setOpacity(int opacity) { color_.a = static_cast<std::uint8_t>(std::clamp(opacity, 0, 255)); }
    Color color() const { return color_; }  // its alpha is the opacity
    void setColor(Color color) { color_ = {color.r, color.g, color.b, color_.a}; }
    // Whether children take part in colour and opacity: opacity yes, colour no, unless said otherwise.
    void setCascade(bool opacity, bool color) { cascadeOpacity_ = opacity, cascadeColor_ = color; }
    // Grey, dark, blurred ...: draws this node through a named program; "" is the ordinary one. `deep` takes all below
    // too. What is below with a program of its own keeps that.
    virtual void setShader(std::string_view program, bool deep = false);
    const std::string& shader() const { return *shader_; }

    virtual Transform transform() const;  // into the parent's plane
    Transform worldTransform() const;
    Vec2 toWorld(Vec2 inside) const { return worldTransform()(inside); }
    Vec2 toNode(Vec2 world) const { return worldTransform().inverse()(world); }
    Rect worldBox() const;            // the upright box around this node on the screen
    bool contains(Vec2 world) const;  // inside its size, and not cut off by a clipping ancestor

    // ---- time
    // Each gives an id for stop(); all end with the node, and stand still while it is out of the running scene.
    // What begins within a frame's step goes on with the next one.
    int run(Action action, int tag = 0);
    int later(double seconds, std::function<void()> work);
    // First after `seconds`; 0: every frame. At most one call a frame: beats that a stall swallowed are left out, the
    // rest keep the beat.
    int every(double seconds, std::function<void()> work);
    int eachFrame(std::function<void(double seconds)> work);
    void stop(int id);
    void stopTagged(int tag);
    void stopAll();
    bool isRunning(int id) const;
    bool isRunningTagged(int tag) const;
    void setTimeScale(double scale) { timeScale_ = scale; }  // for this node and all below it; 0 stands still

    // ---- touch and keys
    int onTouch(TouchHandler handler);
    void offTouch(int id);
    void setTouchable(bool touchable) { touchable_ = touchable; }  // false: handlers of this node are not asked
    bool touchable() const { return touchable_; }
    // Called when the back key is let go, topmost node first; true ends it.
    void onBackKey(std::function<bool()> handler);

    // ---- life
    // Good from the constructor to the cleanup: bind callbacks to it that must not come to the dead.
    host::Life life() const;
    // Wraps a callback so that it does nothing once this node is gone.
    template <class Work>
    auto bound(Work work) const {
        return [life = life(), work = std::move(work)](auto&&... args) mutable {
            if (auto alive = life.lock()) work(std::forward<decltype(args)>(args)...);
        };
    }
    host::Signal<> entered, exited, cleaned;

protected:
    virtual void onEnter() {}
    virtual void onEnterTransitionFinish() {}
    virtual void onExitTransitionStart() {}
    virtual void onExit() {}
    virtual void onCleanup() {}
    virtual void draw(Canvas&) {}       // itself, below its children
    virtual void drawAfter(Canvas&) {}  // above its children: ends what draw began (a clip, a target)
    virtual bool clips() const { return false; }
    // A new node of the same class with the same look; clone() adds the children.
    virtual NodePtr copy() const { return std::make_shared<Node>(); }
    void copyBasics(Node& to) const;

private:
    friend class Director;
    friend class ActionRun;
    friend struct Painter;
    struct Running;  // actions, timers and handlers: most nodes have none
    struct Index;    // finds children by name and tag once there are many

    void addNode(NodePtr child, int z);
    void takeOut();
    void enter();
    void finishEnter();
    void startExit();
    void exit();
    void cleanup();
    Running& work();
    int start(Action action, std::unique_ptr<ActionRun> run, int tag);
    bool holds(Vec2 world) const;
    Node* search(std::string_view name, bool (*fits)(Node&)) const;
    Index& index() const;
    template <class Fits>
    Node* firstOf(Fits fits) const;
    template <class Work>
    void forEachChild(Work work, bool Node::*flag = nullptr);

    // Drawing reads the members in this order: the often read ones lie close together.
    mutable std::vector<NodePtr> children_;
    Node* parent_ = nullptr;
    std::unique_ptr<Running> work_;
    Vec2 position_, anchor_, scale_{1, 1}, skew_;
    Size size_;
    double rotation_ = 0, timeScale_ = 1;
    const std::string* shader_;
    Color color_;
    bool visible_ = true, drawn_ = true, touchable_ = true, deepShader_ = false;
    bool cascadeOpacity_ = true, cascadeColor_ = false;
    mutable bool sorted_ = true;
    bool running_ = false, settled_ = false, cleaned_ = false;
    int z_ = 0, tag_ = -1;
    std::uint32_t arrival_ = 0;
    std::string name_;
    mutable std::unique_ptr<Index> index_;
    mutable std::shared_ptr<const void> life_;
};

[[noreturn]] void missingControl(const Node& below, std::string_view name, const char* kind);

template <class T>
T& Node::get(std::string_view name) const {
    if (Node* found =
            search(name, [](Node& node) { return std::is_same_v<T, Node> || dynamic_cast<T*>(&node) != nullptr; }))
        return dynamic_cast<T&>(*found);
    missingControl(*this, name, typeid(T).name());
}

}  // namespace stage
