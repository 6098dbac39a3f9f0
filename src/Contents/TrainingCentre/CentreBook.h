#pragma once
// The data of all training centres. These are houses in which guests pay for hours with a bonus. Each belongs
// to a player and can be sold. The server describes them one by one, and windows show the current one.
//
//     if (const Centre* centre = book.current()) canvas.Text(at, book.OwnerOf(*centre));

#include "Places/PlaceList.h"
#include "World/World.h"

#include <map>

// The picture over a centre's door. It arrives in four pieces.
struct CentreMark {
    static constexpr Size PictureSize{16, 16};
    static constexpr std::size_t Pieces = 4, Piece = 128; // in bytes

    ImgRecord picture = {}; // as much as has arrived
    bool complete = false;

    void Take(std::size_t piece, std::span<const std::byte> pixels); // the first piece starts a new picture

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
    std::string owner = {}; // empty: the centre has no owner
    std::string title = {};
    std::uint64_t fee = 0; // for an hour

    CentreMark mark = {};

    int state = 0;
    int bids = 0;            // number of bids, as the server counts them
    std::uint64_t price = 0; // the lowest possible bid, or the price to pay

    // Only the owner gets these values.
    std::uint64_t balance = 0, savings = 0;             // in the money box
    std::array<int, 4> memberCounts = {};               // two pairs: members, and the limit
    std::vector<Member> members = {}, lastMembers = {}; // the last list tells which rows have moved

    // The zone in which the server must be told this again; -1: none.
    int zone = -1;
    int zoneNote = 0;

    // How many of the effects for all guests the centre has.
    int flowers = 0;
    bool blooms = false;
};

// A charm that owners can buy for guests: the limits of its two amounts, and the price of a unit.
struct CentreCharm {
    struct Range {
        int least = 0, most = 0;
    };
    std::array<Range, 2> amounts = {};
    std::uint64_t price = 0;
};

// The bonus that the effect for all guests gives, by the centre's level.
struct FlowerEffect {
    int level, percent;
};
std::vector<FlowerEffect> ReadFlowerEffects(const DataFolder& folder);

class CentreBook {
public:
    explicit CentreBook(const TextDeal& texts) : m_texts{texts} {}

    Centre* Find(int number);     // null when the server hasn't described the centre
    Centre* Describe(int number); // creates an entry if needed; null for 0, which is no centre
    Centre* Choose(int number);   // makes it the current centre; ignored when it is unknown
    Centre* current() { return Find(m_current); }
    const Centre* current() const { return const_cast<CentreBook*>(this)->current(); }

    int count() const { return static_cast<int>(m_centres.size()); }
    const Centre& At(int row) const { return std::next(m_centres.begin(), row)->second; } // sorted by number
    const std::map<int, Centre>& all() const { return m_centres; }

    std::string NameOf(int number) const { return m_texts.GetGameText(466, number - 1); }
    std::string OwnerOf(const Centre& centre) const {
        return centre.owner.empty() ? m_texts.GetGameText(465, 0) : centre.owner;
    }

    std::vector<CentreCharm> charms;
    // The cost and income of each level. The fee's page shows the rate, whose meaning only the server knows.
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
