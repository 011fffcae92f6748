/*
 * Stretches the "rank_row" layout to the given width and fills it from an entry, hiding or moving
 * the pieces that the entry doesn't need.
 */
#include "kit/RankRow.h"

RankRow::RankRow(double width, const Entry& entry) {
    constexpr double margin = 16;
    Node& layout = LoadUI("rank_row");
    for (Node* node : {static_cast<Node*>(this), &layout, &ui("ground"), &ui("own")}) node->setSize({width, height()});
    ui("own").setVisible(entry.own);

    setText("rank", entry.rank > 0 ? std::to_string(entry.rank) : "-");
    for (int place = 1; place <= 3; ++place) ui("medal_" + std::to_string(place)).setVisible(entry.rank == place);

    Image& picture = ui<Image>("picture");
    picture.setPath(entry.picture);
    if (entry.picture.empty()) ui("names").setPosition(ui("names").position() - Vec2{picture.width(), 0});
    // A name without a second line goes into a label of its own.
    setText(entry.below.empty() ? "name_alone" : "name", entry.name);
    setText("below", entry.below);

    Node& half = rightHalf();
    half.setSize({width / 2 - margin, half.height()});
    half.setPosition(width / 2, half.position().y);
    // The layout's figure serves as a pattern: it is taken out of the row, and a clone is added
    // for each column.
    const NodePtr sample = ui("figure").detach();
    // The lower bound of 1 avoids dividing by zero. A width of 632 leaves 632 / 2 - 16 = 300, so
    // three figures get 100 each, centred at 50, 150 and 250.
    const double room = half.width() / static_cast<double>(std::max<std::size_t>(entry.figures.size(), 1));
    for (double x = room / 2; const std::string& figure : entry.figures) {
        auto& label = static_cast<Label&>(*half.add(sample->clone()));
        label.setText(figure);
        label.setPosition(std::exchange(x, x + room), half.height() / 2);
    }
}
