/*
 * Confirming calls handBack before close, while the window is still open.
 */
#include "kit/Picker.h"

Picker::Picker(std::string_view layout, std::string_view confirmButton) {
    loadUI(layout);
    closeOn("btn_close");
    actOn(confirmButton, [this] {
        handBack();
        close();
    });
}
