#pragma once
#include <type_traits>

// One of the client's shared modules, reached everywhere through its `g_` pointer while the registry that holds it
// lives.
template <auto& global>
struct Module : std::remove_pointer_t<std::remove_reference_t<decltype(global)>> {
    Module() { global = this; }
    ~Module() { global = nullptr; }
};
