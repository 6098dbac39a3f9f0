/*
 * Runs the exercises and rooms of the training halls between the server and the TrainingField
 * window. A visit to a door fixes the hall and opens the front page. From there the requests go
 * out, and their answers fill m_drill, m_hallState or m_room and then turn the page. Joining
 * shares one pending order, m_order, between exercises and rooms, and Answer releases it.
 */
#include "Unions/Training.h"

#include "Play/NpcServices.h"
#include "Unions/Membership.h"
#include "Unions/TrainingField.h"

namespace {

constexpr TextId ChooseRoomFirst{343, 4};

// Sub numbers of packet 76. The answers handled below use the numbers right after each request: 75
// is answered by 76, 77 by 78 or 79, and 88 by 89 or 90.
enum Request { AskExercise = 75, EnterExercise = 77, AskRooms = 84, AskRoom = 86, EnterRoom = 88 };

} // namespace

Training::Training(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    const auto answers = [](TextId told, bool joined) {
        return [told, joined](Training& training) { training.Answer(told, joined); };
    };
    // 78 and 89 report success and close the window; 79 and 90 only show their text, so the player
    // can try again.
    m_packets.Attach({
        {76, 76, &Training::RecvCharUnionExerciseInfo},
        {76, 78, answers({342, 2}, true)},
        {76, 79, answers({342, 3}, false)},
        {76, 85, &Training::RecvCharUnionUnderTimeInfo},
        {76, 87, &Training::RecvCharUnionUnderRoom},
        {76, 89, answers({343, 2}, true)},
        {76, 90, answers({343, 3}, false)},
    });
    const auto close = [](Training& training) {
        return training.m_game.ui.windows.ShowWindow(0, TrainingField::Id);
    };
    m_places.Attach({{TransientPlace::UnionPanels, close}, {ResetPlace::GuildWindows, close}});
    m_hooks = {
        game.ui.windows.Provide<TrainingField>(*this),
        game.services.Provide(NpcService::UnionTraining, [this](const NpcCall& call) { Enter(call); })};
}

// The receivers test this so that an answer arriving after the window was closed doesn't open it
// again.
int Training::page() const {
    const auto field = m_game.ui.windows.GetWindow(TrainingField::Id);
    return field ? field->mode() : 0;
}

void Training::Show(int page) { m_game.ui.windows.ShowWindow(page, TrainingField::Id); }

// Each hall has two doors, one for each union.
void Training::Enter(const NpcCall& call) {
    constexpr std::uint32_t doors[][2] = {{762, 763}, {938, 937}, {2071, 2072}};
    if (!RequireUnion(m_game.world, call.argument == 1 ? 0 : 1, {330, 1})) return;
    // Hall 0 also serves when the type matches none of the doors.
    m_hall = 0;
    // The position of the pair is the number of the hall: type 2072 is in the third pair, so
    // m_hall becomes 2 and its pages are 7 and 8.
    for (int hall = 0; const auto& [first, second] : doors) {
        if (call.type == first || call.type == second) m_hall = hall;
        ++hall;
    }
    m_chosen = 0;
    Show(Front);
}

void Training::SendWithUnion(int sub) {
    m_game.net.game().Send(PacketWriter{76, sub}.u8(UnionOf(m_game.world.hero())));
}

void Training::AskForExercise() { SendWithUnion(AskExercise); }
void Training::AskForRooms() { SendWithUnion(AskRooms); }

void Training::RecvCharUnionExerciseInfo(PacketReader in) {
    // After this jump the fields are read in sequence, so the order of the reads must stay. The
    // ability lies between the ranges and the amounts, which is why the rows are walked twice.
    m_drill.state = in.at(7).u8();
    std::array<int, 8> time;
    for (int& part : time) part = in.u8();
    for (auto& row : m_drill.rows) {
        row.from = in.i16();
        row.to = in.i16();
    }
    m_drill.ability = in.u8();
    for (auto& row : m_drill.rows) row.amount = in.u32();

    auto& log = m_game.world.log;
    const auto& rows = m_drill.rows;
    log.Print("RECV::P_CHAR_UNION_EXERCISE_INFO ability %d state %d", m_drill.ability, m_drill.state);
    log.Print("start %02d.%02d %02d:%02d end %02d.%02d %02d:%02d 1:%d 2:%d 3:%d 4:%d 5:%d", time[0], time[1],
              time[2], time[3], time[4], time[5], time[6], time[7], rows[0].amount, rows[1].amount,
              rows[2].amount, rows[3].amount, rows[4].amount);
    if (page() != 0) Show(Exercise);
}

void Training::RecvCharUnionUnderTimeInfo(PacketReader in) {
    m_hallState = in.skip(1).u8();
    if (page() != 0) Show(Rooms + 2 * m_hall);
}

void Training::RecvCharUnionUnderRoom(PacketReader in) {
    const int faction = in.u8();
    m_room.ability = in.u8();
    m_room.members = in.u16();
    m_room.fee = in.u32();
    m_room.number = in.u8() + 1;
    m_game.world.log.Print("지하연무관 방정보 : 파벌 %d, 성별 %d, 번호 %d, 은전 %d, 방번호 %d (1~10)",
                           faction, m_room.ability, m_room.members, m_room.fee, m_room.number);
    // Only the list of this hall turns to its room page. If the room page is already open, it
    // needs no turning, as the window reads m_room by reference.
    if (page() == Rooms + 2 * m_hall) Show(page() + 1);
}

void Training::Choose(int room) {
    m_chosen = room;
    m_game.net.game().Send(PacketWriter{76, AskRoom}.u8(room - 1));
    m_game.world.log.Write("SEND::P_CHAR_UNION_UNDER_ROOM_REQ");
}

void Training::JoinExercise() {
    if (m_order.IsOnItsWay(m_game.world.now())) return;
    m_order.Ask(m_game.world.now());
    SendWithUnion(EnterExercise);
}

void Training::JoinRoom() {
    if (m_chosen == 0) return m_game.world.Tell(ChooseRoomFirst);
    if (page() != Room + 2 * m_hall) return; // the player hasn't seen the room yet
    if (m_order.IsOnItsWay(m_game.world.now())) return;
    m_order.Ask(m_game.world.now());
    // m_chosen may already name another room whose answer is still on its way, so the number comes
    // from the last answer. It counts from 1 here and from 0 in the packet.
    m_game.net.game().Send(PacketWriter{76, EnterRoom}.u8(m_room.number - 1)); // the room whose fee is shown
    m_game.world.log.Write("SEND::P_CHAR_UNION_UNDER_INSERT");
}

void Training::Answer(TextId told, bool joined) {
    // Without this a refused player would have to wait until the order runs out before asking
    // again.
    m_order.Forget();
    m_game.world.Tell(told);
    if (joined) Show(0);
}
