#pragma once
#include <optional>

// What a player is shown and charged. No other folder reads the amounts of the cost table: most rows hold them whole,
// those of goods and of places in the workshop hold a tenth.
namespace data {

struct Cost;

struct Amount {
    int currency{};  // Consts::AllCurrencyType
    long long num{};
};

Amount priceOfRow(int id);                           // by the row's own id; nothing to pay for an unknown one
std::optional<Amount> priceOf(int costId);           // the first of its rows
std::optional<Amount> priceOf(int costId, int nth);  // of that purchase

Amount goodsPrice(const Cost& row);
std::optional<Amount> goodsPrice(int costId);  // the first of its rows

}  // namespace data
