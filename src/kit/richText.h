#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "kit/ui.h"

// Texts with a small markup: "|" cuts a text into pieces, and a mark colours the piece it stands in or ends the line:
//     需要|<#201,72,58#>官府12级|才能建造
//     第一行|<#\n#>|第二行
namespace gameTools {

// Makes text that a player wrote safe to be put into a text with markup: it shows as it was typed.
std::string literal(std::string_view text);

// Returns a text without its marks.
std::string plainText(std::string_view markup);

// The style of a text that replaces no label.
struct RichPro {
    double fontSize = 22, width = 0, height = 0;
};

class MarkupText : public RichText {
public:
    MarkupText(std::string_view text, Label& mode, std::optional<Color> color);
    MarkupText(std::string_view text, const RichPro& pro, std::optional<Color> color);

    void setRichText(std::string_view text);
    // The box in which the text wraps. A missing width or height is taken from the replaced label; a free text keeps
    // its own.
    void setRichSize(std::optional<double> width = {}, std::optional<double> height = {});
    Size getRichSize() const { return textSize(); }
    Size getRealSize() const;  // size of the text as one plain label, wrapped at this width
    // The pieces of the text, each mark as a piece of its own between "|". Used to type a text out letter by letter.
    std::vector<std::string> getCutStr() const;

private:
    std::string text_;
    stage::TextStyle style_;
    RichPro pro_;
    std::weak_ptr<Node> mode_;  // the replaced label
};

// Hides a label and shows the text in its place and style.
MarkupText* createRichText(Label& mode, std::string_view text, std::optional<Color> color = {});
std::shared_ptr<MarkupText> createNoModeRichText(std::string_view text, const RichPro& pro,
                                                 std::optional<Color> color = {});

}  // namespace gameTools
