#pragma once
#include "stage/widgets/scroll_view.h"

namespace stage {

// Rows below each other (or side by side) in a scroll view. Whatever comes or goes, what the reader looks at stays
// where it is. Only rows on screen are drawn.
class ListView : public ScrollView {
public:
    ListView() = default;
    explicit ListView(Size size) : ListView() { setSize(size); }

    template <class T>
    T* append(std::shared_ptr<T> row) {
        return insert(count(), std::move(row));
    }
    template <class T>
    T* insert(int index, std::shared_ptr<T> row) {
        T* raw = row.get();
        insertNode(index, std::move(row));
        return raw;
    }
    void removeRow(int index);
    void clear();  // ends the filling too

    int count() const { return static_cast<int>(rows().size()); }
    Node* row(int index) const;  // nothing when there is none
    int indexOf(const Node* row) const;
    const std::vector<NodePtr>& rows() const { return holder().children(); }

    void setSize(Size size) override;
    void setGap(double gap);
    void setSideways(bool sideways);  // rows side by side, dragged across
    // Sets the rows out anew, after one of them changed its size.
    void arrange();
    void showRow(int index, double seconds = 0);  // brings its upper end to the top

    // Adds one row a frame, made when its turn comes, until there are `count` of them or makeRow gives nothing.
    void fill(int count, std::function<NodePtr(int index)> makeRow, std::function<void()> done = {});
    void stopFilling();
    bool filling() const { return filling_ != 0; }

    host::Signal<int> selected;  // a row was tapped, itself or a control in it; comes before the control's own callback

protected:
    NodePtr copy() const override;
    void contentMoved() override;
    void tapped(Vec2 place) override;

private:
    struct Hold {  // a row and where it is seen
        const Node* row = nullptr;
        Vec2 seen;
    };
    Node& holder() const;  // of the rows; whatever else moves with them is put into content()
    void insertNode(int index, NodePtr row);
    Hold firstSeen() const;
    void setOut(const Hold& hold, int from = 0);  // the rows from there on
    void drawSeen(int from);
    Rect placeOf(const Node& row) const;

    double gap_ = 0;
    bool sideways_ = false;
    int filling_ = 0;
};

}  // namespace stage
