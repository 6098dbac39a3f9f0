/*
 * Puts together the gym's board from an introduction, a list of rooms and two rankings. The pages
 * read everything from InfinityGym and only ask it for new data, either when a page is shown or
 * through the refresh button. The page number decides which button is visible and what is
 * requested, so tabs, pages and the Page values must keep the same order.
 */
#include "InfinityGym/CInfinityGymUI.h"

#include "Support/At.h"

namespace {

constexpr int Words = 451;
constexpr TextId RoomsTitle{Words, 10}, RoomsExplanation{Words, 11}, FirstHeading{Words, 12};
enum Page { Intro, Rooms, FirstRanking };

} // namespace

CInfinityGymUI::CInfinityGymUI(Ui& ui, InfinityGym& gym)
    : ArenaBoard{ui, Id, {{Words, 0}, {Words, 1}, {Words, 2}, {Words, 3}}}, m_gym{gym} {
    constexpr Point left{55, 423};
    // Enter and refresh share one spot. Their conditions exclude each other, so only one of them
    // is there at a time.
    Buttons({
        {"Cancle", {165, 423}, ArenaLook::Close, [this] { Hide(); }, {.key = Key::Escape}},
        {"Enter",
         left,
         ArenaLook::Enter,
         [this] {
             m_gym.Enter(true);
             Hide();
         },
         {.when = [this] { return page() == Intro; }}},
        {"Reflesh",
         left,
         ArenaLook::Refresh,
         [this] { Refresh(); },
         {.when = [this] { return page() != Intro; }}},
    });
    // Returns a maker for a ranking page. The list and title are captured by value, since the
    // maker runs after this function has returned.
    const auto ranking = [this](InfinityGym::List list, int title) {
        return [=, this] {
            return std::make_unique<RankingPage>(
                *this,
                RankingPage::Data{.ranking = m_gym.ranking(list),
                                  .title = title,
                                  .withCallings = list == InfinityGym::Overall,
                                  .headlines = [=, this](int line) { return m_gym.headline(list, line); },
                                  .ask = [=, this] { m_gym.AskForRanking(list); }});
        };
    };
    AddPages({[this] {
                  return std::make_unique<IntroPage>(*this, TextId{Words, 4}, 60, [this] {
                      return Text(Words, 5, m_gym.entries()[0], m_gym.entries()[1]);
                  });
              },
              [this] { return std::make_unique<RoomListPage>(*this, m_gym); },
              ranking(InfinityGym::ThisWeek, 20), ranking(InfinityGym::Overall, 50)});
}

void CInfinityGymUI::Refresh() {
    if (page() == Rooms) return m_gym.AskForRooms();
    // The lists must be numbered in the order of their pages: page 2 asks for list 0 and page 3
    // for list 1. The introduction asks for nothing.
    if (page() >= FirstRanking) m_gym.AskForRanking(static_cast<InfinityGym::List>(page() - FirstRanking));
}

RoomListPage::RoomListPage(window& owner, InfinityGym& gym) : CUIPage{owner}, m_gym{gym} {
    const auto room = [this](int row) { return At(m_gym.rooms(), row); };
    // A room can be listed without a value, and then the second and third columns use other texts.
    const auto known = [room](int row) { return room(row) != InfinityGym::NoValue; };
    Pictures({{{"IG", 0, 3}, {0, 90}}});
    Texts({{RoomsTitle, {145, 12}, Align::Centre},
           {RoomsExplanation, {145, 45}, Align::Centre, "", {.line = 13}},
           {FirstHeading, {48, 103}, Align::Centre, "", {.count = 3, .step = {88, 0}}}});
    List({.scroll = m_list,
          .at = {0, 125},
          .step = 23,
          .columns = {
              {[this](int row) { return Text(Words, 15, row + 1); }, {48, 0}, Align::Centre},
              {[=, this](int row) { return Text(Words, known(row) ? 16 : 17); }, {136, 0}, Align::Centre},
              {[=, this](int row) {
                   // One number carries two values for the text: 512 is shown as 5 and 12.
                   return known(row) ? Text(Words, 18, room(row) / 100, room(row) % 100) : Text(Words, 19);
               },
               {224, 0},
               Align::Centre}}});
    Scroll(m_list, {{"ScrollUp", "ScrollDown", "ScrollBar"}, {282, 97}, {282, 364}});
}
