#pragma once
#include "stage/widgets/scroll_view.h"

namespace stage {

// A scroll view with rows below each other, or side by side. When rows come or go, the rows that the reader looks at
// stay in place. Only rows on the screen are drawn.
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
    void clear();  // also ends the filling

    int count() const { return static_cast<int>(rows().size()); }
    Node* row(int index) const;  // null when there is no such row
    int indexOf(const Node* row) const;
    const std::vector<NodePtr>& rows() const { return holder().children(); }

    void setSize(Size size) override;
    void setGap(double gap);
    void setSideways(bool sideways);  // rows side by side, dragged across
    // Arranges the rows again after one of them has changed its size.
    void arrange();
    void showRow(int index, double seconds = 0);  // scrolls until the upper end of the row is at the top

    // Adds one row in each frame until there are `count` rows or makeRow returns nothing.
    void fill(int count, std::function<NodePtr(int index)> makeRow, std::function<void()> done = {});
    void stopFilling();
    bool filling() const { return filling_ != 0; }

    host::Signal<int> selected;  // raised when a row or a control in it is tapped, before the control's own callback

protected:
    NodePtr copy() const override;
    void contentMoved() override;
    void tapped(Vec2 place) override;

private:
    struct Hold {  // a row and its position on the screen
        const Node* row = nullptr;
        Vec2 seen;
    };
    Node& holder() const;  // parent of the rows; other things that scroll with them go into content()
    void insertNode(int index, NodePtr row);
    Hold firstSeen() const;
    void setOut(const Hold& hold, int from = 0);  // arranges the rows from that index on
    void drawSeen(int from);
    Rect placeOf(const Node& row) const;

    double gap_ = 0;
    bool sideways_ = false;
    int filling_ = 0;
};

}  // namespace stage
