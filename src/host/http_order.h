#pragma once

namespace host::http {

// The place of the answer that is being handled among all that have come. While a blocking post waits, others come that
// are handled only after it, though they are older.
long long answerOrder();

// Whoever hears of an answer may ask for others and wait: once this ends, the first one is being handled again.
class Handling {
public:
    Handling() : order_(answerOrder()) {}
    ~Handling();
    Handling(const Handling&) = delete;

private:
    long long order_;
};

}  // namespace host::http
