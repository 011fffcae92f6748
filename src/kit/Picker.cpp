#include "kit/Picker.h"

#include "core/musicManager.h"

Picker::Picker(std::string_view layout, std::string_view confirmButton) {
    loadUI(layout);
    closeOn("btn_close");
    regBtnCallback(confirmButton, [this] {
        g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
        handBack();
        close();
    });
}
