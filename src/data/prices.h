#pragma once
#include <optional>

// The prices that a player sees and pays. The rows of the cost table hold most amounts whole, but those of goods and of
// workshop places hold a tenth. Only the functions here know which, so no other folder reads these amounts.
namespace data {

struct Cost;

struct Amount {
    int currency{};  // Consts::AllCurrencyType
    long long num{};
};

Amount priceOfRow(int id);                           // by the row's id; amount 0 for an unknown one
std::optional<Amount> priceOf(int costId);           // from the first row of that cost
std::optional<Amount> priceOf(int costId, int nth);  // for the nth purchase

Amount goodsPrice(const Cost& row);
std::optional<Amount> goodsPrice(int costId);  // from the first row of that cost

}  // namespace data
