#pragma once
#include "host/files.h"
#include "programs/checkout.h"
#include "stage/director.h"
#include "stage/layout.h"

namespace bench {

// An empty scene on the stage, for as long as this lives. Layouts can be loaded.
class EmptyScene {
public:
    EmptyScene() {
        host::files::appendSearchPath(checkout::res());
        stage::director().replaceScene(std::make_shared<stage::Node>());
    }
    ~EmptyScene() {
        stage::director().replaceScene(nullptr);
        stage::director().step(0);
        stage::forgetLayouts();
    }
    EmptyScene(const EmptyScene&) = delete;

    stage::Node* operator->() const { return stage::director().scene(); }
};

}  // namespace bench
