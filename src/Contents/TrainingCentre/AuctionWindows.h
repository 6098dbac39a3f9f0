#pragma once
// The windows for the auction of training centres: the list, the details of one, bidding, paying and selling.

#include "TrainingCentre/CentreWindow.h"

class CentreAuction;
class TrainingCentre;
struct GameTools;

std::vector<Hook> ProvideAuctionWindows(const GameTools& game, TrainingCentre& centres);

class AuctionWindow : public CentreWindow {
protected:
    static constexpr int States = 399; // group of texts

    AuctionWindow(Ui& ui, TrainingCentre& centres, int id, int picture, Point at);

    // Adds the picture of the auctioneer.
    void AddSpeaker();
    // Adds two buttons at the bottom. The second one does the same as the cross.
    void AddAnswers(Point at, int step, ButtonAction yes, ButtonAction no);
    void PriceBox(Rect area);
    std::uint64_t typed() const;
    std::string StateOf(const Centre& centre) const { return Text(States, centre.state); }

    CentreAuction& m_auction;
};

class UxPTCAuctionMainUI final : public AuctionWindow {
public:
    static constexpr int Id = WindowId::UxPTCAuctionMainUI;

    UxPTCAuctionMainUI(Ui& ui, TrainingCentre& centres);

private:
    void OnOpen(int) override { m_rows.MoveTo(0); }
    void DrawContent(const Canvas&) override { m_rows.SetCount(m_book.count()); }

    ScrollModel m_rows{.visible = 9};
};

class UxPTCAuctionInfoUI final : public AuctionWindow {
public:
    static constexpr int Id = WindowId::UxPTCAuctionInfoUI;

    UxPTCAuctionInfoUI(Ui& ui, TrainingCentre& centres);
};

class UxPTCAuctionSellUI final : public AuctionWindow {
public:
    static constexpr int Id = WindowId::UxPTCAuctionSellUI;

    UxPTCAuctionSellUI(Ui& ui, TrainingCentre& centres);

private:
    void OnOpen(int) override;
    void Sell();
};

class UxPTCAuctionBuy final : public AuctionWindow {
public:
    static constexpr int Id = WindowId::UxPTCAuctionBuy;

    UxPTCAuctionBuy(Ui& ui, TrainingCentre& centres);

private:
    void OnOpen(int) override;
    void Bid();
};

class UxPTCAuctionChecknPayment final : public AuctionWindow {
public:
    static constexpr int Id = WindowId::UxPTCAuctionChecknPayment;
    enum Mode { Bids = 1, Pays };

    UxPTCAuctionChecknPayment(Ui& ui, TrainingCentre& centres);

private:
    void Confirm();
};
