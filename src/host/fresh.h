#pragma once
#include <utility>

namespace host {

// The part of Fresh that doesn't depend on the type of the state: a chain of all existing states, newest first.
class FreshBase {
public:
    constexpr FreshBase() = default;
    FreshBase(const FreshBase&) = delete;

    // Ends every state that was made since the last call, newest first.
    static void endAll() {
        while (FreshBase* state = made) {
            made = state->next;
            state->end();
        }
    }

protected:
    virtual void end() = 0;
    void remember() {
        next = made;
        made = this;
    }

private:
    static inline constinit FreshBase* made = nullptr;
    FreshBase* next = nullptr;
};

// State that is private to a source file: `constinit Fresh<State> name;`. It is made at first use and begins anew after
// a restart.
template <class State>
class Fresh : FreshBase {
public:
    constexpr Fresh() = default;

    State& operator*() {
        if (!state_) {
            state_ = new State();
            remember();
        }
        return *state_;
    }
    State* operator->() { return &**this; }

private:
    void end() override { delete std::exchange(state_, nullptr); }
    State* state_ = nullptr;
};

}  // namespace host
