/*
 * Shows the update scene's question, progress and new package popup.
 */
#include "tests/pictures/gallery.h"
#include "update/Lang.h"
#include "update/UpdateLayer.h"

namespace update_pictures {

update::UpdateLayer& updateScene() {
    const auto layer = std::make_shared<update::UpdateLayer>();
    // The scene manager shares ownership of the layer, which keeps the returned reference valid
    // after the local pointer is gone.
    g_sceneManager->add(SceneManager::ui, layer);
    return *layer;
}

void nothing() {}

SCREEN(update_question) {
    std::string question(update::lang().newVesion);
    updateScene().showPopup(question.replace(question.find("%s"), 2, "12.4MB"), nothing, nothing);
}

SCREEN(update_progress) { updateScene().updateLoading(62); }

SCREEN(update_new_package) { updateScene().showPopup(update::lang().newMajorVesion, nothing); }

}  // namespace update_pictures
