/*
 * Registers the developers' chat commands and can play the server for the game of hands. Add wraps
 * each command with the checks for its switch and its numbers before the action runs. While
 * m_handsOn is set, the hall's requests go to AnswerHands, which builds the answer packets and
 * dispatches them like received ones, so the game runs through its normal handlers. The board of
 * prizes has no such answers; its commands only set states and open its window.
 */
#include "MiniGames/Trials.h"

#include "MiniGames/MiniGameBonus.h"
#include "Play/Chat/Chat.h"

namespace {

constexpr std::uint32_t FirstItem = 30053;
constexpr int Price = 200;

Hands::Prize Thing(int number) {
    return {FirstItem + static_cast<std::uint32_t>(number), Sprintf(FromUtf8("아이템%d"), number)};
}

} // namespace

Trials::Trials(MiniGames& hall, Hands& hands, PrizeBoard& board)
    : m_hall{hall}, m_hands{hands}, m_board{board} {
    // When this returns false, because the switch is off or AnswerHands doesn't know the request,
    // the hall asks the server.
    hall.standIn = [this](const PacketWriter& request) { return m_handsOn && AnswerHands(request); };
    AddHands();
    AddBoard();
}

void Trials::Tell(std::string_view utf8) const {
    m_hall.tools().world.notices.add_notice_line(FromUtf8(utf8), NoticeColour::Blue);
}

void Trials::Add(std::initializer_list<Word> words) {
    for (const Word& word : words)
        m_hooks.push_back(m_hall.tools().chat.commands.Add(
            {{word.word,
              [this, word](const CClientCommand::Words& typed) {
                  // Read through a pointer at the time of typing, so the command follows the
                  // switch whenever it changes.
                  if (word.needs && !*word.needs) return Tell("error: 테스트 비활성 상태 입니다.");
                  // The first entry is the command itself, so a command with two numbers needs
                  // three entries. With fewer, the usage is shown.
                  if (typed.size() <= word.numbers) return Tell(word.usage);
                  const auto number = [&typed](std::size_t place) {
                      // Missing numbers count as 0, and so does text that atoi can't read.
                      return place < typed.size() ? std::atoi(typed[place].c_str()) : 0;
                  };
                  word.does(number(1), number(2));
              },
              ForWhom::Developers}}));
}

void Trials::AddHands() {
    const auto playing = [this](auto does) {
        return [this, does](int number, int) {
            // Outside the game of hands the command silently does nothing.
            if (m_hall.game() == &m_hands) does(number);
        };
    };
    const auto times = [playing](auto does) {
        return playing([does](int count) {
            // At most 1000 rounds, so that a mistyped number can't hold up the frame for long.
            // Zero and negative counts do nothing.
            for (int time = 0; time < std::min(count, 1000); ++time) does();
        });
    };
    Add({
        {"RPStest", "/RPStest [0:Off 1:on]",
         [this](int on, int) {
             if (on == 0 || on == 1) m_handsOn = on == 1;
         }},
        {"RPSItemlist", "/SetRPSItemlist [0:clear 1:make]", playing([this](int make) {
             std::array<Hands::Prize, Hands::Opponents> prizes;
             // Only 1 fills the list. With 0 the prizes stay empty, which clears the list in the
             // game, and other numbers change nothing.
             for (int stage = 0; make == 1 && stage < Hands::Opponents; ++stage)
                 At(prizes, stage) = Thing(stage);
             if (make == 0 || make == 1) m_hands.SetPrizes(std::move(prizes));
         }),
         1, &m_handsOn},
        {"RPSState", "/RPSState [0 ~ 6]", playing([this](int phase) {
             if (phase < 0 || phase > static_cast<int>(Hands::Phase::Still)) return Tell("/RPSState [0 ~ 6]");
             m_hands.SetPhase(static_cast<Hands::Phase>(phase));
         }),
         1, &m_handsOn},
        {"SetRPSrollDelay", "/SetRPSrollDelay [ms]",
         [this](int delay, int) { m_hands.SetRollDelay(static_cast<Milliseconds>(std::max(delay, 0))); }},
        {"SetRPSResult", "/SetRPSResult [0:패 1:승 2:무]",
         playing([this](int outcome) { m_outcome = outcome; }), 1, &m_handsOn},
        {"SetRPSMC", "/SetRPSMC [value]",
         playing([this](int coins) { m_hall.SetCoins(std::max(coins, 0)); })},
        {"RPSGotest", "/RPSGotest [value]", times([this] { m_hands.GoOn(); })},
        {"RPSStarttest", "/RPSStarttest [value]", times([this] { m_hall.Start(); })},
        {"RPSLog", "/RPSLog [0:off, 1:on]", playing([this](int on) { m_hands.showsNumbers = on != 0; })},
    });
}

