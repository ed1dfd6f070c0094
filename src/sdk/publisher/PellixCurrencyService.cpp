/*
 * Converts prices to dollars with rates kept per currency in a resident State. ConvertToUSD
 * returns a USD amount as it is and uses a kept rate when it finds one; otherwise
 * GetCurrencyToUSDRate sends a request, and the conversion follows when the answer arrives. A
 * usable answer fills State on the way, so later conversions of that currency need no request.
 */
#include "sdk/publisher/PellixCurrencyService.h"

#include <cmath>
#include <map>
#include <stdexcept>

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/base/Json.h"
#include "engine/base/Text.h"
#include "sdk/publisher/Config.h"
#include "sdk/publisher/RESTRequest.h"

namespace Ambercrest {
namespace {

struct State : Tracked {
    std::map<std::string, double> Conversions;  // rates by currency
};

// In whole cents; what lies halfway goes to the even one.
double Convert(double value, double rate) {
    // The rate is units per dollar, hence the division: 5 at a rate of 0.9 is about 555.56 cents,
    // which rounds to 556 and gives 5.56.
    return std::nearbyint(value / rate * 100) / 100;
}

}  // namespace

IBinOnce<double> PellixCurrencyService::ConvertToUSD(double value, const std::string& currencyCode) {
    const std::string currency = ToUpper(currencyCode);
    const BinOnce<double> dollars;
    const auto& rates = Engine::Resident<State>().Conversions;
    if (currency == "USD") {
        dollars.CompleteTrue(value);
    } else if (const auto rate = rates.find(currency); rate != rates.end()) {
        dollars.CompleteTrue(Convert(value, rate->second));
    } else {
        return GetCurrencyToUSDRate(currency).MapTrue([value](double rate) { return Convert(value, rate); });
    }
    return dollars;
}

IBinOnce<double> PellixCurrencyService::GetCurrencyToUSDRate(const std::string& currencyCode) {
    const std::string token = Config::GetKey({"other", "pellix", "api_key"}).value_or("");
    return RESTRequest::Get(Config::Host("currency") + "/pellix/v1/" + ToUpper(currencyCode),
                            {{"Content-Type", "application/json"}, {"Authorization", "Bearer " + token}})
        .Map([](const RESTRequest::Result::Outcome& answer) -> IBinOnce<double>::Outcome {
            if (!answer.True) return {.False = Nothing()};
            Json value;
            try {
                value = Json::Parse(*answer.True);
            } catch (const std::runtime_error&) {  // no rate then
            }
            const double rate = std::as_const(value)["rate"].AsDouble();
            // Written as a negation so that NaN is turned down along with zero and negatives;
            // Convert divides by what passes here.
            if (!(rate > 0)) {
                Console::Warning("The currency service has sent no rate");
                return {.False = Nothing()};
            }
            // Upper case, because ConvertToUSD looks its currency up in that form.
            const std::string currency = ToUpper(std::as_const(value)["currency_code"].AsString());
            Engine::Resident<State>().Conversions[currency] = rate;
            return {.Status = true, .True = rate};
        });
}

}  // namespace Ambercrest
