#include "core/formula.h"

#include <charconv>
#include <cmath>
#include <stdexcept>
#include <unordered_map>

#include "host/log.h"

namespace formula {
namespace {
struct Fault : std::runtime_error {
    using runtime_error::runtime_error;
};

// A parsed formula is a list of steps over a stack of numbers.
struct Step {
    char kind;  // 'n' number, 'v' variable, 'f' floor, 'm' the largest of `count`, or one of + - * /
    double number = 0;
    std::string name, field;
    std::size_t count = 0;
};
using Program = std::vector<Step>;

class Parser {
public:
    explicit Parser(std::string_view text) : rest_(text) {}

    Program run() {
        if (peek() == 0) return {};
        expression();
        if (peek() != 0) throw Fault("unexpected '" + std::string(rest_) + "'");
        return std::move(program_);
    }

private:
    char peek() {
        rest_.remove_prefix(std::min(rest_.find_first_not_of(" \t\r\n"), rest_.size()));
        return rest_.empty() ? 0 : rest_.front();
    }
    bool take(char sign) {
        if (peek() != sign) return false;
        rest_.remove_prefix(1);
        return true;
    }
    void need(char sign) {
        if (!take(sign)) throw Fault(std::string("'") + sign + "' is missing before '" + std::string(rest_) + "'");
    }

    void expression() {
        if (++depth_ > 50) throw Fault("too many parentheses");
        term();
        for (char sign = peek(); take('+') || take('-'); sign = peek()) {
            term();
            program_.push_back({sign});
        }
        --depth_;
    }

    void term() {
        factor();
        for (char sign = peek(); take('*') || take('/'); sign = peek()) {
            factor();
            program_.push_back({sign});
        }
    }

    void factor() {
        if (take('(')) {
            expression();
            need(')');
        } else if (peek() >= '0' && peek() <= '9') {
            number();
        } else {
            nameOrCall();
        }
    }

    void number() {
        double number = 0;
        const auto end =
            std::from_chars(rest_.data(), rest_.data() + rest_.size(), number, std::chars_format::fixed).ptr;
        rest_.remove_prefix(static_cast<std::size_t>(end - rest_.data()));
        program_.push_back({'n', number});
    }

    std::string word() {
        peek();
        const auto part = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; };
        const auto length = static_cast<std::size_t>(std::ranges::find_if_not(rest_, part) - rest_.begin());
        if (length == 0) throw Fault("a value is missing before '" + std::string(rest_) + "'");
        std::string word(rest_.substr(0, length));
        rest_.remove_prefix(length);
        return word;
    }

    void nameOrCall() {
        const std::string name = word();
        const std::string field = take('.') ? word() : "";
        if (name != "math") {
            program_.push_back({'v', 0, name, field});
            return;
        }
        const bool floor = field == "floor";
        if (!floor && field != "max") throw Fault("there is no function math." + field);
        need('(');
        std::size_t count = 0;
        do {
            expression();
            ++count;
        } while (!floor && take(','));
        need(')');
        program_.push_back({floor ? 'f' : 'm', 0, "", "", count});
    }

    std::string_view rest_;
    Program program_;
    int depth_ = 0;
};

double lookUp(const Step& step, const Variables& variables) {
    const auto found = std::ranges::find(variables, step.name, [](const auto& variable) { return variable.first; });
    if (found == variables.end()) throw Fault("there is no '" + step.name + "'");
    if (const double* number = std::get_if<double>(&found->second); number && step.field.empty()) return *number;
    if (const Record* record = std::get_if<Record>(&found->second))
        if (const auto field = record->find(step.field); field != record->end()) return field->second;
    throw Fault("there is no '" + step.name + "." + step.field + "'");
}

double run(const Program& program, const Variables& variables) {
    std::vector<double> stack;
    const auto pop = [&] {
        const double top = stack.back();
        stack.pop_back();
        return top;
    };
    for (const Step& step : program) {
        if (step.kind == 'n' || step.kind == 'v') {
            stack.push_back(step.kind == 'n' ? step.number : lookUp(step, variables));
            continue;
        }
        double last = pop();
        switch (step.kind) {
            case '+':
                last = pop() + last;
                break;
            case '-':
                last = pop() - last;
                break;
            case '*':
                last = pop() * last;
                break;
            case '/':
                last = pop() / last;
                break;
            case 'f':
                last = std::floor(last);
                break;
            case 'm':
                for (std::size_t i = 1; i < step.count; ++i) last = std::max(pop(), last);
        }
        stack.push_back(last);
    }
    return stack.back();
}

// Each text is parsed once; one that doesn't parse counts as empty from then on.
const Program& programOf(std::string_view text) {
    static std::unordered_map<std::string, Program> parsed;
    const auto [entry, isNew] = parsed.try_emplace(std::string(text));
    if (!isNew) return entry->second;
    try {
        entry->second = Parser(text).run();
    } catch (const Fault& fault) {
        host::warn("formula \"", text, "\": ", fault.what());
    }
    return entry->second;
}
}  // namespace

std::optional<double> value(std::string_view text, const Variables& variables) {
    const Program& program = programOf(text);
    if (program.empty()) return {};
    try {
        const double result = run(program, variables);
        if (std::isfinite(result)) return result;
        throw Fault("it divides by zero");
    } catch (const Fault& fault) {
        host::warnOnce("formula \"" + std::string(text) + "\": " + fault.what());
        return {};
    }
}

}  // namespace formula
