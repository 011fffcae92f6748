#pragma once
#include <type_traits>

// One of the client's shared modules. A module with state is a class with a global pointer
// (`g_sceneManager->setScene(…)`), which is declared beside the class and valid while the registry (app/registry.h)
// lives. A module without state is a namespace of functions. Private state of a namespace is a `constinit
// host::Fresh<State>` in its source file. No static initialiser does work.
template <auto& global>
struct Module : std::remove_pointer_t<std::remove_reference_t<decltype(global)>> {
    Module() { global = this; }
    ~Module() { global = nullptr; }
};
