#pragma once
// The board of an arena, with pages for its rules and rankings. It opens at the top of the screen.
//
//     CBOTW_UIRank::CBOTW_UIRank(Ui& ui, ...) : ArenaBoard{ui, Id, {{453, 14}, {451, 3}}} {
//         AddPages({[this] { return std::make_unique<IntroPage>(*this, ...); },
//                   [this] { return std::make_unique<RankingPage>(*this, ...); }});
//     }

#include "Interface/Window.h"

#include <optional>

struct RankedPlayer {
    int rank = 0; // 0: the player has no rank
    std::string name = {};
    int fame = 0, calling = 0, grade = 0; // indexes of names among the game's texts
    std::int64_t score = 0;
};

// The data of a page: the hero's own row, and the best players.
struct Ranking {
    static constexpr std::size_t Shown = 10;

    std::optional<RankedPlayer> own = {};
    std::vector<RankedPlayer> others = {};

    void Add(RankedPlayer player) {
        if (others.size() < Shown) others.push_back(std::move(player));
    }
};

namespace ArenaLook {
inline const std::vector<ImageFileName> Images{{"IG", "data\\inter\\InfinityGym.dat"},
                                               {"IGA", "data\\inter\\InfinityGymA.dat", ImageFile::List},
                                               {"IGB", "data\\inter\\InfinityGymB.dat"}};
inline constexpr ButtonLook Close{"IGB", 0, {3, 2, 0, 1}}, Ok{"IGB", 0, {7, 6, 4, 5}},
    Refresh{"IGB", 0, {11, 10, 8, 9}}, Enter{"IGB", 0, {15, 14, 12, 13}};
} // namespace ArenaLook

class ArenaBoard : public window {
protected:
    ArenaBoard(Ui& ui, int id, std::vector<TextId> tabs);
    void AddPages(std::vector<PageMaker> makers) { Pages({15, 30}, std::move(makers)); }

private:
    void DrawContent(const Canvas& canvas) override;
};

// The rules, below a line from the server. Their texts are consecutive and start with the title.
class IntroPage final : public CUIPage {
public:
    IntroPage(window& owner, TextId first, int lineY, const std::function<std::string()>& line);
};

class RankingPage final : public CUIPage {
public:
    struct Data {
        const Ranking& ranking;
        int title;                                 // index of the text
        bool withCallings = false;                 // shows class and grade instead of fame
        std::function<std::string(int)> headlines; // two headlines
        std::function<void()> ask;                 // requests new data whenever the page is shown
    };
    RankingPage(window& owner, const Data& data);

    void Show() override { m_ask(); }

private:
    std::function<void()> m_ask;
};
