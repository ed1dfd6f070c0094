/*
 * Routes each request by its path, exact for four services and by prefix for currencies, and
 * builds the reply on the spot, with nothing kept between calls. The key is checked before the
 * path, so a request without one gets 401 even where the path is unknown.
 */
#include "server/PublisherApi.h"

#include <map>
#include <stdexcept>

#include "engine/base/Crypto.h"
#include "engine/base/Files.h"
#include "engine/base/Guid.h"
#include "engine/base/Json.h"

namespace server {

using engine::Json;

namespace {

constexpr std::string_view Currency = "currency/pellix/v1/";

// The transparent std::less<> lets Answer look up a string_view without first making a string of
// it.
const std::map<std::string, double, std::less<>> Rates = {{"EUR", 0.92}, {"GBP", 0.79}, {"JPY", 156.5},
                                                          {"RUB", 91.4}, {"TRY", 34.2}, {"UAH", 41.3}};

}  // namespace

PublisherApi::Reply PublisherApi::Answer(const Request& request) const {
    if (request.Key.empty()) return {401, ""};
    if (request.Path == "registration/v3") return Register(request.Body);
    if (request.Path == "time/") {
        return {200, std::to_string((_now() - engine::DateTime::FromUnix(0)).Ticks / 10'000)};
    }
    if (request.Path == "legal/privacy.txt" || request.Path == "legal/terms.txt") {
        // Cuts off "legal" but keeps the slash, so "legal/terms.txt" reads "/terms.txt" under the
        // folder. A page that can't be read gives an empty body, still with 200.
        return {200, engine::ReadFile(_pagesFolder + std::string(request.Path.substr(5))).value_or("")};
    }
    if (request.Path.starts_with(Currency)) {
        const auto rate = Rates.find(request.Path.substr(Currency.size()));
        if (rate == Rates.end()) return {404, ""};
        if (!request.Authorization.starts_with("Bearer ")) return {401, ""};
        return {200, Json(Json::Object{{"currency_code", rate->first}, {"rate", rate->second}}).Write()};
    }
    return {404, ""};
}

// Request and answer both hold their data as JSON in Base64.
PublisherApi::Reply PublisherApi::Register(const std::string& body) const {
    try {
        const Json device =
            Json::Parse(engine::FromBase64(Json::Parse(body)["data"].AsString()).value_or(""));
        const std::string& id = device["primary_id"].AsString();
        if (id.empty()) return {400, ""};
        // The id is made from primary_id alone, so no list of devices has to be stored.
        const Json answer = Json::Object{{"xgdid", engine::Guid::FromName(id).ToDigits()},
                                         {"test_device", false},
                                         {"message", ""},
                                         {"error", ""},
                                         {"duration", 0.01}};
        return {200, Json(Json::Object{{"data", engine::ToBase64(answer.Write())}}).Write()};
    } catch (const std::runtime_error&) {
        return {400, ""};
    }
}

}  // namespace server
