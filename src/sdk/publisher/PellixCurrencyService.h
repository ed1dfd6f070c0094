#pragma once

#include <string>

#include "sdk/publisher/Once.h"

namespace Ambercrest {

// Turns prices of any currency into US dollars. It asks the publisher for the rate of a currency once.
class PellixCurrencyService {
public:
    // Ends badly when the rate can't be found out.
    static IBinOnce<double> ConvertToUSD(double value, const std::string& currencyCode);
    // Units of the currency for a dollar.
    static IBinOnce<double> GetCurrencyToUSDRate(const std::string& currencyCode);
};

}  // namespace Ambercrest
