#pragma once

#include "sdk/publisher/events/EconomyChange.h"
#include "sdk/publisher/events/Event.h"

namespace Ambercrest {

// What the library reports of purchases. A restoration is a purchase that the store delivers again.

struct IapEvent : Event {
    std::string PriceSku;  // the store's id of the goods
    std::string OfferSku;  // the offer that the game has made
    std::string TransactionId;

    Json::Object Fields() const override {
        return {{"PriceSku", PriceSku}, {"OfferSku", OfferSku}, {"TransactionId", TransactionId}};
    }
};

struct IapTransactionFilled : IapEvent {
    std::string Receipt;
    std::string CurrencyCode;
    Ambercrest::EconomyChange EconomyChange;
    double Price = 0;
    bool Featured = false;
    bool IsTest = false;

    Json::Object Fields() const override {
        Json::Object fields = IapEvent::Fields();
        fields.insert(fields.end(), {{"Receipt", Receipt},
                                     {"CurrencyCode", CurrencyCode},
                                     {"EconomyChange", EconomyChange.Write()},
                                     {"Price", Price},
                                     {"Featured", Featured},
                                     {"IsTest", IsTest}});
        return fields;
    }
};

struct IapFailedEvent : IapEvent {
    std::string ErrorMessage;

    Json::Object Fields() const override {
        Json::Object fields = IapEvent::Fields();
        fields.emplace_back("ErrorMessage", ErrorMessage);
        return fields;
    }
};

struct IapTransactionWillStart : IapEvent {};
struct IapTransactionDidProcess : IapTransactionFilled {};
struct IapRestorationDidProcess : IapTransactionFilled {};
struct IapTransactionDidSucceed : IapTransactionFilled {};
struct IapGiftTransactionDidSucceed : IapTransactionFilled {};
struct IapRestorationDidSucceed : IapTransactionFilled {};
struct IapGiftRestorationDidSucceed : IapTransactionFilled {};
struct IapDidConsume : IapEvent {};
struct IapTransactionDidFail : IapFailedEvent {};
struct IapRestorationDidFail : IapFailedEvent {};

// For a game that lets its player ask for what was bought before. The library reports none of these itself.
struct IapRestorationProcessWillStart : Event {};
struct IapRestorationProcessDidSucceed : Event {};
struct IapRestorationProcessDidFail : Event {};

}  // namespace Ambercrest
