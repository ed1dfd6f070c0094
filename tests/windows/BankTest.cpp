// The bank: its tabs and cards, and what they sell.
#include "windows/PaymentFixture.h"
#include "windows/bank/WindowBank.h"
#include "windows/bank/WindowCurrencyPurchase.h"
#include "windows/offers/WindowBankOfferInfo.h"

namespace game {
namespace {

// Opens the bank on one of its tabs, taps the cards as a player would, and checks what was paid
// and which window is in front. The payment fixture below it supplies the game, the taps and the
// text in spent, to which a payment adds a piece such as "10 Hard;". Its AskFirst decides whether
// a purchase has to be confirmed, so the tests that rely on either way set it before they open the
// bank.
class BankTest : public PaymentTest {
protected:
    WindowBankView& OpenBank(WindowBankTabType tab) {
        Windows().Open(UI_Window_Bank, std::make_shared<WindowBankData>(tab, LocationOpenType::SoftIcon));
        Wait();
        return ViewOf<WindowBankView>(UI_Window_Bank);
    }
    // Leaves out the cards that are switched off, since a row may hold some that it doesn't show.
    // Callers take front() or back(), so the row needs at least one active card.
    static std::vector<const WindowBankOfferView*> CardsOf(Component& row) {
        std::vector<const WindowBankOfferView*> cards;
        for (const auto* card : row.Object().GetAllInChildren<WindowBankOfferView>())
            if (card->Object().IsActive()) cards.push_back(card);
        return cards;
    }
    static const Button& ButtonOf(const WindowBankOfferView& card, const char* name = "_buyButton") {
        return *card.Object().FindBelow(name)->Get<Button>();
    }
    // Taps four times within 4 * 130 = 520 milliseconds. It takes a point and not a button,
    // because after the first tap something else may lie there, and the later taps have to hit
    // that.
    void Hurry(Vec2 at) {
        for (int i = 0; i < 4; ++i) {
            Engine::Input().Press(at);
            game.Step(Duration::Milliseconds(50));
            Engine::Input().Release(at);
            game.Step(Duration::Milliseconds(80));
        }
        Wait(1);
    }
};

TEST_F(BankTest, ShowsAFewGemPacksAndThenAll) {
    ScrollList& list = *OpenBank(WindowBankTabType::Hard).Scroller;
    ASSERT_EQ(list.LastDataIndex(), 3);
    // One digit for each row, so a single comparison shows the whole layout: "1121" is four rows
    // with two cards in the third.
    std::string cards;
    for (int i = 0; i <= 3; ++i)
        cards += std::to_string(CardsOf(*list.CellAt(i)).size());
    EXPECT_EQ(cards, "1121");
    Tap(*static_cast<WindowBankOfferCellView&>(*list.CellAt(3)).ShowMoreButton());
    EXPECT_EQ(list.LastDataIndex(), 4);  // two large ones, and five
}

TEST_F(BankTest, SellsCoinsForGems) {
    AskFirst(true);
    // Just enough for one purchase, so the second attempt below finds no gems left.
    Set(Hard, 10);
    Set(GameValue::Soft, 0);
    // Opens the bank and looks the card up on each call, so that no pointer from before the
    // purchase is used again.
    const auto cheapest = [&] {
        return CardsOf(*OpenBank(WindowBankTabType::Soft).Scroller->CellAt(1)).front();
    };
    Tap(ButtonOf(*cheapest()));
    ASSERT_EQ(Windows().CurrentType(), UI_Window_CurrencyPurchase);
    // The first tap only asks; nothing may be paid until the answer.
    EXPECT_EQ(spent, "");
    Tap(*ViewOf<WindowCurrencyPurchaseView>(UI_Window_CurrencyPurchase).ApplyButton);
    EXPECT_EQ(spent, "10 Hard;");
    // Gives the coins 60 * 0.1 = 6 seconds to arrive.
    for (int i = 0; i < 60; ++i)
        game.Step(Duration::Seconds(0.1));
    EXPECT_EQ(Values().Get(GameValue::Soft), 200);

    // Without enough gems the bank shows those that are for sale.
    Tap(ButtonOf(*cheapest()));
    EXPECT_EQ(Windows().CurrentType(), UI_Window_Bank);
    EXPECT_TRUE(ViewOf<WindowBankView>(UI_Window_Bank).Filters.front()->Object().FindBelow("on")->IsActive());
    EXPECT_EQ(spent, "10 Hard;");
}

// A player who taps four times where one tap was enough gets what the first one was for.
TEST_F(BankTest, HurriedTapsBuyOnce) {
    AskFirst(true);
    // Enough for two bundles of 40, so a second purchase would go through and show up as another
    // "40 Hard;".
    Set(Hard, 100);
    const auto* bundle = CardsOf(*OpenBank(WindowBankTabType::Soft).Scroller->CellAt(0)).front();
    // The first tap brings up the question. The other three must neither answer nor close it.
    Hurry(PlaceOf(ButtonOf(*bundle)));
    ASSERT_EQ(Windows().CurrentType(), UI_Window_CurrencyPurchase);
    auto& question = ViewOf<WindowCurrencyPurchaseView>(UI_Window_CurrencyPurchase);
    const auto items = question.Object().GetAllInChildren<WindowCurrencyPurchaseResourceItem>();
    EXPECT_EQ(items.size(), 3u) << "all that is bought";
    Hurry(PlaceOf(*question.ApplyButton));
    EXPECT_EQ(spent, "40 Hard;");
    EXPECT_EQ(Windows().CurrentType(), UI_Window_Rewards);
}

// The first tap brings gems, which cost money, to the place that was tapped.
TEST_F(BankTest, HurriedTapsCostNoMoney) {
    const auto* bundle = CardsOf(*OpenBank(WindowBankTabType::Soft).Scroller->CellAt(0)).front();
    Hurry(PlaceOf(ButtonOf(*bundle)));
    EXPECT_EQ(Windows().CurrentType(), UI_Window_Bank);

    ScrollList& list = *ViewOf<WindowBankView>(UI_Window_Bank).Scroller;
    const auto& more = *static_cast<WindowBankOfferCellView&>(*list.CellAt(3)).ShowMoreButton();
    // The point has the column of the button that shows more and the height of a buy button. The
    // first tap opens the list, and the others land where cards have moved in. None of them may
    // start a payment.
    Hurry({PlaceOf(more).X, PlaceOf(ButtonOf(*CardsOf(*list.CellAt(2)).back())).Y});
    EXPECT_EQ(list.LastDataIndex(), 4);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_Bank);
}

TEST_F(BankTest, ExplainsAnOfferThatCanBeBoughtThere) {
    // Without a question, the button in the information window buys at once and leads straight to
    // the rewards.
    AskFirst(false);
    Set(Hard, 40);
    const auto* bundle = CardsOf(*OpenBank(WindowBankTabType::Soft).Scroller->CellAt(0)).front();
    Tap(ButtonOf(*bundle, "_buttonInfo"));
    ASSERT_EQ(Windows().CurrentType(), UI_Window_BankOfferInfo);
    auto& info = ViewOf<WindowBankOfferInfoView>(UI_Window_BankOfferInfo);
    EXPECT_EQ(info.Price->Text(), "40");
    EXPECT_TRUE(info.AdditionalItems[1]->Object().IsActive());
    // The bundle has less to add than the window has places for, so the place that is left over
    // has to be hidden.
    EXPECT_FALSE(info.AdditionalItems[2]->Object().IsActive());
    Tap(*info.ButtonBy);
    EXPECT_EQ(spent, "40 Hard;");
    EXPECT_EQ(Windows().CurrentType(), UI_Window_Rewards);
}

}  // namespace
}  // namespace game
