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

// The tree of everything that is shown. A node belongs to its parent. Pointers to a removed node stay valid until the
// end of the frame, so any callback may remove its own node, window or scene.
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
    static int alive();  // number of existing nodes; 0 once the stage is empty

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

    // Removes the node for good, with exit and cleanup; its actions, timers, handlers and subscriptions end.
    void remove();
    NodePtr detach();  // takes the node out of the tree with everything it has; it may be added again
    void removeChildren();
    Node* parent() const { return parent_; }
    // The children in drawing order: by z, then by the order of adding. Walk over a copy when children may come or go.
    const std::vector<NodePtr>& children() const;
    bool running() const { return running_; }  // whether it is part of the running scene

    Node* child(std::string_view name) const;  // the child of that name that was added first, or nothing
    Node* child(int tag) const;
    // Searches the whole subtree, nearest to the root first; may return nothing.
    Node* find(std::string_view name) const;
    // Returns the control of that name and kind somewhere below this node. A missing control is an error that names the
    // layout.
    template <class T = Node>
    T& get(std::string_view name) const;

    // Copies this node and everything below it, with names, texts and touch flags, but without callbacks, actions and
    // timers.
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
    Vec2 anchor() const { return anchor_; }  // the point, from 0 to 1, about which the node turns and scales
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
    // Hides the subtree while its actions and touches go on.
    void setDrawn(bool drawn) { drawn_ = drawn; }
    bool drawn() const { return drawn_; }
    int opacity() const { return color_.a; }
    void setOpacity(int opacity) { color_.a = static_cast<std::uint8_t>(std::clamp(opacity, 0, 255)); }
    Color color() const { return color_; }  // its alpha is the opacity
    void setColor(Color color) { color_ = {color.r, color.g, color.b, color_.a}; }
    // Whether children inherit opacity and colour. By default they inherit the opacity and not the colour.
    void setCascade(bool opacity, bool color) { cascadeOpacity_ = opacity, cascadeColor_ = color; }
    // Draws this node through a named program, such as grey, dark or blurred; "" is the ordinary one. With `deep` it
    // also applies to the nodes below, except those with a program of their own.
    virtual void setShader(std::string_view program, bool deep = false);
    const std::string& shader() const { return *shader_; }

    virtual Transform transform() const;  // maps to the parent's plane
    Transform worldTransform() const;
    Vec2 toWorld(Vec2 inside) const { return worldTransform()(inside); }
    Vec2 toNode(Vec2 world) const { return worldTransform().inverse()(world); }
    Rect worldBox() const;            // upright box around this node on the screen
    bool contains(Vec2 world) const;  // inside its size, and not cut off by a clipping ancestor

    // ---- time
    // Each call returns an id for stop(). All of them end with the node, and pause while it is outside the running
    // scene. What begins during a frame's step continues with the next step.
    int run(Action action, int tag = 0);
    int later(double seconds, std::function<void()> work);
    // Calls back every `seconds`, or every frame for 0. There is at most one call in a frame: calls that were missed
    // during a stall are skipped, and the rhythm is kept.
    int every(double seconds, std::function<void()> work);
    int eachFrame(std::function<void(double seconds)> work);
    void stop(int id);
    void stopTagged(int tag);
    void stopAll();
    bool isRunning(int id) const;
    bool isRunningTagged(int tag) const;
    void setTimeScale(double scale) { timeScale_ = scale; }  // for this node and all nodes below it; 0 stops time

    // ---- touch and keys
    int onTouch(TouchHandler handler);
    void offTouch(int id);
    void setTouchable(bool touchable) { touchable_ = touchable; }  // with false the handlers of this node are not asked
    bool touchable() const { return touchable_; }
    // Called when the back key is released, topmost node first. Returning true ends the search.
    void onBackKey(std::function<bool()> handler);

    // ---- life
    // The life of this node, from its constructor to the cleanup. Bind a callback to it that must not run after the
    // node has gone.
    host::Life life() const;
    // Wraps a callback so that it does nothing after this node has gone.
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
    virtual void draw(Canvas&) {}  // draws itself, below its children
    // Called after the children, to end what draw() began, such as a clip or a target.
    virtual void drawAfter(Canvas&) {}
    virtual bool clips() const { return false; }
    // Makes a new node of the same class with the same look. clone() adds the children.
    virtual NodePtr copy() const { return std::make_shared<Node>(); }
    void copyBasics(Node& to) const;

private:
    friend class Director;
    friend class ActionRun;
    friend struct Painter;
    struct Running;  // actions, timers and handlers, which most nodes don't have
    struct Index;    // finds children by name and tag when there are many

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

    // The order of these members is for speed: drawing reads the first ones, which lie close together.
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
