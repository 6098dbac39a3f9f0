#pragma once
// What the client knows of the training centres: houses in which guests pay for hours that do them good. Each belongs
// to a player, who may sell it. The server describes them one after the other, by number; windows show the current one.
//
//     if (const Centre* centre = book.current()) canvas.Text(at, book.OwnerOf(*centre));

#include "Places/PlaceList.h"
#include "World/World.h"

#include <map>

// The picture over a centre's door. It travels in four pieces.
struct CentreMark {
    static constexpr Size PictureSize{16, 16};
    static constexpr std::size_t Pieces = 4, Piece = 128; // bytes

    ImgRecord picture = {}; // as far as it has come
    bool complete = false;

    void Take(std::size_t piece, std::span<const std::byte> pixels); // the first one begins anew

private:
    std::vector<std::byte> m_pixels;
};

struct Centre {
    static constexpr std::size_t MostMembers = 255;

    enum State { ForBids = 1, ToBePaid, Owned };
    struct Member {
        std::uint32_t id;
        std::string name;
    };

    int number = 0; // from 1
    int level = 0;
    std::string owner = {}; // empty: nobody has it
    std::string title = {};
    std::uint64_t fee = 0; // for an hour

    CentreMark mark = {};

    int state = 0;
    int bids = 0;            // as the server counts them
    std::uint64_t price = 0; // the least bid, or what is to be paid

    // Only its owner hears of these.
    std::uint64_t balance = 0, savings = 0; // in the money box
    std::array<int, 4> memberCounts = {};   // two pairs: so many of so many
    std::vector<Member> members = {};

    // The server wants to hear this again when the hero goes to that zone.
    int zone = -1;
    int zoneNote = 0;

    // An effect for all guests, of which the house has some.
    int flowers = 0;
    bool blooms = false;
};

// What an owner can buy for his guests: the least and the most of its two amounts, and the price of a unit.
struct CentreCharm {
    struct Range {
        int least = 0, most = 0;
    };
    std::array<Range, 2> amounts = {};
    std::uint64_t price = 0;
};

// What the effect for all guests gives them, by the level of the house.
struct FlowerEffect {
    int level, percent;
};
std::vector<FlowerEffect> ReadFlowerEffects(const DataFolder& folder);

class CentreBook {
public:
    explicit CentreBook(const TextDeal& texts) : m_texts{texts} {}

    Centre* Find(int number);     // null for one that the server hasn't described
    Centre* Describe(int number); // enters a new one; null for 0, which no centre has
    Centre* Choose(int number);   // as the current one; an unknown one changes nothing
    Centre* current() { return Find(m_current); }
    const Centre* current() const { return const_cast<CentreBook*>(this)->current(); }

    int count() const { return static_cast<int>(m_centres.size()); }
    const Centre& At(int row) const { return std::next(m_centres.begin(), row)->second; } // by number
    const std::map<int, Centre>& all() const { return m_centres; }

    std::string NameOf(int number) const { return m_texts.GetGameText(466, number - 1); }
    std::string OwnerOf(const Centre& centre) const {
        return centre.owner.empty() ? m_texts.GetGameText(465, 0) : centre.owner;
    }

    std::vector<CentreCharm> charms;
    // What each level of a centre costs and yields. What the rate means only the server knows: the fee's page shows it.
    struct Level {
        int rate = 0;
        std::uint64_t costs = 0, yields = 0;
    };
    static constexpr int Levels = 10;
    std::array<Level, Levels> levels = {};

    void Clear();

private:
    const TextDeal& m_texts;
    std::map<int, Centre> m_centres;
    int m_current = 0;
};