void Trials::AddBoard() {
    auto& windows = m_hall.tools().ui.windows;
    Add({
        {"Bonustest", "/Bonustest [0:Off 1:on]",
         [this](int on, int) {
             if (on == 0 || on == 1) m_boardOn = on == 1;
         }},
        {"BonusOpen", "/BonusOpen [0:Off 1:on]",
         [&windows](int open, int) {
             if (open == 0 || open == 1) windows.ShowWindow(open, MiniGameBonus::Id);
         },
         1, &m_boardOn},
        {"BonusState", "/BonusState [0 ~ 3]",
         [this](int state, int) {
             // Reaches Waiting to Result; Rewarded and Failed can't be set from here. The target
             // and the amount stay as they were, so Running without a target goes on without
             // stopping.
             if (state >= 0 && state <= 3) m_board.SetState(static_cast<PrizeBoard::State>(state));
         },
         1, &m_boardOn},
        {"setneon", "/setneon [0:in 1:out][value]",
         [&windows](int outer, int pattern) {
             if (const auto board = windows.Find<MiniGameBonus>(MiniGameBonus::Id))
                 board->SetNeon(outer == 1, pattern);
         },
         2},
    });
}

// Passes answers to the same handlers that the server's packets use. Only the bonus comes from the server.
bool Trials::AnswerHands(const PacketWriter& request) {
    constexpr int game = static_cast<int>(MiniGame::Kind::Hands) + 1;
    const int sub = request.key().sub;
    const stPacket asked{request.packet()};
    PacketReader in{asked};
    // Reading the game number also moves the reader on to the request's own fields, on which
    // GoOrStop relies below. The request for the price is let through without that byte being
    // read.
    if (m_hall.game() != &m_hands || (sub != HallRequest::PriceOfHands && in.u8() != game)) return false;
    KtNetwork& server = m_hall.tools().net.game();
    const auto says = [&server](const PacketWriter& answer) {
        // Always true, so that each case can return it as "answered".
        server.dispatch().Dispatch(stPacket{answer.packet()}, server);
        return true;
    };
    const auto answer = [](int to, bool accepted = true) {
        return PacketWriter{MiniGames::Main, to + 1}.u8(accepted).u8(game);
    };
    // With 500 coins and a price of 200 the answer accepts and reports 300. Each payment adds 0 to
    // 9 points to the bonus, which stops at 100; a price of 0 adds none.
    const auto pay = [&](int price) {
        const int points = price == 0 ? 0 : m_hall.tools().world.random.Below(10);
        const std::uint32_t coins = m_hall.coins();
        const auto cost = static_cast<std::uint32_t>(price);
        return says(answer(sub, coins >= cost)
                        .u64(coins - std::min(coins, cost))
                        .u8(std::min(m_hall.bonus() + points, MiniGames::WholeBonus)));
    };
    const auto give = [&](const Hands::Prize& prize) {
        return says(answer(sub).u32(prize.item).text(prize.name, 20));
    };
    switch (sub) {
    case HallRequest::Start:
        return pay(Price);
    case HallRequest::Prizes:
        // One packet for each opponent, with stages counted from 1.
        for (int stage = 0; stage < Hands::Opponents; ++stage)
            says(answer(sub).u8(stage + 1).u32(Thing(stage).item).text(Thing(stage).name, 20));
        return true;
    case HallRequest::Control:
        // The outcome set by the chat command holds for every round until it is changed; at first
        // it is a draw.
        return says(answer(sub).u8(m_outcome));
    case HallRequest::GoOrStop:
        // A first byte of 1 or a drawn round costs nothing; otherwise the full price is paid
        // again.
        return pay(in.u8() == 1 || m_hands.outcome() == Hands::Outcome::Drawn ? 0 : Price);
    case HallRequest::Reward:
        // A player who hasn't lost gets the prize of the current seat. After a loss, earlier wins
        // still bring the first prize, and without wins the prize is empty.
        if (m_hands.outcome() != Hands::Outcome::Lost) return give(Thing(m_hands.seat()));
        return give(m_hands.wins() > 0 ? Thing(0) : Hands::Prize{});
    case HallRequest::PriceOfHands:
        // Unlike the other answers, this one carries neither the accepted flag nor the game
        // number.
        return says(PacketWriter{MiniGames::Main, sub + 1}.u32(Price));
    default:
        return false;
    }
}
