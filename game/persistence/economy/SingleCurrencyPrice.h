#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Fields.h"

/// `diamonds` are the stars that the garage takes for car parts.
ENUM(CurrencyType, int, coins, qzdollars, diamonds)

/// The price of whatever is sold for one currency.
struct SingleCurrencyPrice {
    FIELDS(SingleCurrencyPrice, engine::Record, currency, cost)

    SingleCurrencyPrice() = default;
    SingleCurrencyPrice(int cost, CurrencyType currency) : currency(currency), cost(cost) {}

    CurrencyType currency = CurrencyType::coins;
    int cost = 0;
};
