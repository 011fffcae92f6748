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

// Letters that a player wrote, to be put into a text with markup: shown as they were typed.
std::string literal(std::string_view text);

// The letters that are left when the marks are taken out.
std::string plainText(std::string_view markup);

// Where there is no label to take the looks of.
struct RichPro {
    double fontSize = 22, width = 0, height = 0;
};

class MarkupText : public RichText {
public:
    MarkupText(std::string_view text, Label& mode, std::optional<Color> color);
    MarkupText(std::string_view text, const RichPro& pro, std::optional<Color> color);

    void setRichText(std::string_view text);
    // The wrapping box. Without a width or height those of the label it stands for; a free-standing text keeps its own.
    void setRichSize(std::optional<double> width = {}, std::optional<double> height = {});
    Size getRichSize() const { return textSize(); }
    Size getRealSize() const;  // what the text needs as one plain label, wrapped at this width
    // The text's pieces as they were written, one with a mark between "|": what a text is typed out by.
    std::vector<std::string> getCutStr() const;

private:
    std::string text_;
    stage::TextStyle style_;
    RichPro pro_;
    std::weak_ptr<Node> mode_;  // the label it stands for
};

// Puts the text in the place of a label, which is hidden, and looks like it.
MarkupText* createRichText(Label& mode, std::string_view text, std::optional<Color> color = {});
std::shared_ptr<MarkupText> createNoModeRichText(std::string_view text, const RichPro& pro,
                                                 std::optional<Color> color = {});

}  // namespace gameTools
